// Stars, shooting stars and the moon over the sky's colour. engine/sky works out the uniforms.

#include <noise>
#include <stars>

uniform mat3 uSkyRot;   // from view directions to the star field's frame
uniform vec4 uMeteorA;  // start direction, progress
uniform vec4 uMeteorB;  // end direction, brightness (0: none)

// In radians: about 1.6 degrees.
const float MOON_RADIUS = 0.028;
const float MOON_BRIGHTNESS = 0.4;

// A streak that is brightest at its head.
vec3 meteor(vec3 direction, float pixel) {
  if (uMeteorB.w <= 0.0) return vec3(0.0);
  float progress = uMeteorA.w;
  vec3 head = normalize(mix(uMeteorA.xyz, uMeteorB.xyz, progress));
  if (dot(direction, head) < 0.9) return vec3(0.0);

  vec3 tail = normalize(mix(uMeteorA.xyz, uMeteorB.xyz, max(progress - 0.45, 0.0)));
  vec3 streak = head - tail;
  float along = saturate(dot(direction - tail, streak) / max(dot(streak, streak), 1e-8));
  float widthsOff = distance(direction, tail + streak * along) / (pixel * (0.7 + 0.5 * along));
  float life = smoothstep(0.0, 0.1, progress) * fadeOut(0.65, 1.0, progress);
  return vec3(0.85, 0.93, 1.0) * exp(-widthsOff * widthsOff) * along * along * life * uMeteorB.w * 3.0;
}

vec3 unitOr(vec3 v, vec3 fallback) {
  return dot(v, v) > 1e-8 ? normalize(v) : fallback;
}

// The moon's colour, and in alpha how much of the pixel its disc covers, lit or not.
vec4 moonDisc(vec3 direction, float pixel) {
  if (dot(direction, uMoonDir) < 0.9982) return vec4(0.0);
  vec3 side = unitOr(cross(UP, uMoonDir), vec3(1.0, 0.0, 0.0));
  vec3 upward = cross(uMoonDir, side);
  vec2 onDisc = vec2(dot(direction, side), dot(direction, upward)) / MOON_RADIUS;
  float softness = pixel / MOON_RADIUS;
  float cover = fadeOut(1.0 - softness, 1.0 + softness, length(onDisc));
  float bulge = sqrt(max(1.0 - dot(onDisc, onDisc), 0.0));
  vec3 normal = onDisc.x * side + onDisc.y * upward - bulge * uMoonDir;

  // The sun stands behind a new moon and behind the viewer of a full one, and swings round on its own side of the sky.
  vec3 sunward = unitOr(uSunDir - uMoonDir * dot(uSunDir, uMoonDir), side);
  vec2 phase = unitAt(uMoonFx.x * TWO_PI);
  float lit = smoothstep(-0.03, 0.07, dot(normal, uMoonDir * phase.x + sunward * abs(phase.y)));
  float earthshine = 0.03 * (1.0 - uMoonFx.y) * (1.0 - lit);

  float seas = smoothstep(0.42, 0.68, vnoise(onDisc * 1.7 + 4.3) * 0.65 + vnoise(onDisc * 4.1 + 1.1) * 0.35);
  float albedo = (1.0 - 0.5 * seas) * (0.86 + 0.14 * vnoise(onDisc * 11.0 + 2.0)) * (0.8 + 0.2 * bulge);
  vec3 lowTint = mix(vec3(1.0, 0.72, 0.48), vec3(1.0), smoothstep(0.0, 0.25, uMoonDir.y));
  return vec4(vec3(1.0, 0.97, 0.9) * lowTint * albedo * (lit + earthshine), cover);
}

vec3 starlight(vec3 direction, float pixel) {
  vec3 s = uSkyRot * direction;
  float glow = uSkyFx.x > 0.003 && uSkyDetail > 0.05 ? milkyWay(s) : 0.0;
  vec3 galaxy = milkyWayCol(s) * glow * uSkyFx.x * smoothstep(0.0, 0.35, direction.y);

  // The faint stars thin out around the moon.
  float limit = uSkyFx.y + 0.4 * pow(max(dot(direction, uMoonDir), 0.0), 6.0) * uMoonFx.w;
  float clear = max(1.0 - uOvercast, 0.0) * (1.0 - uHaze * 0.8) * smoothstep(0.0, 0.2, direction.y);
  return galaxy + (stars(s, pixel, limit, glow) * uNight + meteor(direction, pixel)) * clear;
}

vec3 nightSky(vec3 colour, vec3 direction) {
  float pixel = max(length(fwidth(direction)), 0.0002);
  if (direction.y <= -0.02) return colour;
  vec4 moon = uMoonDir.y > -0.06 ? moonDisc(direction, pixel) : vec4(0.0);

  // At night the whole disc hides the stars behind it, its dark part too.
  if (uNight > 0.01) colour += starlight(direction, pixel) * (1.0 - moon.a * smoothstep(0.0, 0.3, uNight));
  float clear = max(1.0 - uOvercast * 0.85, 0.0) * (1.0 - uHaze * 0.55) * smoothstep(-0.01, 0.02, direction.y);
  return colour + moon.rgb * moon.a * mix(0.32, MOON_BRIGHTNESS, uNight) * clear;
}

// A faint cool light over all cloud under a bright moon.
vec3 moonOnCloud(vec3 direction, float day) {
  float nearMoon = 0.5 + 0.5 * pow(max(dot(direction, uMoonDir), 0.0), 4.0);
  return vec3(0.55, 0.6, 0.75) * 0.07 * uMoonFx.z * (1.0 - day) * nearMoon;
}

// A pale edge on thin cloud in front of the moon. It is a share of the disc's own light, so it never outshines it.
vec3 moonLining(vec3 direction, float density) {
  float nearMoon = pow(max(dot(direction, uMoonDir), 0.0), 30.0);
  float moon = MOON_BRIGHTNESS * uMoonFx.y * smoothstep(-0.02, 0.05, uMoonDir.y) * uNight;
  return vec3(0.8, 0.85, 1.0) * nearMoon * density * (1.0 - density) * 1.4 * moon;
}
