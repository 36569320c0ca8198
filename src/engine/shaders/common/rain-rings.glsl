// The rings that raindrops leave on anything wet.

#include <noise>

const float RAIN_CELLS_PER_METRE = 1.7;

// The slope in x and z. Every cell has one drop that falls again and again; its ring reaches into the cells around.
vec2 rainRings(vec2 p, float time) {
  vec2 home = floor(p * RAIN_CELLS_PER_METRE);
  vec2 slope = vec2(0.0);
  for (int neighbour = 0; neighbour < 9; neighbour++) {
    vec2 cell = home + vec2(neighbour % 3 - 1, neighbour / 3 - 1);
    vec2 fromDrop = p - (cell + vec2(hash12(cell + 3.1), hash12(cell + 7.7))) / RAIN_CELLS_PER_METRE;
    float radius = length(fromDrop);
    if (radius < 0.001) continue;
    float age = fract(time * 1.1 + hash12(cell));
    float offRing = radius - age * 0.5;
    slope += fromDrop / radius * exp(-squared(offRing * 16.0)) * squared(1.0 - age) * cos(offRing * 40.0);
  }
  return slope;
}
