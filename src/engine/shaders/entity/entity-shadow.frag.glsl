// Only depth matters in the shadow map.

out vec4 outColor;

void main() {
  outColor = vec4(1.0);
}
