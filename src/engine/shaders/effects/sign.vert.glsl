// One corner of a sign's face, back or post.

layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aUv; // u is raised by two for every page of the atlas before the face's own
layout(location = 2) in vec3 aNormal;
layout(location = 3) in float aEmissive;

uniform mat4 uViewProj;

out vec3 vWorld;
out vec3 vTexel; // u, v, page
flat out vec3 vNormal;
flat out float vEmissive;

void main() {
  float page = floor(aUv.x / 2.0);
  vWorld = aPosition;
  vTexel = vec3(aUv.x - 2.0 * page, aUv.y, page);
  vNormal = aNormal;
  vEmissive = aEmissive;
  gl_Position = uViewProj * vec4(aPosition, 1.0);
}
