// Paints a flower's parts. Petals and the centre are discs that fill their quads.
// `footprint` is how much of `uv` a pixel spans: the caller takes it before it branches.

#include <math>
#include <chunk-codes>
#include <tile-constants>

float roundedFlowerAlpha(vec2 uv, uint region, vec2 footprint) {
  if (region == INFO_STEM) return 1.0;
  float radius = length(uv * 2.0 - 1.0);
  float softness = max(2.0 * max(footprint.x, footprint.y), 0.015);
  return fadeOut(1.0 - softness, 1.0 + softness, radius);
}

// Veins and grain fade before a pixel spans a whole wave of them.
float waveVisibility(vec2 phaseGradient, vec2 footprint) {
  return fadeOut(0.35, 1.2, dot(abs(phaseGradient), footprint));
}

vec3 petalBase(uint tile) {
  if (tile == TILE_FLOWER_YELLOW) return vec3(0.82, 0.65, 0.23);
  if (tile == TILE_FLOWER_BLUE) return vec3(0.30, 0.43, 0.65);
  if (tile == TILE_FLOWER_WHITE) return vec3(0.84, 0.81, 0.73);
  if (tile == TILE_FLOWER_PURPLE) return vec3(0.48, 0.33, 0.59);
  if (tile == TILE_FLOWER_WILTED) return vec3(0.40, 0.31, 0.21);
  return vec3(0.68, 0.22, 0.27);
}

vec3 roundedFlowerColor(uint tile, uint region, vec2 uv, vec2 footprint) {
  bool wilted = tile == TILE_FLOWER_WILTED;
  if (region == INFO_STEM) return wilted ? vec3(0.32, 0.29, 0.13) : vec3(0.19, 0.34, 0.10);

  vec2 p = uv * 2.0 - 1.0;
  float outward = saturate(dot(p, p));
  if (region == INFO_FLOWER_CENTRE) {
    float phase = 17.0 * p.x + 0.7 * sin(11.0 * p.y);
    float grain = sin(phase) * cos(15.0 * p.y) * 0.035 * waveVisibility(vec2(34.0, 15.4 * cos(11.0 * p.y)), footprint);
    return (wilted ? vec3(0.25, 0.19, 0.10) : vec3(0.66, 0.45, 0.13)) * (0.84 + 0.16 * (1.0 - outward) + grain);
  }

  float dome = sqrt(1.0 - 0.82 * outward);
  float throat = smoothstep(0.55, 0.98, uv.y);
  float phase = p.x * (12.0 + 8.0 * uv.y) + 0.9 * p.y;
  vec2 phaseGradient = vec2(24.0 + 16.0 * uv.y, 8.0 * p.x + 1.8);
  float vein = sin(phase) * 0.022 * (1.0 - 0.65 * outward) * waveVisibility(phaseGradient, footprint);
  float depth = 0.84 + 0.14 * dome + 0.025 * p.x - 0.035 * p.y - 0.08 * throat + vein;
  return petalBase(tile) * mix(vec3(1.0), vec3(1.02, 0.96, 0.90), 0.35 * throat) * depth;
}
