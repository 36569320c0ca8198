// The one layer of cloud: the sky draws it, and the ground takes its shadow.

#include <noise>
#include <atmosphere>
#include <world-constants>

uniform sampler2D uCloudMap; // the town's cloud grid over the whole world
uniform float uCloudShadows;

const float CLOUD_HEIGHT = 220.0;

// The local grid gives way to the weather's cover: half and half at the edge of the map, and wholly some 300 m beyond.
// Any step here would cut the clouds off along a straight line.
float cloudCoverAt(vec2 xz) {
  vec2 uv = xz / WORLD_SIZE;
  vec2 margins = min(uv, 1.0 - uv);
  float margin = min(margins.x, margins.y);
  float local = textureLod(uCloudMap, clamp(uv, 0.0, 1.0), 0.0).r;
  return mix(uCloudCover, local, smoothstep(0.0, 0.6, margin + 0.3));
}

float cloudDensity(vec2 xz) {
  vec2 p = xz * 0.0028 - uDrift.xy * 0.0045;
  float billows = fbm2(p) * 0.75 + fbm2(p * 3.1 + 5.0) * 0.25;
  float cover = cloudCoverAt(xz);
  return smoothstep(0.98 - cover * 0.95, 1.05 - cover * 0.55, billows);
}

// 1 in the open, 0.35 under thick cloud.
float cloudShadow(vec3 world) {
  if (uCloudShadows < 0.5) return 1.0;
  float toLayer = (CLOUD_HEIGHT - world.y) / max(uLightDir.y, 0.15);
  return 1.0 - cloudDensity(world.xz + uLightDir.xz * toLayer) * 0.65;
}
