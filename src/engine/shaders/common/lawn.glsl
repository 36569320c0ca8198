// What makes grass uneven: dryness, broad patches of colour, and wear. Ground and blades share it.

#include <natural-noise>

uniform vec3 uGrassTint;
uniform vec3 uGrassDry;

// The luma of the grass tile's average texel.
const float GRASS_LUMA = 0.108;

vec3 seasonalGrassTint(float moisture) {
  return mix(uGrassDry, uGrassTint, smoothstep(0.08, 0.5, moisture));
}

// Broad patches, warmer or cooler and lighter or darker, that average to 1.
vec3 naturalGrassPatches(vec2 p) {
  float broad = 0.65 * naturalNoise(p * 0.045 + vec2(3.7, 1.3)) + 0.35 * naturalNoise(p * 0.11 + 9.1);
  float warmth = 2.0 * naturalNoise(p * 0.028 - vec2(5.2, 7.7)) - 1.0;
  float fine = naturalNoise(p * 0.3 + 21.0);
  return (1.0 + vec3(0.11, 0.015, -0.17) * warmth) * (1.0 + 0.3 * (broad - 0.5) + 0.08 * (fine - 0.5));
}

// 0 to 1 in patches a few blocks across. Grass thins from about 0.6 and gives way to soil from about 0.72.
float lawnWear(vec2 p) {
  return 0.62 * naturalNoise(p * 0.16 + vec2(1.7, 8.3)) + 0.38 * naturalNoise(p * 0.41 + vec2(3.3, -2.1));
}

// Pale, thin grass with the light and dark of the texel that it replaces.
vec3 thinGrassColour(vec3 texel, vec3 seasonalTint) {
  return vec3(0.2, 0.185, 0.125) * (0.5 + 0.5 * seasonalTint) * luma(texel) / GRASS_LUMA;
}
