// The land and sea around the valley, and the valley itself beyond the view distance.

layout(location = 0) in vec3 aPos;
layout(location = 1) in vec4 aColor;
layout(location = 2) in vec3 aNormal;

uniform mat4 uViewProj;

out vec3 vWorld;
out vec4 vColor;
out vec3 vNormal;

void main() {
  vWorld = aPos;
  vColor = aColor;
  vNormal = aNormal;
  gl_Position = uViewProj * vec4(aPos, 1.0);
}
