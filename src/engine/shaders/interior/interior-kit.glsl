// Rooms are painted in world space from their style, not from block tiles. These are the painters' tools. `fw` is
// always the pixel's footprint in metres: edges are as soft as a pixel is wide, and fine detail fades with distance.

#include <noise>
#include <pattern-codes>

// One column a style. Each row holds a colour, and some a small code in alpha.
uniform sampler2D uInStyle;

const int ROW_WALL = 0;           // code: the wall's pattern
const int ROW_WALL_ACCENT = 1;    // code: the wainscot
const int ROW_WAINSCOT = 2;
const int ROW_TRIM = 3;           // code: the floor's pattern
const int ROW_FLOOR = 4;          // code: 1 when the floor is turned a quarter
const int ROW_FLOOR_ACCENT = 5;   // code: the ceiling's pattern
const int ROW_CEILING = 6;
const int ROW_CEILING_ACCENT = 7;

vec3 styleColour(uint style, int row) {
  return texelFetch(uInStyle, ivec2(style, row), 0).rgb;
}

int styleCode(uint style, int row) {
  return int(texelFetch(uInStyle, ivec2(style, row), 0).a * 255.0 + 0.5);
}

float h11(float n) {
  return fract(sin(127.1 * n + 311.7) * 43758.5453);
}

// 1 where `x` lies below `edge`.
float below(float x, float edge, float fw) {
  float softness = max(fw * 0.5, 1e-6);
  return fadeOut(edge - softness, edge + softness, x);
}

float band(float x, float from, float to, float fw) {
  return below(x, to, fw) - below(x, from, fw);
}

// A line along `offset` = 0.
float ln(float offset, float halfWidth, float fw) {
  return below(abs(offset), halfWidth, fw);
}

// The signed offset from the nearest multiple of `period`.
float dmod(float x, float period) {
  return (fract(x / period + 0.5) - 0.5) * period;
}

vec2 dmod(vec2 p, vec2 period) {
  return (fract(p / period + 0.5) - 0.5) * period;
}

// Lines along both axes, one every `period`.
float gridLines(vec2 p, vec2 period, float halfWidth, float fw) {
  vec2 offsets = abs(dmod(p, period));
  return ln(min(offsets.x, offsets.y), halfWidth, fw);
}

// 1 close by, 0 once a pixel spans 2 cm.
float detail(float fw) {
  return fadeOut(0.004, 0.02, fw);
}

// Noise from -0.5 to 0.5 that fades with distance.
float speckle(vec2 p, float fw) {
  return detail(fw) * (vnoise(p) - 0.5);
}

// Wood with its grain along p.x.
vec3 woodC(vec3 base, vec2 p, float seed, float fw) {
  float wander = vnoise(p * vec2(0.7, 7.0) + vec2(13.1, 5.3) * seed);
  float rings = fract(16.0 * p.y + 3.5 * wander + 3.0 * seed + 0.15 * sin(2.0 * p.x + 6.0 * seed));
  float ring = smoothstep(0.0, 0.3, rings) * fadeOut(0.5, 1.0, rings);
  float fibres = vnoise(p * vec2(2.5, 70.0) + vec2(7.0, 11.0) * seed) - 0.5;
  float blotches = vnoise(vec2(0.5 * p.x + 3.0 * seed, 9.0 * seed)) - 0.5;
  return base * (0.92 + 0.12 * (ring + fibres) * detail(fw) + 0.1 * blotches);
}
