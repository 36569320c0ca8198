// The broken line of foam that laps up and down a shore.

#include <water-wind>

// On smooth ground the shore is where the water runs out: the depth over the bank's slope says how far off that is.
float distanceToBank(vec3 world) {
  float height = surfaceHeight(world.xz);
  vec2 rise = vec2(surfaceHeight(world.xz + vec2(0.1, 0.0)), surfaceHeight(world.xz + vec2(0.0, 0.1))) - height;
  return max(0.0, world.y - height) / max(0.15, 10.0 * length(rise));
}

// Among blocks it is the nearest column that reaches the water's level.
float distanceToBlocks(vec2 p, float level) {
  float nearest = 9.0;
  for (int neighbour = 0; neighbour < 9; neighbour++) {
    vec2 centre = floor(p) + vec2(neighbour % 3 - 1, neighbour / 3 - 1) + 0.5;
    if (!isOpenWater(centre, level)) nearest = min(nearest, length(max(abs(p - centre) - 0.5, 0.0)));
  }
  return nearest;
}

// How many cells of water, up to two, lie next to this one in a direction.
float openCells(vec2 p, vec2 direction, float level) {
  if (!isOpenWater(p + direction, level)) return 0.0;
  return isOpenWater(p + 2.0 * direction, level) ? 2.0 : 1.0;
}

// A ditch gets no surf.
float surfRoom(vec2 p, float level) {
  float alongX = 1.0 + openCells(p, vec2(1, 0), level) + openCells(p, vec2(-1, 0), level);
  float alongZ = 1.0 + openCells(p, vec2(0, 1), level) + openCells(p, vec2(0, -1), level);
  return smoothstep(1.5, 2.8, min(alongX, alongZ));
}

float shoreFoam(vec3 world, bool onSmoothGround, float level, float footprint) {
  vec2 p = world.xz;
  float toShore = onSmoothGround ? distanceToBank(world) : distanceToBlocks(p, level);

  // One pixel that is not a number would be smeared over the picture by the glow pass.
  float inputs = toShore + footprint + uTime + uWaterFx.y + p.x + p.y;
  if (isnan(inputs) || isinf(inputs)) return 0.0;

  float wind = saturate(uWaterFx.y);
  float lap = 0.5 + 0.5 * sin(uDrift.z + dot(p, vec2(0.23, 0.11)));
  float front = 0.015 + lap * mix(0.065, 0.20, wind);
  float halfWidth = mix(0.014, 0.075, wind);
  float softness = clamp(footprint * 0.5, 0.006, 0.035);
  float line = fadeOut(max(0.0, halfWidth - softness), halfWidth + softness, abs(toShore - front));
  if (line <= 0.0) return 0.0;

  float patches = 0.7 * vnoise(0.75 * p + vec2(0.08, -0.06) * uTime);
  patches += 0.3 * vnoise(2.6 * p + vec2(-0.18, 0.14) * uTime);
  float broken = smoothstep(mix(0.58, 0.38, wind), mix(0.78, 0.64, wind), patches);
  float pulse = mix(smoothstep(0.32, 0.68, lap), 1.0, 0.8 * wind);
  return line * broken * pulse * mix(0.16, 0.78, wind) * surfRoom(p, level);
}
