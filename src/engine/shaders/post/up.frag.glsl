// A tent filter over one level of the glow, added onto the next larger one.

#include <post-head>

void main() {
  vec3 straight = tap(-2.0, 0.0) + tap(2.0, 0.0) + tap(0.0, -2.0) + tap(0.0, 2.0);
  outColor = vec4((straight + 2.0 * diagonalTaps()) / 12.0, 1.0);
}
