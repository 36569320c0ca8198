// What a wall is made of or papered with. `p` is (metres along the wall, world height).

#include <interior-kit>

// The offset from the centre of a cell in a half-drop repeat, where odd rows are shifted by half a cell.
vec2 halfDrop(vec2 p, vec2 size, out vec2 cell) {
  vec2 scaled = p / size;
  scaled.x += 0.5 * mod(floor(scaled.y), 2.0);
  cell = floor(scaled);
  return (fract(scaled) - 0.5) * size;
}

vec3 stripePaper(vec3 ground, vec3 accent, vec2 p, float fw) {
  float offStripe = abs(dmod(p.x, 0.25));
  return mix(ground, accent, max(0.85 * below(offStripe, 0.06, fw), 0.6 * ln(offStripe - 0.095, 0.004, fw)));
}

// Small five-petalled flowers with two leaves each.
vec3 sprigPaper(vec3 ground, vec3 accent, vec2 p, float fw) {
  vec2 cell;
  vec2 offset = halfDrop(p, vec2(0.21), cell);
  float angle = atan(offset.y, offset.x) + 6.28 * h11(7.7 * cell.y + 3.1 * cell.x);
  float softness = fw + 0.0015;
  float petals = fadeOut(0.0, softness, length(offset) - (0.017 + 0.007 * cos(5.0 * angle)));
  float eye = fadeOut(0.0, softness, length(offset) - 0.005);
  float rightLeaf = length((offset - vec2(0.021, -0.02)) * vec2(1.0, 2.2)) - 0.011;
  float leftLeaf = length((offset - vec2(-0.023, -0.017)) * vec2(2.2, 1.0)) - 0.01;
  float leaves = fadeOut(0.0, softness, min(rightLeaf, leftLeaf));

  float strength = 0.3 + 0.7 * detail(fw);
  vec3 colour = mix(ground, mix(0.7 * ground, vec3(0.13, 0.2, 0.09), 0.6), 0.85 * leaves * strength);
  colour = mix(colour, accent, petals * strength);
  return mix(colour, vec3(0.85, 0.66, 0.22), 0.8 * eye * detail(fw));
}

vec3 trellisPaper(vec3 ground, vec3 accent, vec2 p, float fw) {
  float lattice = gridLines(vec2(p.x + p.y, p.x - p.y), vec2(0.3), 0.005, 1.4 * fw);
  float dots = fadeOut(0.0, fw + 0.002, length(dmod(p + vec2(0.0, 0.15), vec2(0.3))) - 0.016);
  return mix(ground, accent, max(0.8 * lattice, 0.9 * dots) * (0.35 + 0.65 * detail(fw)));
}

vec3 damaskPaper(vec3 ground, vec3 accent, vec2 p, float fw) {
  vec2 cell;
  vec2 offset = halfDrop(p, vec2(0.36, 0.5), cell);
  offset.x = abs(offset.x);
  float ring = ln(length(offset * vec2(1.0, 0.72)) - 0.1, 0.009, fw);
  float diamond = offset.x + 0.7 * abs(offset.y) - 0.045;
  float leaf = length((offset - vec2(0.13, 0.17)) * vec2(1.6, 1.0)) - 0.035;
  float motif = max(ring, fadeOut(0.0, fw + 0.002, min(diamond, leaf)));
  return mix(ground, accent, motif * (0.4 + 0.6 * detail(fw)));
}

vec3 wallpaper(int pattern, vec3 ground, vec3 accent, vec2 p, float fw) {
  if (pattern == WALL_STRIPE) return stripePaper(ground, accent, p, fw);
  if (pattern == WALL_SPRIG) return sprigPaper(ground, accent, p, fw);
  if (pattern == WALL_TRELLIS) return trellisPaper(ground, accent, p, fw);
  return damaskPaper(ground, accent, p, fw);
}

// The groove between upright boards, and the bead beside it.
float boardGroove(float offJoint, float fw) {
  return (1.0 - 0.5 * ln(offJoint, 0.0035, fw)) * (1.0 + 0.08 * ln(offJoint - 0.013, 0.004, fw) * detail(fw));
}

vec3 beadboard(vec3 paint, vec2 p, float fw) {
  return paint * (0.98 + 0.03 * speckle(p * vec2(30.0, 3.0), fw)) * boardGroove(dmod(p.x, 0.1), fw);
}

vec3 knottyPine(vec3 wood, vec2 p, float fw) {
  const float WIDTH = 0.14;
  float offJoint = dmod(p.x, WIDTH);
  float board = floor(p.x / WIDTH + 0.5);
  vec3 colour = woodC(wood * (0.9 + 0.18 * h11(board)), p.yx, h11(1.7 * board), fw);

  // Each 0.7 m of a board may hold one knot.
  float upBoard = p.y / 0.7 + 3.0 * h11(board);
  float segment = floor(upBoard);
  if (h11(3.3 * board + 1.7 * segment) > 0.55) {
    float knotX = (h11(board + segment) - 0.5) * WIDTH * 0.5;
    float toKnot = length(vec2(offJoint - knotX, (fract(upBoard) - 0.5) * 0.7 * 0.7));
    colour = mix(colour, 0.4 * wood, fadeOut(0.011, 0.02, toKnot) * detail(fw));
    colour *= 1.0 - 0.12 * fadeOut(0.02, 0.045, toKnot) * detail(fw);
  }
  return colour * boardGroove(offJoint, fw);
}

// Raised panels, one every `spacing`, between rails at the heights `bottom` and `top`; lit from the upper left.
vec3 panels(vec3 colour, float along, float height, float spacing, float bottom, float top, float fw) {
  vec2 size = vec2(spacing - 0.11, top - bottom);
  vec2 fromCorner = vec2(dmod(along, spacing) + 0.5 * size.x, height - bottom);
  vec2 margins = min(fromCorner, size - fromCorner);
  if (min(margins.x, margins.y) > 0.0) {
    float toLitEdge = min(fromCorner.x, size.y - fromCorner.y);
    float toShadedEdge = min(size.x - fromCorner.x, fromCorner.y);
    colour *= toLitEdge < min(0.03, toShadedEdge) ? 1.1 : toShadedEdge < 0.03 ? 0.84 : 0.97;
  }
  float outline = max(ln(margins.x, 0.003, fw) * step(0.0, margins.y), ln(margins.y, 0.003, fw) * step(0.0, margins.x));
  return colour * (1.0 - 0.45 * outline);
}

vec3 woodPanelling(vec3 wood, vec2 p, float fw) {
  float roll = h11(floor(p.x / 0.6 + 0.5));
  return panels(woodC(wood * (0.94 + 0.1 * roll), p.yx, roll, fw), p.x, fract(p.y), 0.6, 0.08, 0.92, fw);
}

vec3 logWall(vec3 wood, vec3 chinking, vec2 p, float fw) {
  float course = floor(p.y / 0.25);
  float upLog = fract(p.y / 0.25);
  vec3 timber = woodC(wood * (0.88 + 0.2 * h11(course)), vec2(p.x, 0.25 * upLog), h11(2.3 * course), fw);
  timber *= 0.6 + 0.44 * pow(max(sin(PI * upLog), 0.0), 0.55);
  chinking *= 0.94 + 0.08 * detail(fw) * vnoise(50.0 * p);
  return mix(timber, chinking, below(min(upLog, 1.0 - upLog), 0.08, 8.0 * fw));
}

// The mortar (0 to 1) between units laid in running bond, and a value for the unit.
float runningBond(vec2 p, vec2 size, float joint, float fw, out float roll) {
  vec2 cell;
  vec2 offset = halfDrop(p, size, cell);
  roll = h11(13.7 * cell.y + 3.1 * cell.x);
  return gridLines(offset + 0.5 * size, size, joint, fw);
}

vec3 blockWall(vec3 paint, vec2 p, float fw) {
  float roll;
  float mortar = runningBond(p, vec2(0.4, 0.2), 0.005, fw, roll);
  return paint * mix((0.97 + 0.04 * roll) * (1.0 + 0.07 * speckle(45.0 * p, fw)), 0.84, mortar);
}

vec3 brickWall(vec3 clay, vec3 mortarColour, vec2 p, float fw) {
  float roll;
  float mortar = runningBond(p, vec2(0.225, 0.075), 0.006, fw, roll);
  vec3 brick = clay * mix(vec3(1.0), vec3(0.72, 0.64, 0.6), roll) * (roll > 0.88 ? 0.7 : 1.0);
  return mix(brick * (1.0 + 0.14 * speckle(60.0 * p, fw)), mortarColour, mortar);
}

vec3 tiledWall(vec3 glaze, vec3 grout, vec2 p, float fw) {
  const vec2 SIZE = vec2(0.15);
  vec2 cell = floor(p / SIZE);
  vec2 offJoint = dmod(p, SIZE);
  float highlight = fadeOut(0.0, 0.04, abs(offJoint.y - 0.25 * SIZE.y + 0.3 * offJoint.x));
  vec3 tile = glaze * (0.95 + 0.07 * h11(13.7 * cell.y + 3.1 * cell.x)) * (1.0 + 0.07 * detail(fw) * highlight);
  return mix(tile, grout, gridLines(p, SIZE, 0.003, fw));
}

vec3 shiplap(vec3 paint, vec2 p, float fw) {
  float offJoint = dmod(p.y, 0.16);
  float gap = (1.0 - 0.6 * ln(offJoint, 0.004, fw)) * (1.0 - 0.07 * band(offJoint, 0.004, 0.02, fw));
  return paint * (0.985 + 0.03 * speckle(p * vec2(3.0, 25.0), fw)) * gap;
}

vec3 wallPaint(int pattern, vec3 ground, vec3 accent, vec2 p, float fw) {
  if (pattern == WALL_PLASTER) return ground * (0.975 + 0.05 * vnoise(2.3 * p) + 0.03 * speckle(31.0 * p, fw));
  if (pattern == WALL_BEADBOARD) return beadboard(ground, p, fw);
  if (pattern == WALL_PINE) return knottyPine(ground, p, fw);
  if (pattern == WALL_PANEL) return woodPanelling(ground, p, fw);
  if (pattern == WALL_LOGS) return logWall(ground, accent, p, fw);
  if (pattern == WALL_BLOCK) return blockWall(ground, p, fw);
  if (pattern == WALL_BRICK) return brickWall(ground, accent, p, fw);
  if (pattern == WALL_TILE) return tiledWall(ground, accent, p, fw);
  if (pattern == WALL_SHIPLAP) return shiplap(ground, p, fw);
  return wallpaper(pattern, ground, accent, p, fw) * (0.985 + 0.03 * speckle(40.0 * p, fw));
}

// Rounded stones in pale mortar: each is the ground nearest to one scattered point.
vec3 fieldstone(vec2 p, float fw) {
  vec2 scaled = p / 0.2;
  float nearest = 9.0;
  float second = 9.0;
  vec2 stone = vec2(0.0);
  for (int neighbour = 0; neighbour < 9; neighbour++) {
    vec2 cell = floor(scaled) + vec2(neighbour % 3 - 1, neighbour / 3 - 1);
    vec2 centre = cell + vec2(hash12(cell), hash12(cell + 17.3)) * 0.8 + 0.1;
    float range = length((centre - scaled) * vec2(1.0, 1.3));
    if (range < nearest) stone = cell;
    second = min(second, max(nearest, range));
    nearest = min(nearest, range);
  }

  float toEdge = second - nearest;
  vec3 colour = mix(vec3(0.16, 0.15, 0.135), vec3(0.34, 0.3, 0.25), hash12(stone + 3.7));
  colour *= (0.92 + 0.16 * detail(fw) * vnoise(22.0 * p)) * (0.8 + 0.2 * smoothstep(0.0, 0.3, toEdge));
  return mix(colour, vec3(0.36, 0.34, 0.3), fadeOut(0.05, 0.05 + 7.0 * fw, toEdge));
}
