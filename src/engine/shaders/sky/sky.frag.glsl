// Everything that no geometry covers: the sky's colour, the sun, the night sky, and the clouds in front of them.

#include <lighting>
#include <night-sky>

in vec3 vDir;
out vec4 outColor;

vec3 sunDisc(vec3 direction) {
  float disc = smoothstep(0.99925, 0.99968, dot(direction, uSunDir));
  return uSunColor * disc * 18.0 * max(1.0 - uOvercast * 0.9, 0.0) * (1.0 - uHaze * 0.5);
}

// A cloud is darker the more cloud lies between it and the sun.
vec3 cloudColour(vec2 onLayer, vec3 direction, float day) {
  float shaded = cloudDensity(onLayer + uSunDir.xz * 28.0);
  vec3 lit = mix(vec3(0.03, 0.035, 0.05), vec3(1.0, 0.98, 0.95), day) * (uSunColor * 0.55 + uAmbSky * 1.4);
  vec3 colour = lit * mix(1.0, 0.45, shaded) * mix(1.0, 0.55, uOvercast);
  return mix(colour, uHazeColor * day * 0.8, uHaze * 0.5) + moonOnCloud(direction, day);
}

vec3 addClouds(vec3 colour, vec3 direction) {
  if (direction.y <= 0.0 || uCamPos.y >= CLOUD_HEIGHT) return colour;
  float range = (CLOUD_HEIGHT - uCamPos.y) / direction.y;
  vec2 onLayer = uCamPos.xz + direction.xz * range;
  float density = cloudDensity(onLayer);
  if (density <= 0.001) return colour;

  float day = smoothstep(-0.1, 0.25, uSunDir.y);
  float nearness = exp(-range * 0.00022);
  vec3 sunLining = uSunColor * pow(max(dot(direction, uSunDir), 0.0), 12.0) * density * (1.0 - density) * 1.5 * day;
  colour = mix(colour, cloudColour(onLayer, direction, day), density * nearness * 0.95);
  return colour + (sunLining + moonLining(direction, density)) * nearness;
}

void main() {
  vec3 direction = normalize(vDir);
  vec3 colour = nightSky(skyColor(direction) + sunDisc(direction), direction);
  outColor = vec4(finalColor(addClouds(colour, direction)), 1.0);
}
