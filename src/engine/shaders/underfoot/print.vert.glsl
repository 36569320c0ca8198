// One corner of the quad that carries a boot print.

#define VARYING out
#include <print-varyings>
#include <world-maps>

layout(location = 0) in vec4 iPlace; // centre, yaw
layout(location = 1) in vec4 iPrint; // side, fresh, depth, cover

uniform mat4 uViewProj;
uniform mat4 uShadowMat;

const vec2 HALF_SIZE = vec2(0.1, 0.21);

// On smooth ground the quad follows the slope; a level one would sink in with its uphill half.
float cornerHeight(vec2 xz) {
  bool onSmoothGround = surfaceAt(ivec2(iPlace.xz)).g > 0.0 && abs(surfaceHeight(iPlace.xz) - iPlace.y) < 0.02;
  return onSmoothGround ? max(surfaceHeight(xz), iPlace.y - 0.25) + 0.006 : iPlace.y + 0.002;
}

void main() {
  vec2 forward = vec2(sin(iPlace.w), -cos(iPlace.w));
  vec2 right = vec2(cos(iPlace.w), sin(iPlace.w));
  vSoleAxes = mat2(-right * iPrint.x, forward);
  vSole = (vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0) * HALF_SIZE;
  vPrint = iPrint.yzw;

  vec2 xz = iPlace.xz + vSoleAxes * vSole;
  vWorld = vec3(xz.x, cornerHeight(xz), xz.y);
  vShadow = uShadowMat * vec4(vWorld + vec3(0.0, 0.05, 0.0), 1.0);
  gl_Position = uViewProj * vec4(vWorld, 1.0);
}
