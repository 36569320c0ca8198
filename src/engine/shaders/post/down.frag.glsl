// Blurs one level of the glow into the next smaller one.

#include <post-head>

void main() {
  outColor = vec4((4.0 * tap(0.0, 0.0) + diagonalTaps()) * 0.125, 1.0);
}
