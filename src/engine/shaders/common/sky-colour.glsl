// The colour of the sky in any direction, and the fog, which takes the colour of the sky behind it.

#include <math>
#include <atmosphere>

// Scales the night sky: 0.62 without a moon, 1.77 under a bright high one.
float nightLift() {
  return 0.62 + 1.15 * uMoonFx.z;
}

// The moon's halo, and the town's lights low over the horizon. `heading` is the level part of `direction`.
vec3 nightGlow(vec3 direction, float height, vec2 heading) {
  float towardMoon = max(dot(direction, uMoonDir), 0.0);
  float halo = (pow(towardMoon, 24.0) * 0.7 + pow(towardMoon, 260.0)) * uMoonFx.z * (1.0 + uHaze * 1.5);
  float towardTown = 0.3 + 0.7 * squared(max(dot(heading, uSkyGlow.xy), 0.0));
  float town = 0.035 * uSkyGlow.z * pow(saturate(1.0 - height), 6.0) * towardTown * (0.6 + 0.8 * uOvercast);
  return (vec3(0.06, 0.075, 0.11) * halo + vec3(0.5, 0.32, 0.17) * town) * uNight;
}

vec3 sunGlow(vec3 direction) {
  float towardSun = max(dot(direction, uSunDir), 0.0);
  float glow = pow(towardSun, 5.0) * 0.22 + pow(towardSun, 42.0) * 0.55 + pow(towardSun, 400.0) * 1.2;
  return uSunColor * glow * (1.0 - uOvercast * 0.65) * (0.7 + uHaze * 0.9);
}

// The branches hang on uniforms alone and skip only terms whose weight is 0.
vec3 skyColor(vec3 direction) {
  float day = smoothstep(-0.14, 0.22, uSunDir.y);
  float sunset = smoothstep(-0.18, 0.02, uSunDir.y) * fadeOut(0.02, 0.42, uSunDir.y);
  float height = max(direction.y, 0.0);
  vec2 heading = sunset > 0.0 || uNight != 0.0 ? normalize(direction.xz + 0.00001) : vec2(0.0);

  vec3 zenith = mix(vec3(0.004, 0.007, 0.02) * nightLift(), vec3(0.14, 0.30, 0.66), day);
  vec3 horizon = mix(vec3(0.02, 0.026, 0.05) * nightLift(), vec3(0.64, 0.72, 0.80), day);
  if (sunset > 0.0) {
    float towardSun = pow(max(dot(heading, normalize(uSunDir.xz + 0.00001)), 0.0), 2.5);
    horizon = mix(horizon, vec3(1.05, 0.50, 0.24), sunset * (0.28 + 0.72 * towardSun));
    zenith = mix(zenith, vec3(0.22, 0.22, 0.38), sunset * 0.45);
  }

  vec3 colour = mix(horizon, zenith, pow(height, 0.42));
  colour = mix(colour, uHazeColor * (0.08 + 0.92 * day), saturate(uHaze * (1.05 - height * 0.55)));
  vec3 grey = dot(colour, vec3(0.3, 0.55, 0.15)) * vec3(0.96, 0.98, 1.02) * 1.04;
  colour = mix(colour, grey, uOvercast * 0.8);

  if (day > 0.0) colour += sunGlow(direction) * day;
  if (uNight != 0.0) colour += nightGlow(direction, height, heading);
  colour = mix(colour, horizon * 0.55, fadeOut(-0.25, 0.0, direction.y));
  return colour + vec3(0.3, 0.33, 0.46) * uFlash * (0.55 + 0.45 * height);
}

// The sky just above the horizon in the direction of view.
vec3 fogColor(vec3 direction) {
  return skyColor(normalize(vec3(direction.x, max(direction.y, -0.05) * 0.6 + 0.02, direction.z)));
}

// Fog is thickest below this height, on the valley's floor.
const float FOG_FLOOR = 44.0;

// The colour of the fog before a point, and how much of the point it hides.
vec4 fogAt(vec3 world) {
  vec3 sight = world - uCamPos;
  float range = length(sight);
  float lowness = exp(-max((uCamPos.y + world.y) * 0.5 - FOG_FLOOR, 0.0) * 0.012);
  float fog = 1.0 - exp(-range * uFogDensity * (0.35 + 0.65 * lowness));
  return vec4(fogColor(sight / max(range, 0.001)), saturate(fog));
}

vec3 applyFog(vec3 colour, vec3 world) {
  vec4 fog = fogAt(world);
  return mix(colour, fog.rgb, fog.a);
}
