// Positions alone, for lines in one flat colour.

layout(location = 0) in vec3 aPos;

uniform mat4 uViewProj;

void main() {
  gl_Position = uViewProj * vec4(aPos, 1.0);
}
