// One corner of a billboard. It faces the camera; a streak is stretched along its velocity instead.

#define VARYING out
#include <particle-varyings>
#include <world-maps>

layout(location = 0) in vec2 aCorner;
layout(location = 1) in vec4 iPos; // centre, half size
layout(location = 2) in vec4 iColor;
layout(location = 3) in vec4 iVel; // the shape

uniform mat4 uViewProj;
uniform vec3 uCamRight;
uniform vec3 uCamUp;
uniform vec3 uCamPos2; // the eye

// Rain and snow fall through everything, and must not be seen doing so indoors.
bool isKeptOffByRoof() {
  bool falls = iVel.w > 0.0 || iVel.w == SHAPE_FLAKE;
  return falls && iPos.y < groundAt(iPos.xz).solidTop;
}

void main() {
  vec3 right = uCamRight;
  vec3 up = uCamUp;
  if (iVel.w > 0.0) {
    vec3 along = normalize(iVel.xyz);
    right = normalize(cross(along, iPos.xyz - uCamPos2));
    up = along * iVel.w;
  }
  vCorner = aCorner;
  vColor = iColor;
  vShape = iVel;
  float size = isKeptOffByRoof() ? 0.0 : iPos.w;
  vWorld = iPos.xyz + (right * aCorner.x + up * aCorner.y) * size;
  gl_Position = uViewProj * vec4(vWorld, 1.0);
}
