// The atlas texel of a block's face. Ground tops hide the grid: each block's tile is turned its own way, and the
// border between grass and a path wanders by a texel or two.

#include <terrain-fragment>
#include <noise>
#include <world-maps>

const float TEXELS_PER_BLOCK = 16.0;

// One of the eight turns and mirror images of a tile.
vec2 dihedral(vec2 p, int variant) {
  if ((variant & 1) != 0) p.x = -p.x;
  if ((variant & 2) != 0) p.y = -p.y;
  return (variant & 4) != 0 ? p.yx : p;
}

// The tile that shows at this texel of a grass, path or dirt top: its own, or that of the ground next to it.
int raggedGroundTile(inout TerrainFragment fragment) {
  bool ownBare = isBareTop();
  int bareTile = ownBare ? int(vTile) : uGroundTiles.z;
  float blockY = floor(vWorld.y + 0.5) - 1.0;
  vec2 texel = floor(vWorld.xz * TEXELS_PER_BLOCK);
  vec2 between = (texel + 0.5) / TEXELS_PER_BLOCK - 0.5;

  // How bare the four nearest columns are. Only ground at this block's height has a say.
  float bareness = 0.0;
  for (int corner = 0; corner < 4; corner++) {
    vec2 offset = vec2(corner & 1, corner >> 1);
    GroundColumn column = groundAt(between + offset);
    bool level = column.kind != GROUND_OTHER && column.opaqueTop == blockY;
    if (level && column.kind == GROUND_PATH && !ownBare) bareTile = uGroundTiles.y;
    vec2 weights = mix(1.0 - fract(between), fract(between), offset);
    bareness += float(level ? column.kind != GROUND_GRASS : ownBare) * weights.x * weights.y;
  }

  bool bare = ownBare;
  if (bareness > 0.001 && bareness < 0.999) {
    float fray = 0.75 * vnoise(texel * 0.37 + 5.0) + 0.25 * hash12(texel * 0.731 + 11.3);
    bare = bareness + (fray - 0.5) * 0.36 > 0.5;
  }
  fragment.worn = bare ? 0.0 : bareness;
  if (bare == ownBare) return int(vTile);
  fragment.grassy = !bare;
  return bare ? bareTile : uGroundTiles.x;
}

vec4 blockTexel(inout TerrainFragment fragment) {
  int tile = int(vTile);
  int variant = 0;
  bool ground = isGrassTop() || isBareTop();
  if (ground || isFarmland()) {
    // Farmland is only ever mirrored, so that its furrows stay in line.
    float roll = hash12(floor(vWorld.xz - vUV + 0.5) * 0.913 + vec2(4.1, 7.3));
    variant = ground ? int(roll * 8.0) : int(roll < 0.5);
  }
  if (ground) tile = raggedGroundTile(fragment);
  vec3 at = vec3(dihedral(vUV - 0.5, variant) + 0.5, tile);
  return textureGrad(uAtlas, at, dihedral(fragment.uvDx, variant), dihedral(fragment.uvDy, variant));
}

// Alpha comes from the two finest mip levels alone, so that cut-outs keep their shape at a distance.
float cutOutAlpha(TerrainFragment fragment) {
  float level = saturate(log2(tileFootprint(fragment) * TEXELS_PER_BLOCK) - 0.5);
  return textureLod(uAtlas, vec3(vUV, vTile), level).a;
}
