// The colour of whatever is no part of a building, before snow and light, and whether it is there at all.

#include <terrain-fragment>
#include <block-tiles>
#include <natural-ground>
#include <flower-colour>
#include <seasons>

uniform vec3 uLeafTint;

// Sets the texel, and gives the alpha that cuts the surface out.
float paintTexel(inout TerrainFragment fragment) {
  if (vInfo == INFO_BLADE) {
    fragment.texel = vec4(vec3(0.095, 0.198, 0.045) * mix(1.12, 0.82, vUV.y), 1.0);
  } else if (isFlower(vInfo)) {
    vec2 footprint = abs(fragment.uvDx) + abs(fragment.uvDy);
    fragment.texel = vec4(roundedFlowerColor(vTile, vInfo, vUV, footprint), roundedFlowerAlpha(vUV, vInfo, footprint));
  } else if (isTreeFoliage()) {
    fragment.texel = smoothTreeFoliage(vSea, vUV, isBirchCard(vTile), tileFootprint(fragment));
  } else if (isSmoothGround()) {
    fragment.texel = naturalGroundTexel(fragment);
    fragment.grassy = false;
    return 1.0;
  } else {
    vec4 raster = blockTexel(fragment);
    if (vFace != FACE_PLANT) {
      fragment.texel = raster;
      return cutOutAlpha(fragment);
    }
    fragment.texel = smoothGroundPlant(vUV, vTile, raster);
  }
  return fragment.texel.a;
}

void tintGrass(inout TerrainFragment fragment) {
  // Block faces take their tint texel by texel, to stay as sharp as their tiles.
  vec2 texelCentre = (floor(vWorld.xz * TEXELS_PER_BLOCK) + 0.5) / TEXELS_PER_BLOCK;
  vec3 seasonal = seasonalGrassTint(soilMoisture(vWorld.xz));
  vec3 tint = seasonal * naturalGrassPatches(vFace == FACE_PLANT ? vWorld.xz : texelCentre);
  if (!fragment.grassy) {
    fragment.albedo *= mix(vec3(1.0), tint, fragment.turf);
    return;
  }

  vec3 trodden = mix(vec3(1.0), vec3(1.06, 1.0, 0.84), smoothstep(0.25, 0.5, fragment.worn) * 0.5);
  fragment.albedo *= tint * trodden;
  if (!isGrassTop()) return;
  float wear = lawnWear(texelCentre) + (hash12(texelCentre * TEXELS_PER_BLOCK + 0.5) - 0.5) * 0.03;
  vec3 thin = thinGrassColour(fragment.texel.rgb, seasonal);
  fragment.albedo = mix(fragment.albedo, thin, smoothstep(0.66, 0.76, wear) * 0.5);
}

// Leaves yellow on dry soil, and a slow wave of warmer and cooler green runs over the forest.
vec3 leafTint() {
  vec3 moist = mix(vec3(1.05, 0.95, 0.75), vec3(1.0), smoothstep(0.05, 0.4, soilMoisture(vWorld.xz)));
  float wave = sin(vWorld.x * 0.23 + sin(vWorld.z * 0.17) * 2.1) * sin(vWorld.z * 0.21 - vWorld.x * 0.07 + 1.3);
  return uLeafTint * moist * (1.0 + vec3(0.09, 0.03, -0.1) * wave);
}

vec3 seasonalColour(TerrainFragment fragment, FoliageTexel foliage) {
  if (foliage.shows == SHOWS_TWIG) return foliage.colour;
  if (foliage.shows == SHOWS_GREEN_LEAF) {
    return fragment.albedo * mix(vec3(1.0), vec3(1.22, 1.16, 0.62), foliage.amount);
  }
  if (foliage.shows == SHOWS_TURNED_LEAF) {
    vec3 turned = mix(vec3(luma(foliage.colour)), foliage.colour, 0.85) * luma(fragment.texel.rgb) / 0.11 * 0.44;
    return mix(fragment.albedo, turned, smoothstep(0.0, 0.3, foliage.amount));
  }
  if (vSea.w != PINE_BOUGH) return fragment.albedo;

  // Every pine has its own green, and all are duller in winter.
  bool winter = uLeafSeason.x >= 3.0 || uLeafSeason.x < 0.0;
  vec3 ownGreen = 1.0 + vec3(0.12, 0.05, -0.08) * (vSea.x - 0.5);
  return fragment.albedo * ownGreen * (winter ? vec3(0.9, 0.92, 0.95) : vec3(1.0));
}

void paintAlbedo(inout TerrainFragment fragment) {
  bool solid = paintTexel(fragment) >= 0.5;
  FoliageTexel foliage = PAINTED_TEXEL;
  if (vSea.w != NO_FOLIAGE) {
    foliage = foliageAt(vSea, vUV, fragment.texel, vTile, tileFootprint(fragment));
    solid = foliage.shows != SHOWS_NOTHING;
    fragment.twig = foliage.shows == SHOWS_TWIG;
  }
  if (!solid) discard;

  fragment.albedo = fragment.texel.rgb;

  // A grass block's side tile marks its turf with an alpha a little below 1.
  bool hasTurf = vFace != FACE_PLANT && !fragment.grassy && (vFlags & TURF_LIP_FLAG) != 0u;
  if (hasTurf) fragment.turf = saturate((1.0 - fragment.texel.a) * 4.0);
  if (fragment.grassy || fragment.turf > 0.0) tintGrass(fragment);
  if ((vFlags & LEAFY_FLAG) != 0u) fragment.albedo *= leafTint();
  fragment.albedo = seasonalColour(fragment, foliage);
}
