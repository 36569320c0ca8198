// A room's floor, and the rugs on it. `q` is the world's (x, z).

#include <interior-kit>

// The mesher's info bit for wool. Bits 1, 2, 4 and 8 then say that the same rug goes on at +x, -x, +z and -z.
const uint FLOOR_RUG = 16u;

// Boards along x with staggered ends. Wide ones are nailed.
vec3 boardFloor(vec3 first, vec3 second, vec2 q, bool wide, float fw) {
  float width = wide ? 0.25 : 0.135;
  float row = floor(q.y / width);
  float len = (wide ? 1.5 : 1.0) + 1.5 * h11(3.7 * row + 1.3);
  vec2 p = vec2(q.x + 7.0 * h11(7.3 * row), q.y);
  float board = 31.7 * row + 7.13 * floor(p.x / len);
  float across = fract(q.y / width);

  vec3 colour = woodC(mix(first, second, h11(board)), p, h11(board + 3.1), fw);
  vec2 offSeam = dmod(p, vec2(len, width));
  colour *= 1.0 - 0.6 * max(ln(offSeam.y, 0.0035, fw), ln(offSeam.x, 0.003, fw));
  colour *= 1.0 + 0.05 * detail(fw) * (fadeOut(0.0, 0.3, across) - smoothstep(0.7, 1.0, across));
  if (!wide) return colour;

  vec2 toNail = vec2(abs(offSeam.x) - 0.06, (abs(across - 0.5) - 0.27) * width);
  return colour * (1.0 - 0.5 * detail(fw) * fadeOut(0.007, 0.013, length(toNail)));
}

vec3 tiledFloor(vec3 first, vec3 second, vec2 q, bool checker, float fw) {
  vec2 size = vec2(checker ? 0.5 : 0.333);
  vec2 cell = floor(q / size);
  vec3 tile = checker ? mix(first, second, mod(cell.x + cell.y, 2.0)) : first;
  tile *= (0.95 + 0.07 * h11(7.1 * cell.x + 13.3 * cell.y)) * (1.0 + 0.05 * speckle(30.0 * q, fw));
  return mix(tile, checker ? (first + second) * 0.32 : second, 0.9 * gridLines(q, size, 0.006, fw));
}

vec3 carpetFloor(vec3 first, vec3 second, vec2 q, float fw) {
  const float REPEAT = 0.2;
  vec2 offset = abs(fract(q / REPEAT) - 0.5);
  float diamond = offset.x + offset.y;
  float motif = 0.5 * below(diamond, 0.16, fw / REPEAT) + 0.3 * ln(diamond - 0.34, 0.03, fw / REPEAT);
  float pile = 0.95 + 0.07 * vnoise(3.0 * q) + 0.14 * speckle(90.0 * q, fw);
  return mix(first, second, motif * (0.35 + 0.65 * detail(fw))) * pile;
}

vec3 concreteFloor(vec3 first, vec3 second, vec2 q, float fw) {
  float mottle = 0.6 * vnoise(0.7 * q) + 0.3 * vnoise(3.1 * q) + 0.05 + 0.1 * speckle(17.0 * q, fw);
  float sawCuts = gridLines(q, vec2(3.0), 0.006, fw);
  return mix(second, first, mottle) * (1.0 - 0.35 * sawCuts);
}

// Squares of three slats, each square lying across its neighbours.
vec3 parquetFloor(vec3 first, vec3 second, vec2 q, float fw) {
  const float SQUARE = 0.5;
  const float SLAT = SQUARE / 3.0;
  vec2 cell = floor(q / SQUARE);
  vec2 inSquare = q - cell * SQUARE;
  vec2 p = mod(cell.x + cell.y, 2.0) < 0.5 ? inSquare : inSquare.yx;
  float slat = 17.3 * cell.x + 5.9 * cell.y + 2.1 * floor(p.y / SLAT);

  // The slat's number only picks a place in the grain; kept small, it leaves the fine fibres their precision.
  vec2 inGrain = vec2(p.x, mod(p.y, SLAT) + mod(slat, 64.0));
  vec3 wood = woodC(mix(first, second, 0.8 * h11(slat)), inGrain, h11(slat + 1.0), fw);
  return wood * (1.0 - 0.55 * max(gridLines(q, vec2(SQUARE), 0.003, fw), ln(dmod(p.y, SLAT), 0.002, fw)));
}

vec3 inFloor(uint style, vec2 q, float fw) {
  int pattern = styleCode(style, ROW_TRIM);
  vec3 first = styleColour(style, ROW_FLOOR);
  vec3 second = styleColour(style, ROW_FLOOR_ACCENT);
  if ((styleCode(style, ROW_FLOOR) & 1) != 0) q = q.yx;

  bool checker = pattern == FLOOR_CHECKER;
  if (checker || pattern == FLOOR_TILE) return tiledFloor(first, second, q, checker, fw);
  if (pattern == FLOOR_CARPET) return carpetFloor(first, second, q, fw);
  if (pattern == FLOOR_CONCRETE) return concreteFloor(first, second, q, fw);
  if (pattern == FLOOR_PARQUET) return parquetFloor(first, second, q, fw);
  return boardFloor(first, second, q, pattern == FLOOR_WIDE, fw);
}

// A rug of one or more blocks, bordered along its outer edge alone. `bare` is the floor that shows around it.
vec3 inRug(vec3 bare, uint info, vec3 wool, vec2 q, float fw) {
  const float MARGIN = 0.07;
  const vec3 CREAM = vec3(0.62, 0.52, 0.36);
  bvec4 goesOn = notEqual(info & uvec4(1u, 4u, 2u, 8u), uvec4(0u));
  vec4 toSides = mix(vec4(1.0 - fract(q), fract(q)), vec4(9.0), goesOn);
  vec2 toEnds = min(toSides.xy, toSides.zw);
  float inward = min(toEnds.x, toEnds.y);
  float strength = 0.4 + 0.6 * detail(fw);

  vec3 field = 0.9 * wool;
  vec2 offset = abs(dmod(q, vec2(0.33)));
  float diamond = offset.x + offset.y;
  vec3 rug = mix(field, mix(field, CREAM, 0.5), fadeOut(0.05, 0.05 + fw, diamond) * 0.8 * strength);
  rug = mix(rug, 0.68 * field, 0.6 * ln(diamond - 0.11, 0.008, fw));

  rug = mix(rug, mix(0.42 * wool, vec3(0.03, 0.025, 0.02), 0.35), below(inward, 0.24, fw));
  rug = mix(rug, CREAM, 0.8 * ln(inward - 0.15, 0.011, fw));
  rug = mix(rug, 0.9 * CREAM, 0.7 * ln(inward - 0.27, 0.007, fw));
  rug *= 0.94 + 0.12 * speckle(80.0 * q, fw) + 0.05 * vnoise(4.0 * q);

  // Around it the floor lies in the rug's shade, and the two x ends have a fringe.
  bare *= 1.0 - 0.25 * fadeOut(0.0, 0.03, MARGIN - inward);
  if (toEnds.x < toEnds.y) {
    float threads = ln(dmod(q.y, 0.025), 0.005, fw) * fadeOut(0.75 * MARGIN, MARGIN, MARGIN - toEnds.x);
    bare = mix(bare, 0.95 * CREAM, threads * strength);
  }
  return mix(rug, bare, below(inward, MARGIN, fw));
}
