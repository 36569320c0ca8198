// Cheap value noise over a float hash, for looks that nothing else has to match.

#include <math>

float hash12(vec2 p) {
  vec3 mixed = fract(p.xyx * 0.1031);
  mixed += dot(mixed, mixed.yzx + 33.33);
  return fract((mixed.x + mixed.y) * mixed.z);
}

float vnoise(vec2 p) {
  vec2 cell = floor(p);
  vec4 corners = vec4(hash12(cell), hash12(cell + vec2(1, 0)), hash12(cell + vec2(0, 1)), hash12(cell + 1.0));
  return blendCorners(corners, p - cell);
}

// Five octaves; the sum is not normalised.
float fbm2(vec2 p) {
  float sum = 0.0;
  float amplitude = 0.5;
  for (int octave = 0; octave < 5; octave++) {
    sum += amplitude * vnoise(p);
    p = p * 2.03 + vec2(17.1, 9.2);
    amplitude *= 0.5;
  }
  return sum;
}

// A value from 0 to 1 for a cell in space.
float sineHash(vec3 cell) {
  return fract(sin(dot(cell, vec3(12.9898, 78.233, 37.719))) * 43758.5453);
}
