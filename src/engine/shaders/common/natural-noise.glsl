// Value noise over an integer hash, equal on every GPU. Ground, grass and prints all take their snow cover, wear and
// colour patches from it, so that they agree where they meet.

#include <math>

float naturalCellHash(ivec2 cell) {
  uint hash = (uint(cell.x) * 374761393u) ^ (uint(cell.y) * 668265263u);
  hash = (hash ^ (hash >> 13)) * 1274126177u;
  hash ^= hash >> 16;
  return float(hash >> 8) / 16777216.0;
}

vec4 naturalCorners(vec2 p) {
  ivec2 cell = ivec2(floor(p));
  return vec4(
    naturalCellHash(cell),
    naturalCellHash(cell + ivec2(1, 0)),
    naturalCellHash(cell + ivec2(0, 1)),
    naturalCellHash(cell + 1)
  );
}

float naturalNoise(vec2 p) {
  return blendCorners(naturalCorners(p), fract(p));
}

// Fades to its mean before it can alias. `dx` and `dy` are the screen derivatives of `p`.
float naturalFilteredNoise(vec2 p, vec2 dx, vec2 dy) {
  float footprint = max(length(dx), length(dy));
  if (footprint >= 0.85) return 0.5;
  return mix(naturalNoise(p), 0.5, smoothstep(0.25, 0.85, footprint));
}
