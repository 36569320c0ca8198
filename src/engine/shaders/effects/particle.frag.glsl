// Paints a particle as a speck, a streak, a plume or a leaf. Each shape gives (alpha, brightness).

#define VARYING in
#include <particle-varyings>
#include <lighting>

uniform float uStreak; // 1 while the streaks are drawn

out vec4 outColor;

// Only the beads of a lightning bolt are redder than this.
const float LIGHTNING_RED = 3.0;

// Every puff keeps its own ragged outline, and its billows roll through it as it rises.
vec2 plumeShape(float seed, float age) {
  vec2 p = vCorner * 2.5 + vec2(seed, -0.07 * age);
  float billow = vnoise(p);
  float density = 0.7 * billow + 0.3 * vnoise(2.7 * p + vec2(7.1, 13.3));
  float outline = fadeOut(0.12, 1.0, length(vCorner) + 0.22 * (billow - 0.5));
  return vec2(outline * mix(0.26, 1.0, smoothstep(0.12, 0.83, density)), mix(0.78, 1.06, density));
}

// Pointed at both ends and pale in the middle, with a dark midrib that stops short of the tips.
vec2 leafShape(float spin) {
  vec2 p = turn(vCorner, spin);
  float outward = length(vec2(p.x, p.y * (2.0 + 1.6 * p.x * p.x)));
  float midrib = fadeOut(0.0, 0.06, abs(p.y)) * step(abs(p.x), 0.8);
  return vec2(fadeOut(0.85, 1.0, outward), (0.75 + 0.35 * fadeOut(0.15, 0.95, outward)) * (1.0 - 0.35 * midrib));
}

vec2 particleShape() {
  if (vShape.w == SHAPE_PLUME) return plumeShape(vShape.x, vShape.y);
  if (vShape.w == SHAPE_LEAF) return leafShape(vShape.x);
  return vec2(uStreak > 0.5 ? 1.0 - abs(vCorner.x) : fadeOut(0.2, 1.0, length(vCorner)), 1.0);
}

void main() {
  vec2 shape = particleShape();
  if (shape.x <= 0.003) discard;
  vec3 lit = vColor.rgb * shape.y + localLight(lightAt(vWorld), vWorld) * 0.7;
  vec3 colour = mix(lit, applyFog(lit, vWorld), vColor.r > LIGHTNING_RED ? 0.3 : 1.0);
  outColor = vec4(finalColor(colour), shape.x * vColor.a);
}
