// Two long, low waves on the water. The vertex stage takes their height, the fragment stage their slope.

#include <atmosphere>

uniform float uSwell; // 0 for the terrain; 0.6 to 1.4 in the water pass, with the wind

const vec2 LONG_SWELL = vec2(0.23, 0.11);
const vec2 CROSS_SWELL = vec2(-0.13, 0.29);
const vec2 SWELL_HEIGHTS = vec2(0.05, 0.03);

vec2 swellPhases(vec2 xz) {
  return vec2(dot(xz, LONG_SWELL), dot(xz, CROSS_SWELL)) + vec2(1.15, 1.7) * uTime;
}

float swellHeight(vec2 xz) {
  return (dot(SWELL_HEIGHTS, sin(swellPhases(xz))) - 0.04) * uSwell;
}

vec2 swellSlope(vec2 xz) {
  vec2 rises = SWELL_HEIGHTS * cos(swellPhases(xz));
  return (LONG_SWELL * rises.x + CROSS_SWELL * rises.y) * uSwell;
}
