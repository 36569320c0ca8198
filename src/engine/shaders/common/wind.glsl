// Visible wind. Grass, crops, trees and water all read one gust field, so a gust moves them in the same place at the
// same time as it travels. engine/wind works out the uniforms.

#include <noise>
#include <atmosphere>
#include <world-constants>

uniform float uSwayT;
uniform vec2 uGustOff;
uniform vec4 uWindFx; // flutter, lean, gust strength, stiffness under snow

// Zero in a calm.
vec2 windDir() {
  float speed = length(uWind);
  return speed > 0.05 ? uWind / speed : vec2(0.0);
}

// 0 outside gusts, 1 at their strongest. The fine octave lags behind, so the pattern deforms as it travels.
float gust(vec2 xz) {
  if (uWindFx.z < 0.01) return 0.0;
  float field = vnoise((xz - uGustOff) * 0.05) * 0.62 + vnoise((xz - uGustOff * 0.78) * 0.12 + 17.3) * 0.38;
  return smoothstep(0.5, 0.8, field);
}

float snowStiffening() {
  return 1.0 - 0.5 * uWindFx.w;
}

// How freely a corner of a plant's quad moves: not at its foot, unless the plant stands on another.
float plantFreedom(uint corner, uint flags) {
  bool top = corner >= 2u;
  if ((flags & STACKED_PLANT_FLAG) != 0u) return top ? 1.67 : 1.0;
  return top ? 1.0 : 0.0;
}

// Moves one vertex of a swaying block. `cardJitter` is 0 to 1 on leaf cards and boughs and -1 elsewhere. The offset
// hangs on nothing but that and the position, so corners that faces share move together and no gaps open.
vec3 windSway(vec3 p, uint face, uint corner, uint flags, float cardJitter, out float gustHere) {
  gustHere = 0.0;
  if ((flags & SWAY_FLAG) == 0u) return p;
  bool card = cardJitter >= 0.0;
  bool plant = face == FACE_PLANT && !card;
  float freedom = plant ? plantFreedom(corner, flags) : 0.39 + (card ? 0.33 * float(corner & 1u) : 0.0);
  if (freedom <= 0.0) return p;

  gustHere = gust(p.xz) * uWindFx.z;
  float phase = uSwayT + p.x * 0.35 + p.z * 0.27;
  vec2 swing = vec2(sin(phase), cos(0.83 * phase));
  if (card) swing += 0.35 * vec2(sin(uSwayT * 1.9 + cardJitter * TWO_PI), cos(uSwayT * 2.3 + cardJitter * 4.1));

  // Crowns lean half as far as tufts of grass.
  vec2 flutter = swing * uWindFx.x * (1.0 + 0.8 * gustHere);
  vec2 lean = windDir() * uWindFx.y * (1.0 + gustHere) * (plant ? 1.0 : 0.5);
  vec2 offset = (flutter + lean) * freedom * snowStiffening();
  p.xz += offset;
  if (plant) p.y -= dot(offset, offset) * 0.6;
  return p;
}

// How far a plant model bends along the wind one block above its foot.
float plantBend(float phase, float gustHere) {
  float swing = sin(phase) * 0.65 + sin(phase * 2.3 + 1.7) * 0.25;
  return 7.0 * (uWindFx.y * (1.0 + gustHere) + swing * uWindFx.x * (1.0 + 0.8 * gustHere)) * snowStiffening();
}
