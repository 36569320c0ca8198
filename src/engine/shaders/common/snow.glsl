// Lying snow: where it is, its colour and its drifts. Terrain, roofs and distant land share it.

#include <natural-noise>

// Below this amount no snow code runs at all.
const float LEAST_SNOW = 0.002;

// Thin and patchy at first, whole when `amount` reaches 1.
float snowCoverage(vec2 p, float amount) {
  float deposit = 0.62 * naturalNoise(p * 0.19 + 3.1) + 0.24 * naturalNoise(p * 0.83 - 7.7);
  deposit += 0.14 * naturalNoise(p * 3.1);
  return smoothstep(deposit - 0.07, deposit + 0.07, amount * 1.15);
}

// How much of the snow's grain shows where a pixel spans `footprint` metres.
float snowDetail(float footprint) {
  return fadeOut(0.025, 0.12, footprint);
}

vec3 snowAlbedo(vec2 p, float footprint) {
  float grain = (naturalNoise(p * 8.0) - 0.5) * 0.025 * snowDetail(footprint);
  return vec3(0.69, 0.71, 0.74) * (1.0 + (naturalNoise(p * 0.37) - 0.5) * 0.035 + grain);
}

vec2 driftGradient(vec2 p, vec2 frequency, float shift) {
  vec2 scaled = p * frequency + shift;
  return cornerGradient(naturalCorners(scaled), fract(scaled)) * frequency;
}

// The tilt that drifts give the normal: a few hundredths at most.
vec2 snowSlope(vec2 p) {
  return -(driftGradient(p, vec2(0.13, 0.19), 0.0) * 0.7 + driftGradient(p, vec2(0.351, 0.513), 5.3) * 0.3) * 0.08;
}
