// What the wind does to water: a fine chop, cat's paws under the gusts, and whitecaps where it has room to blow.

#include <wind>
#include <world-maps>

// An integer hash, because the chop's normals would show the jumps that a float hash has on some GPUs.
float waterCellHash(ivec2 cell) {
  uint hash = (uint(cell.x) * 0x8da6b343u) ^ (uint(cell.y) * 0xd8163841u) ^ 0xcb1ab31fu;
  hash = (hash ^ (hash >> 16)) * 0x7feb352du;
  hash = (hash ^ (hash >> 15)) * 0x846ca68bu;
  hash ^= hash >> 16;
  return float(hash & 0xffffffu) / 16777215.0;
}

vec2 waterNoiseGradient(vec2 p) {
  ivec2 cell = ivec2(floor(p));
  vec4 corners = vec4(
    waterCellHash(cell),
    waterCellHash(cell + ivec2(1, 0)),
    waterCellHash(cell + ivec2(0, 1)),
    waterCellHash(cell + 1)
  );
  return cornerGradient(corners, fract(p));
}

vec3 chopNormal(vec2 p, float time) {
  vec2 broad = waterNoiseGradient(p * 0.6 + vec2(0.35, 0.2) * time);
  vec2 fine = waterNoiseGradient(p * 1.7 + vec2(-0.5, 0.3) * time);
  vec2 tilt = -0.18 * (0.6 * broad + 0.85 * fine);
  return normalize(vec3(tilt.x, 1.0, tilt.y));
}

// Flattens the normal in a calm and roughens it in a gust. `paws` is how much of a cat's paw lies here.
vec3 waterWindN(vec3 normal, vec2 p, float time, out float paws) {
  paws = gust(p) * uWaterFx.z;
  normal.xz *= uWaterFx.x + 0.9 * paws;
  if (paws > 0.01 && uFxDetail > 0.3) {
    vec2 q = p * 3.1 + vec2(0.9, -0.7) * time;
    normal.xz += (vnoise(q) - vec2(vnoise(q + vec2(0.16, 0.0)), vnoise(q + vec2(0.0, 0.16)))) * 2.6 * paws;
  }
  return normalize(normal);
}

// `level` is the y of the water block.
bool isOpenWater(vec2 xz, float level) {
  return groundAt(xz).opaqueTop + 0.5 < level;
}

// One layer of whitecaps on a grid that drifts with the wind. Each cell runs its own clock and breaks in some of its
// cycles. A fleck never leaves its cell, so a pixel reads only one.
float capLayer(vec2 p, float cellSize, float cycleSeconds, float seed, float coverage, vec2 downwind) {
  vec2 onGrid = (p - uGustOff * 1.1) / cellSize;
  vec2 cell = floor(onGrid);
  float clock = uTime / cycleSeconds + hash12(cell + seed) * 7.0;
  float cycle = floor(clock);
  float age = fract(clock);
  if (hash12(cell * 1.37 + vec2(cycle * 0.61, seed)) > coverage) return 0.0;

  vec2 centre = 0.4 + 0.2 * vec2(hash12(cell + cycle + 3.1 + seed), hash12(cell - cycle + 7.7 + seed));
  vec2 offset = (fract(onGrid) - centre) * cellSize;
  float radius = cellSize * (0.1 + 0.1 * age) * (0.75 + 0.25 * coverage);
  float ragged = (vnoise(offset * 3.0 + cycle * 3.7) - 0.5) * 0.45;
  float outward = length(alongAcross(offset, downwind) * vec2(1.45, 0.8)) / radius + ragged;
  float life = smoothstep(0.0, 0.08, age) * fadeOut(0.25, 1.0, age);
  return fadeOut(0.55, 1.0, outward) * life * (0.55 + 0.45 * vnoise(offset * 6.0 + seed));
}

// 0 in the lee of a shore, 1 with open water some 28 m upwind.
float windFetch(vec2 p, float level, vec2 downwind) {
  float open = 0.0;
  for (int probe = 1; probe <= 4; probe++) {
    if (isOpenWater(p - downwind * (2.0 + 1.6 * float(probe * probe)), level)) open += 0.25;
  }
  return smoothstep(0.3, 1.0, open);
}

// How white the water is, 0 to 1. Flecks too small for the pixel `footprint` give way to their average.
float waterWindFoam(vec2 p, float level, float footprint, float paws) {
  vec2 downwind = windDir();
  if (uWaterFx.y < 0.005 || dot(downwind, downwind) < 0.5) return 0.0;
  float fetch = windFetch(p, level, downwind);
  if (fetch <= 0.0) return 0.0;

  float crest = vnoise((p - uGustOff * 1.25) * 0.11 + 5.1);
  float gusting = 1.0 + 0.8 * paws / max(uWaterFx.z, 0.05);
  float coverage = min(uWaterFx.y * fetch * (0.35 + 1.3 * crest) * gusting, 1.5);

  float large = coverage * 0.02;
  float largeShows = fadeOut(0.035, 0.1, footprint / 4.5);
  if (largeShows > 0.0) large = mix(large, capLayer(p, 4.5, 3.4, 0.0, coverage, downwind), largeShows);
  float small = coverage * 0.012;
  float smallShows = uFxDetail > 0.5 ? fadeOut(0.035, 0.1, footprint / 2.0) : 0.0;
  if (smallShows > 0.0) small = mix(small, capLayer(p, 2.0, 2.2, 31.0, coverage * 0.9, downwind) * 0.8, smallShows);

  float spent = coverage * 0.02 * smoothstep(0.55, 1.0, uWaterFx.y);
  return saturate(large + small + spent);
}
