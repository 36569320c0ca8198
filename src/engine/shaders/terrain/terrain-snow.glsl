// Lays snow on the terrain: on whatever lies under the open sky, along the rims of walls, on crowns and boughs, and
// around the feet of plants.

#include <terrain-fragment>
#include <atmosphere>
#include <noise>
#include <snow>
#include <world-maps>

uniform ivec2 uSnowTiles; // x: the layer of the ice top
uniform vec4 uRink;       // the skating rink's centre and radii in x and z; zero when there is none

// Roads are ploughed and paths trodden; on ice the snow is blown into streaks, and the rink is swept.
float localSnowCover(vec2 xz, float road) {
  float cover = snowCoverage(xz, uSnow);
  if (road > 0.0) return cover * mix(1.0, 0.22 + 0.2 * vnoise(xz * 0.6), road);
  if (isBareTop()) return cover * 0.7;
  if (int(vTile) != uSnowTiles.x) return cover;

  cover *= 0.55 + 0.45 * vnoise(vec2(0.12 * xz.x + 0.05 * xz.y, 0.6 * xz.y));
  if (uRink.z <= 0.0) return cover;
  vec2 offCentre = (xz - uRink.xy) / uRink.zw;
  return cover * smoothstep(0.85, 1.1, dot(offCentre, offCentre));
}

float snowOnTree(TerrainFragment fragment) {
  float upward = fragment.shadingNormal.y;
  // Each side of a card is a quad of its own, so both count as front faces: the slope tells top from underside.
  bool seenFromAbove = cross(fragment.worldDx, fragment.worldDy).y > 0.0;
  if (vSea.w == PINE_BOUGH && seenFromAbove) {
    float needles = luma(fragment.texel.rgb) + 0.05 * vnoise(vWorld.xz * 1.9 + vWorld.y * 2.3);
    return smoothstep(0.3, 0.75, upward) * smoothstep(0.035, 0.1, needles) * 0.9;
  }
  float clump = smoothstep(0.1, 0.65, upward) * (0.45 + 0.4 * hash12(floor(vWorld.xz * 3.0) + floor(vWorld.y)));
  if (fragment.twig) return clump * 0.22 * smoothstep(0.4, 0.7, vnoise(vWorld.xz * 2.3 + vWorld.y * 1.7));
  return vSea.w == PINE_BOUGH ? clump * 0.1 : clump;
}

// Plants stick up through the snow: their feet are buried and their tips dusted.
float snowOnPlant(float cover) {
  float height = vWorld.y - vRoot + ((vFlags & STACKED_PLANT_FLAG) != 0u ? 1.0 : 0.0);
  bool outdoors = groundAt(vWorld.xz).solidTop < vRoot + 1.0;
  if (outdoors && height < uSnowDepth * cover * (0.8 + 0.4 * hash12(floor(vWorld.xz)))) discard;
  return 0.2 * smoothstep(0.3, 0.9, height);
}

// Open ground is bare only under something at least two columns wide. A post or a fence is thinner than its cell,
// and would stand in a green square.
float snowOnGround() {
  for (int corner = 0; corner < 4; corner++) {
    if (groundAt(vWorld.xz + vec2(corner & 1, corner >> 1) - 0.5).solidTop < vWorld.y + 1.0) return 1.0;
  }
  return 0.0;
}

// Only a column's top block gets any, so floors under a roof stay bare.
float snowOnBlock(TerrainFragment fragment) {
  vec3 inside = vWorld - fragment.normal * 0.5;
  if (vFace == FACE_BOTTOM || floor(inside.y) < groundAt(inside.xz).solidTop) return 0.0;
  if (vFace == FACE_TOP) return 1.0;

  float cap = 0.06 + 0.45 * uSnowDepth;
  float height = fract(vWorld.y) + 0.04 * vnoise(vec2(vWorld.x + vWorld.z, vWorld.y) * 9.0);
  return max(fragment.turf, smoothstep(0.985 - cap, 1.0 - cap, height));
}

void laySnow(inout TerrainFragment fragment) {
  float cover = localSnowCover(vWorld.xz, fragment.road);
  if (isTreeFoliage()) fragment.snow = cover * snowOnTree(fragment);
  else if (isPlant()) fragment.snow = cover * snowOnPlant(cover);
  // What stands on a column makes its ground a plain block again.
  else if (isSmoothGround() || isGrassTop() || isBareTop()) fragment.snow = cover * snowOnGround();
  else fragment.snow = cover * snowOnBlock(fragment);

  if (isPlant() && fragment.grassy) {
    vec3 straw = vec3(0.3, 0.24, 0.12) * luma(fragment.albedo) / 0.1;
    fragment.albedo = mix(fragment.albedo, straw, 0.65 * cover);
  }
  if (fragment.snow <= 0.0) return;

  vec3 white = snowAlbedo(vWorld.xz, groundFootprint(fragment));
  vec3 slush = vec3(0.26, 0.26, 0.27);
  fragment.albedo = mix(fragment.albedo, mix(white, slush, 0.45 * fragment.road), saturate(fragment.snow));
  if (vFace == FACE_TOP && fragment.snow > 0.3) {
    vec2 drift = snowSlope(vWorld.xz) * fragment.snow;
    fragment.shadingNormal = normalize(fragment.normal + vec3(drift.x, 0.0, drift.y));
  }
}
