// A room's ceiling. `q` is the world's (x, z).

#include <interior-kit>

// Old beams along z, one every two blocks, with the plaster shaded beside them.
vec3 beamedCeiling(vec3 plaster, vec3 timber, vec2 q, float fw) {
  float offBeam = dmod(q.x + 0.5, 2.0);
  vec3 beam = woodC(timber, vec2(q.y, offBeam), h11(floor((q.x + 0.5) / 2.0 + 0.5)), fw);
  beam *= 1.0 - 0.3 * smoothstep(0.09, 0.15, abs(offBeam));
  return mix(plaster * (1.0 - 0.14 * fadeOut(0.15, 0.32, abs(offBeam))), beam, ln(offBeam, 0.15, fw));
}

// Boards along z on a beam every three blocks.
vec3 plankCeiling(vec3 wood, vec3 timber, vec2 q, float fw) {
  float row = floor(q.x / 0.16);
  float offBeam = dmod(q.y + 0.5, 3.0);
  vec3 boards = woodC(wood * (0.9 + 0.16 * h11(row)), q.yx, h11(1.3 * row), fw);
  boards *= (1.0 - 0.5 * ln(dmod(q.x, 0.16), 0.003, fw)) * (1.0 - 0.12 * fadeOut(0.13, 0.28, abs(offBeam)));
  vec3 beam = woodC(timber, vec2(q.x, offBeam), 0.3, fw) * (1.0 - 0.3 * smoothstep(0.08, 0.13, abs(offBeam)));
  return mix(boards, beam, ln(offBeam, 0.13, fw));
}

vec3 acousticCeiling(vec3 tiles, vec3 grid, vec2 q, float fw) {
  float pits = detail(fw) * smoothstep(0.62, 0.75, vnoise(55.0 * q));
  return mix(tiles * (1.0 - 0.25 * pits), grid, gridLines(q, vec2(0.6), 0.012, fw));
}

// Pressed squares, each with a ring and a boss that catch the light on one side.
vec3 tinCeiling(vec3 paint, vec2 q, float fw) {
  vec2 offset = dmod(q, vec2(0.3));
  float radius = length(offset);
  float relief = 0.14 * ln(radius - 0.09, 0.009, fw) + 0.1 * fadeOut(0.028, 0.028 + fw, radius);
  float edges = gridLines(q + 0.15, vec2(0.3), 0.006, fw);
  return paint * (1.0 + detail(fw) * relief * sign(offset.x + offset.y) - 0.25 * edges);
}

// Corrugated steel on dark joists.
vec3 deckCeiling(vec3 steel, vec3 joists, vec2 q, float fw) {
  float ribs = 0.94 + 0.1 * sin(TWO_PI * fract(q.x / 0.15)) * detail(fw);
  return mix(steel * ribs, joists, ln(dmod(q.y, 2.0), 0.08, fw));
}

vec3 inCeil(uint style, vec2 q, float fw) {
  int pattern = styleCode(style, ROW_FLOOR_ACCENT);
  vec3 paint = styleColour(style, ROW_CEILING);
  vec3 accent = styleColour(style, ROW_CEILING_ACCENT);
  if (pattern == CEILING_PLANKS) return plankCeiling(paint, accent, q, fw);

  vec3 mottled = paint * (0.98 + 0.04 * vnoise(1.7 * q) + 0.02 * speckle(30.0 * q, fw));
  if (pattern == CEILING_BEAMS) return beamedCeiling(mottled, accent, q, fw);
  if (pattern == CEILING_ACOUSTIC) return acousticCeiling(mottled, accent, q, fw);
  if (pattern == CEILING_TIN) return tinCeiling(mottled, q, fw);
  if (pattern == CEILING_DECK) return deckCeiling(mottled, accent, q, fw);
  return mottled;
}
