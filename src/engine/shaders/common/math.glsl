// Small functions that every shader uses.

const float PI = 3.14159265359;
const float TWO_PI = 6.28318530718;
const vec3 UP = vec3(0.0, 1.0, 0.0);

float saturate(float x) {
  return clamp(x, 0.0, 1.0);
}

float squared(float x) {
  return x * x;
}

// 1 up to `from`, 0 from `to` on. GLSL leaves a smoothstep with reversed edges undefined.
float fadeOut(float from, float to, float x) {
  return 1.0 - smoothstep(from, to, x);
}

float luma(vec3 colour) {
  return dot(colour, vec3(0.3, 0.6, 0.1));
}

vec2 unitAt(float angle) {
  return vec2(cos(angle), sin(angle));
}

vec2 quarterTurn(vec2 v) {
  return vec2(-v.y, v.x);
}

vec2 turn(vec2 v, float angle) {
  vec2 unit = unitAt(angle);
  return v.x * unit + v.y * quarterTurn(unit);
}

// The components of `v` along and across a unit direction.
vec2 alongAcross(vec2 v, vec2 direction) {
  return vec2(dot(v, direction), dot(v, quarterTurn(direction)));
}

float segmentDistance(vec2 p, vec2 from, vec2 to) {
  vec2 axis = to - from;
  return length(p - from - axis * saturate(dot(p - from, axis) / dot(axis, axis)));
}

// How much of the light a surface mirrors: `headOn` when seen squarely, all of it at a grazing angle.
float fresnel(float headOn, float facing) {
  return headOn + (1.0 - headOn) * pow(1.0 - saturate(facing), 5.0);
}

// Blends a lattice cell's corner values (at the origin, +x, +y, +x+y) with the cubic fade.
float blendCorners(vec4 corners, vec2 inCell) {
  vec2 fade = inCell * inCell * (3.0 - 2.0 * inCell);
  vec2 rows = mix(corners.xz, corners.yw, fade.x);
  return mix(rows.x, rows.y, fade.y);
}

// The exact gradient of `blendCorners`.
vec2 cornerGradient(vec4 corners, vec2 inCell) {
  vec2 fade = inCell * inCell * (3.0 - 2.0 * inCell);
  vec2 rise = mix(corners.yz - corners.x, corners.w - corners.zy, fade.yx);
  return rise * 6.0 * inCell * (1.0 - inCell);
}
