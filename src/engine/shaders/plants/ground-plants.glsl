// Paints ferns, reeds, cattails, bushes and young trees as smooth shapes on their crossed quads. Shapes are signed
// distances, below 0 inside; a plant's root is at uv (0.5, 1).

#include <math>
#include <season-uniforms>
#include <tile-constants>

vec4 plantTexel(vec3 colour, float outline) {
  return vec4(colour, fadeOut(-0.001, 0.001, outline));
}

vec3 plantGreen(vec2 uv) {
  return vec3(0.055, 0.135, 0.027) * (1.08 - 0.18 * uv.y);
}

float treeOval(vec2 p, vec2 centre, float angle, vec2 size) {
  return (length(alongAcross(p - centre, unitAt(angle)) / size) - 1.0) * min(size.x, size.y);
}

float groundCapsule(vec2 p, vec2 from, vec2 to, float width) {
  return segmentDistance(p, from, to) - width;
}

// A slightly curved frond from the root along `axis`, with eight pairs of lobes.
float groundFrond(vec2 uv, vec2 axis) {
  float len = length(axis);
  vec2 onFrond = alongAcross(uv - vec2(0.5, 1.0), axis / len);
  float rise = onFrond.x / len;
  float across = onFrond.y - 0.025 * sin(PI * rise);
  float leaflets = 0.105 * (1.0 - rise) * pow(abs(sin(8.0 * PI * rise)), 0.65);
  return max(abs(across) - max(0.0038, leaflets), max(-onFrond.x, onFrond.x - len));
}

// A blade that arches sideways by `lean` and tapers to the share `tipWidth` of its width.
float archingBlade(vec2 uv, float footX, float height, float lean, float halfWidth, float tipWidth) {
  float rise = (1.0 - uv.y) / height;
  float offMiddle = abs(uv.x - (footX + lean * rise * rise));
  return max(offMiddle - halfWidth * max(tipWidth, 1.0 - rise), max(-rise, rise - 1.0));
}

vec4 paintFern(vec2 uv) {
  float outline = min(groundFrond(uv, vec2(-0.32, -0.67)), groundFrond(uv, vec2(0.015, -0.88)));
  if (richFoliage()) outline = min(outline, groundFrond(uv, vec2(0.34, -0.70)));
  return plantTexel(plantGreen(uv), outline);
}

vec4 paintTuft(vec2 uv, bool reeds) {
  int count = richFoliage() ? 7 : 4;
  float spacing = richFoliage() ? 0.112 : 0.22;
  float outline = 1.0;
  for (int blade = 0; blade < count; blade++) {
    float height = reeds ? 1.12 : 0.58 + 0.09 * float(blade % 4);
    float lean = (mod(1.7 * float(blade), 3.0) - 1.0) * 0.09;
    float halfWidth = 0.009 + 0.004 * float(blade % 2);
    outline = min(outline, archingBlade(uv, 0.16 + float(blade) * spacing, height, lean, halfWidth, 0.04));
  }
  vec3 colour = reeds ? vec3(0.090, 0.175, 0.041) : vec3(0.175, 0.220, 0.070);
  return plantTexel(colour * (0.90 + 0.15 * (1.0 - uv.y)), outline);
}

vec4 paintCattail(vec2 uv) {
  float greens = min(archingBlade(uv, 0.5, 0.78, -0.31, 0.015, 0.02), archingBlade(uv, 0.5, 0.78, 0.30, 0.015, 0.02));
  float heads = 1.0;
  for (int stem = 0; stem < 3; stem++) {
    vec2 top = vec2(0.31 + 0.19 * float(stem), 0.15 + 0.07 * float(stem % 2));
    greens = min(greens, groundCapsule(uv, vec2(top.x, 1.0), top, 0.006));
    heads = min(heads, groundCapsule(uv, top + vec2(0.0, 0.025), top + vec2(0.0, 0.16), 0.027));
  }
  return plantTexel(heads < 0.001 ? vec3(0.120, 0.067, 0.026) : vec3(0.100, 0.160, 0.036), min(greens, heads));
}

// A bush, or with a longer stem a young tree.
vec4 paintShrub(vec2 uv, bool tree) {
  float stem = groundCapsule(uv, vec2(0.5, 1.0), vec2(0.5, tree ? 0.25 : 0.54), 0.012);
  vec2 p = uv - vec2(0.0, tree ? -0.22 : 0.06);
  float leaves = treeOval(p, vec2(0.30, 0.56), -0.65, vec2(0.16, 0.10));
  leaves = min(leaves, treeOval(p, vec2(0.52, 0.43), 0.35, vec2(0.18, 0.115)));
  leaves = min(leaves, treeOval(p, vec2(0.71, 0.60), 0.90, vec2(0.17, 0.105)));
  if (richFoliage()) {
    leaves = min(leaves, treeOval(p, vec2(0.42, 0.72), -0.3, vec2(0.15, 0.10)));
    leaves = min(leaves, treeOval(p, vec2(0.67, 0.79), 0.5, vec2(0.14, 0.10)));
  }
  return plantTexel(leaves > 0.0 ? vec3(0.100, 0.065, 0.031) : plantGreen(uv), min(stem, leaves));
}

// Any other tile keeps `raster`, its texel from the atlas.
vec4 smoothGroundPlant(vec2 uv, uint tile, vec4 raster) {
  if (tile == TILE_FERN) return paintFern(uv);
  if (tile == TILE_REEDS || tile == TILE_BEACH_GRASS) return paintTuft(uv, tile == TILE_REEDS);
  if (tile == TILE_CATTAIL) return paintCattail(uv);
  if (tile == TILE_BUSH || tile == TILE_SAPLING || tile == TILE_YOUNG_TREE) return paintShrub(uv, tile != TILE_BUSH);
  return raster;
}
