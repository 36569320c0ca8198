// Light from near by: lamps and fires out of the light volume around the camera, how much sky reaches into rooms,
// and headlights. Without a volume every point counts as standing under the open sky.

#include <noise>
#include <atmosphere>

const int MAX_SPOTS = 6;

uniform sampler3D uLight; // lamp, sky and fire light, each weighted by the share of air in alpha
uniform vec3 uLightO;     // the volume's lowest corner
uniform vec3 uLightS;     // its size
uniform vec4 uLightK;     // lamp gain, fire gain, how strongly rooms cut the sky's light, 1 when a volume is bound
uniform vec4 uSpotP[MAX_SPOTS]; // position, reach
uniform vec4 uSpotD[MAX_SPOTS]; // direction, strength
uniform int uSpotN;

const vec4 OPEN_SKY = vec4(0.0, 1.0, 0.0, 0.0);

// (lamp, sky, fire, how far the volume's reading counts): it fades out toward the volume's faces.
vec4 lightAt(vec3 world) {
  if (uLightK.w < 0.5) return OPEN_SKY;
  vec3 inVolume = (world - uLightO) / uLightS;
  vec3 margin = min(inVolume, 1.0 - inVolume);
  float inside = smoothstep(0.0, 0.07, min(margin.x, margin.z)) * smoothstep(0.0, 0.05, margin.y);
  if (inside <= 0.0) return OPEN_SKY;

  // Dividing by the share of air keeps solid blocks out of the average.
  vec4 texel = textureLod(uLight, inVolume, 0.0);
  vec3 light = texel.a > 0.01 ? texel.rgb / texel.a : vec3(0.0, 0.5, 0.0);
  return vec4(mix(OPEN_SKY.xyz, light, inside), inside);
}

// The share of the sky's light at a spot: 1 in the open, 0.22 deep in a room.
float roomSky(float sky) {
  return mix(1.0, 0.22 + 0.78 * smoothstep(0.02, 0.75, sky), uLightK.z);
}

// The share of the sun that is let in where no shadow map keeps it out. It falls off faster than the sky's light: the
// eye opens threefold indoors, and would see a sunlit room as white.
float roomSun(float skyVisibility) {
  return skyVisibility * skyVisibility * skyVisibility;
}

// Indoor light with little sky in it leans yellow.
vec3 roomTint(float skyVisibility) {
  return mix(vec3(1.1, 1.0, 0.84), vec3(1.0), skyVisibility);
}

// The colour of lamps and fires for a result of `lightAt`.
vec3 localLight(vec4 light, vec3 world) {
  if (light.x + light.z < 0.004) return vec3(0.0);
  // Dim light keeps its gain; the bright end is rolled off, or the wall beside a lamp would burn to white.
  float strength = pow(light.x, 5.0) * uLightK.x;
  vec3 lamps = strength / (1.0 + 1.7 * strength) * vec3(1.0, 0.62, 0.32);
  if (light.z == 0.0 || uLightK.y == 0.0) return lamps;

  // One phase for about every 3 m, so that separate fires flicker out of step.
  float phase = sineHash(floor(world * 0.34)) * TWO_PI;
  float flicker = 0.8 + 0.12 * sin(uTime * 8.3 + phase) + 0.08 * sin(uTime * 13.7 + phase * 2.3);
  return lamps + vec3(1.0, 0.5, 0.2) * pow(light.z, 2.6) * uLightK.y * flicker;
}

// Headlights. A zero `normal` is lit from all sides; where there is little `sky` (indoors) they fade out.
vec3 spotLight(vec3 world, vec3 normal, float sky) {
  float sum = 0.0;
  for (int spot = 0; spot < min(uSpotN, MAX_SPOTS); spot++) {
    vec3 toLamp = uSpotP[spot].xyz - world;
    float range = length(toLamp);
    float reach = uSpotP[spot].w;
    if (range > reach || range < 0.05) continue;
    toLamp /= range;
    float cone = smoothstep(0.78, 0.95, dot(-toLamp, uSpotD[spot].xyz));
    float falloff = squared(1.0 - range / reach) / (1.0 + range * 0.04);
    float facing = normal == vec3(0.0) ? 0.7 : max(dot(normal, toLamp), 0.0);
    sum += uSpotD[spot].w * cone * falloff * facing;
  }
  return vec3(1.0, 0.93, 0.8) * sum * smoothstep(0.25, 0.6, sky);
}
