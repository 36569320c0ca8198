// The smooth ground is not painted block by block: the materials of the four nearest cells are blended in world
// space along warped borders, and roads are laid over them along a continuous distance field.

#include <terrain-fragment>
#include <lawn>
#include <world-maps>
#include <tile-constants>

uniform sampler2DArray uNaturalAtlas; // the atlas again, filtered smoothly and repeating

// Where the atlas is read. The gradients are those of the unwrapped coordinate, or each block's edge would show as
// a line of the smallest mip level.
struct AtlasPlace {
  vec2 uv;
  vec2 dx;
  vec2 dy;
};

vec4 naturalTexel(AtlasPlace place, int tile) {
  return textureGrad(uNaturalAtlas, vec3(fract(place.uv), tile), place.dx, place.dy);
}

// Turf and soil up close: a broad mottle, a fine one, and small elongated fibres.
float groundGrain(AtlasPlace plane, vec2 warp) {
  const mat2 STRETCH = mat2(23.0, -3.0, 9.0, 9.0);
  float broad = naturalNoise(plane.uv * 3.7 + warp * 1.3) - 0.5;
  float fine = naturalFilteredNoise(plane.uv * 7.0, plane.dx * 7.0, plane.dy * 7.0) - 0.5;
  float fibre = naturalFilteredNoise(STRETCH * plane.uv + warp, STRETCH * plane.dx, STRETCH * plane.dy) - 0.5;
  return 1.0 + broad * 0.12 + fine * 0.16 + fibre * 0.42;
}

// The grass tile tinted for the season, then worn thin and to bare soil in patches.
vec3 naturalGrass(vec3 texel, AtlasPlace place, float wear) {
  vec3 seasonal = seasonalGrassTint(soilMoisture(vWorld.xz));
  vec3 grass = texel * seasonal * naturalGrassPatches(vWorld.xz);
  grass = mix(grass, thinGrassColour(texel, seasonal), smoothstep(0.60, 0.74, wear) * 0.72);
  if (wear <= 0.72) return grass;
  vec3 soil = naturalTexel(place, uGroundTiles.z).rgb * vec3(1.0, 0.96, 0.88);
  return mix(grass, soil, smoothstep(0.72, 0.84, wear) * 0.7);
}

// The materials of the cell and of those at +x, +z and +x+z.
vec4 materialsFrom(ivec2 cell) {
  return vec4(
    surfaceAt(cell).g,
    surfaceAt(cell + ivec2(1, 0)).g,
    surfaceAt(cell + ivec2(0, 1)).g,
    surfaceAt(cell + 1).g
  );
}

// Steep ground is painted from the side: from above, its texels would be smeared into streaks.
AtlasPlace paintingPlane(TerrainFragment fragment) {
  vec3 normal = abs(fragment.normal);
  if (normal.y >= 0.6) return AtlasPlace(vWorld.xz, fragment.worldDx.xz, fragment.worldDy.xz);
  if (normal.x > normal.z) return AtlasPlace(vWorld.zy, fragment.worldDx.zy, fragment.worldDy.zy);
  return AtlasPlace(vWorld.xy, fragment.worldDx.xy, fragment.worldDy.xy);
}

vec4 blendMaterials(AtlasPlace plane) {
  vec2 ground = vWorld.xz;
  vec2 warp = vec2(naturalNoise(ground * 0.57 + vec2(3.1, 7.7)), naturalNoise(ground * 0.57 + vec2(-11.3, 5.9))) - 0.5;
  AtlasPlace place = AtlasPlace(plane.uv + warp * 0.13, plane.dx, plane.dy);
  float grain = groundGrain(plane, warp);
  float wear = lawnWear(ground);

  vec2 between = ground - 0.5 + warp * 0.78;
  vec4 materials = materialsFrom(ivec2(floor(between)));
  bool oneMaterial = materials == materials.xxxx;

  // Grass is tinted apart from the rest, so that soil, litter and stone keep their own colours along a border.
  vec4 sum = vec4(0.0);
  float grassWeight = 0.0;
  vec4 grass = vec4(0.0);
  for (int corner = 0; corner < (oneMaterial ? 1 : 4); corner++) {
    bvec4 isCorner = equal(ivec4(corner), ivec4(0, 1, 2, 3));
    float weight = oneMaterial ? 1.0 : blendCorners(vec4(isCorner), fract(between));
    float material = dot(materials, vec4(isCorner));
    int tile = material > 0.0 ? int(material + 0.5) - 1 : int(vTile);
    vec4 texel = naturalTexel(place, tile);
    if (tile == uGroundTiles.x) {
      grass = texel;
      grassWeight += weight;
    } else {
      // The forest floor runs from moss to dry litter.
      if (tile == int(TILE_PODZOL)) texel.rgb *= mix(vec3(0.84, 0.94, 0.80), vec3(1.12, 1.02, 0.88), wear);
      sum += texel * weight;
    }
  }
  if (grassWeight > 0.0) sum += vec4(naturalGrass(grass.rgb, place, wear), grass.a) * grassWeight;
  return vec4(sum.rgb * grain, sum.a);
}

// Asphalt with a shoulder of gravel, or of sidewalk in town. Its edges stay straight through diagonal cells.
// It also corrects `roadShare`, so that ploughed snow and puddles follow those edges and not the cells.
vec4 layRoad(vec4 ground, vec2 dx, vec2 dy, inout float roadShare) {
  vec2 xz = vWorld.xz;
  ivec2 cell = ivec2(floor(xz));
  vec4 own = surfaceAt(cell);
  if (abs(own.a) >= 6.0) return ground;

  vec4 east = surfaceAt(cell + ivec2(1, 0));
  vec4 south = surfaceAt(cell + ivec2(0, 1));
  vec4 opposite = surfaceAt(cell + 1);
  // Built ground knows no distance, and a road goes on right up to it.
  vec4 natural = vec4(own.g, east.g, south.g, opposite.g);
  vec4 distances = mix(vec4(own.a), vec4(own.a, east.a, south.a, opposite.a), greaterThan(natural, vec4(0.0)));
  vec2 rows = mix(abs(distances.xz), abs(distances.yw), fract(xz.x));
  float offCentre = mix(rows.x, rows.y, fract(xz.y));
  if (offCentre >= 4.8) return ground;

  bool town = any(lessThan(distances, vec4(0.0)));
  AtlasPlace place = AtlasPlace(xz, dx, dy);
  vec4 shoulder = naturalTexel(place, town ? uRoadTiles.z : int(TILE_GRAVEL));
  vec4 asphalt = naturalTexel(place, int(vTile) == uRoadTiles.y ? uRoadTiles.y : uRoadTiles.x);
  float aggregate = 0.78 + 0.44 * naturalNoise(xz * 23.0) + 0.12 * (naturalNoise(xz * 5.0) - 0.5);
  asphalt.rgb *= mix(1.0, aggregate, fadeOut(0.035, 0.18, max(length(dx), length(dy))));

  float halfWidth = town ? 4.6 : 3.5;
  float onAsphalt = fadeOut(2.52, 2.68, offCentre);
  float withinShoulders = fadeOut(halfWidth - 0.12, halfWidth + 0.12, offCentre);
  roadShare = town ? withinShoulders : onAsphalt;
  return mix(ground, mix(shoulder, asphalt, onAsphalt), withinShoulders);
}

vec4 naturalGroundTexel(inout TerrainFragment fragment) {
  vec2 dx = fragment.worldDx.xz;
  vec2 dy = fragment.worldDy.xz;
  return layRoad(blendMaterials(paintingPlane(fragment)), dx, dy, fragment.road);
}
