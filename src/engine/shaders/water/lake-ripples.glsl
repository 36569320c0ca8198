// The rings that fish, birds and lures make, and the wakes of swimmers. Each result is (slope in x, slope in z,
// crest). Waves finer than the pixel `footprint` are widened and softened, not left to shimmer.

#include <math>

const int MAX_RIPPLES = 40;
const int MAX_WAKES = 16;

uniform vec4 uRipple[MAX_RIPPLES]; // x, z, age in seconds, size + 10 x floor(10 x amplitude)
uniform int uRippleN;
uniform vec4 uWake[MAX_WAKES];     // x, z, heading, strength + 2 x floor(8 x size)
uniform int uWakeN;

vec3 ringAt(vec2 p, vec4 ring, float footprint) {
  float age = ring.z;
  float amplitude = floor(ring.w / 10.0) * 0.1;
  float size = mod(ring.w, 10.0);
  float trueSpacing = 0.13 + 0.05 * size;
  float spacing = max(trueSpacing, footprint * 2.4);

  vec2 fromCentre = p - ring.xy;
  float radius = length(fromCentre);
  float inside = 0.06 + age * (0.2 + 0.05 * size) - radius;
  if (inside < -spacing) return vec3(0.0);

  float envelope = smoothstep(-0.5 * spacing, 0.0, inside) * exp(-max(inside, 0.0) / (spacing * (1.6 + 1.2 * age)));
  float life = exp(-age * 1.15 / size) * smoothstep(0.0, 0.12, age);
  float strength = amplitude * life * envelope * sqrt(trueSpacing / spacing);
  float phase = TWO_PI * inside / spacing;
  vec2 outward = radius > 0.001 ? fromCentre / radius : vec2(0.0);
  return strength * vec3(outward * 0.38 * sin(phase), max(cos(phase), 0.0) * 0.6);
}

// Two arms that open behind the swimmer, each a row of short oblique crests.
vec3 wakeAt(vec2 p, vec4 wake, float footprint) {
  float size = floor(wake.w / 2.0) * 0.125;
  float strength = mod(wake.w, 2.0);
  vec2 forward = vec2(sin(wake.z), cos(wake.z));
  vec2 sideways = vec2(forward.y, -forward.x);
  float behind = -dot(p - wake.xy, forward);
  float lateral = dot(p - wake.xy, sideways);
  float trail = max(behind, 0.0);
  float len = 1.1 * size + 0.6;
  if (behind < -0.2 * size || behind > len || abs(lateral) > 0.75 * trail + 0.15 + 0.1 * size) return vec3(0.0);

  float trueSpacing = 0.06 + 0.04 * size;
  float spacing = max(trueSpacing, footprint * 2.4);
  float offArm = (abs(lateral) - 0.34 * trail - 0.06 * size) / (0.05 + 0.16 * trail);
  float ends = smoothstep(-0.2 * size, 0.04, behind) * fadeOut(0.6 * len, len, trail);
  float fade = ends * exp(-trail / (0.45 * size + 0.2));
  float arm = exp(-offArm * offArm) * fade * strength * sqrt(trueSpacing / spacing);

  float phase = TWO_PI * (0.57 * trail + 0.82 * abs(lateral)) / spacing;
  vec2 acrossCrests = -0.57 * forward + 0.82 * sign(lateral) * sideways;
  return arm * vec3(-acrossCrests * 0.42 * sin(phase), max(cos(phase), 0.0) * 0.75);
}

vec3 lakeRipples(vec2 p, float footprint) {
  vec3 sum = vec3(0.0);
  for (int ring = 0; ring < min(uRippleN, MAX_RIPPLES); ring++) sum += ringAt(p, uRipple[ring], footprint);
  for (int wake = 0; wake < min(uWakeN, MAX_WAKES); wake++) sum += wakeAt(p, uWake[wake], footprint);
  return vec3(sum.xy, min(sum.z, 1.5));
}
