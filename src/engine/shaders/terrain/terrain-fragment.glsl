// The record that the steps of a terrain shader fill in, one after another. A stage says first whether it draws the
// open land (OPEN_LAND), so that the compiler can drop what only land and plants need.

#define VARYING in
#include <chunk-varyings>
#include <chunk-codes>
#include <math>

uniform sampler2DArray uAtlas;
uniform ivec4 uGroundTiles; // the layers of the grass, path and dirt tops
uniform ivec2 uFarmTiles;   // of dry and wet farmland
uniform ivec4 uRoadTiles;   // of asphalt, its painted line, sidewalk and cobble

struct TerrainFragment {
  // Screen derivatives, taken before any branch or discard.
  vec3 worldDx;
  vec3 worldDy;
  vec2 uvDx;
  vec2 uvDy;

  vec4 texel;  // what is painted here, before tints
  vec3 albedo;
  bool grassy; // takes the grass tint
  float worn;  // how close a path is, 0 to 1
  float turf;  // 1 on the grass that hangs over a block's side
  float road;  // 1 on road and sidewalk, 0 beside them
  bool twig;
  float snow;  // how much of it snow covers

  bool card;          // a leaf card, bough or flower part, which bring a normal of their own
  vec3 normal;        // of the geometry
  vec3 shadingNormal; // that of the card, or tilted by snow drifts
};

TerrainFragment beginFragment() {
  TerrainFragment fragment;
  fragment.worldDx = dFdx(vFromCamera);
  fragment.worldDy = dFdy(vFromCamera);
  fragment.uvDx = dFdx(vUV);
  fragment.uvDy = dFdy(vUV);
  fragment.texel = vec4(0.0);
  fragment.albedo = vec3(0.0);
  fragment.grassy = (vFlags & GRASSY_FLAG) != 0u;
  fragment.worn = 0.0;
  fragment.turf = 0.0;
  fragment.road = float(any(equal(ivec4(vTile), uRoadTiles)));
  fragment.twig = false;
  fragment.snow = 0.0;

  // Smooth ground carries no normals: its triangles' own come from the derivatives.
  fragment.normal = faceNormal(vFace);
  vec3 slope = cross(fragment.worldDx, fragment.worldDy);
  if (vInfo == INFO_GROUND && dot(slope, slope) > 1e-24) {
    fragment.normal = normalize(dot(slope, fragment.normal) < 0.0 ? -slope : slope);
  }
  fragment.card = OPEN_LAND && dot(vCardN, vCardN) > 0.01;
  fragment.shadingNormal = fragment.card ? normalize(vCardN) : fragment.normal;
  return fragment;
}

// The metres of level ground that the pixel spans.
float groundFootprint(TerrainFragment fragment) {
  return max(length(fragment.worldDx.xz), length(fragment.worldDy.xz));
}

// How much of its tile the pixel spans.
float tileFootprint(TerrainFragment fragment) {
  return max(max(length(fragment.uvDx), length(fragment.uvDy)), 1e-5);
}

bool isSmoothGround() {
  return OPEN_LAND && vInfo == INFO_GROUND && vFace == FACE_TOP;
}

bool isTopOf(int tile) {
  return OPEN_LAND && vFace == FACE_TOP && int(vTile) == tile;
}

bool isGrassTop() {
  return isTopOf(uGroundTiles.x);
}

// A path or plain dirt.
bool isBareTop() {
  return isTopOf(uGroundTiles.y) || isTopOf(uGroundTiles.z);
}

bool isFarmland() {
  return isTopOf(uFarmTiles.x) || isTopOf(uFarmTiles.y);
}

bool isWindowSide() {
  return isWindowFrame(vInfo, vFace);
}

bool isPlant() {
  return OPEN_LAND && vFace == FACE_PLANT;
}

bool isTreeFoliage() {
  return OPEN_LAND && (vSea.w == LEAF_CARD || vSea.w == PINE_BOUGH);
}
