// One flat colour, neither lit nor toned.

uniform vec4 uColor;

out vec4 outColor;

void main() {
  outColor = uColor;
}
