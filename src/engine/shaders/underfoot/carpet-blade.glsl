// One blade of the grass carpet: whether it stands, how tall, how it bends, and its colour. The shares that thin the
// carpet have twins in engine/underfoot/grass-drawing, which leaves out the blades that would be hidden here.

#include <noise>
#include <atmosphere>
#include <lawn>
#include <snow>
#include <wind>
#include <world-maps>

const int GRASS_PUSHERS = 8;

uniform vec4 uCarpet;              // radius, density, metres a pixel spans at 1 m, segments of a blade
uniform vec4 uPush[GRASS_PUSHERS]; // x, z, radius, strength
uniform float uWinter;
uniform float uSwayK;

struct Blade {
  vec3 root;
  float rank;  // it stands while the carpet's share is above this
  bool dry;
  bool roofed;
  float range; // from the camera, on the level
  float snow;  // the cover at its root
  float worn;
  vec4 random; // four numbers of its own, 0 to 1
};

const float RANK_SLACK = 0.0001;

Blade decodeBlade(vec4 instance) {
  Blade blade;
  blade.root = instance.xyz;
  blade.roofed = instance.w >= 3.5;
  float code = instance.w - (blade.roofed ? 4.0 : 0.0);
  blade.dry = code >= 1.5;
  blade.rank = code - (blade.dry ? 2.0 : 0.0);
  blade.range = distance(blade.root.xz, uCamPos.xz);
  return blade;
}

// What distance and winter leave of the carpet.
float standingShare(float range) {
  float radius = uCarpet.x;
  float thinned = mix(1.0, 0.32, smoothstep(0.2 * radius, 0.8 * radius, range));
  return uCarpet.y * thinned * fadeOut(0.82 * radius, radius, range) * mix(1.0, 0.55, uWinter);
}

// The part that needs noise, kept apart so that most hidden blades never get here.
void readGround(inout Blade blade) {
  vec2 xz = blade.root.xz;
  blade.snow = uSnow > LEAST_SNOW && !blade.roofed ? snowCoverage(xz, uSnow) : 0.0;
  blade.worn = blade.dry ? 0.0 : smoothstep(0.66, 0.76, lawnWear(xz)) * 0.5;
  float first = hash12(xz * 37.1 + blade.rank * 17.0);
  float second = fract(first * 43.7 + blade.rank * 3.1);
  blade.random = vec4(first, second, fract(first * 91.3 + 0.37), fract(second * 27.9 + 0.71));
}

// What shows above the snow of a blade that has `share` of its full height.
float bladeHeight(Blade blade, float share) {
  vec2 xz = blade.root.xz;
  float meadow = 0.7 * vnoise(xz * 0.085 + 11.0) + 0.3 * vnoise(xz * 0.31 - 4.0);
  float height = mix(0.11, 0.36, smoothstep(0.15, 0.85, meadow)) * (0.7 + 0.6 * blade.random.y) * share;
  height *= fadeOut(0.68 * uCarpet.x, uCarpet.x, blade.range) * (1.0 - 0.55 * blade.worn) * mix(1.0, 0.7, uWinter);
  return max(height - (uSnowDepth * 1.4 + 0.03) * blade.snow, 0.0);
}

// A flutter of its own, and a lean with the waves that the wind drives over the meadow.
vec2 bladeSway(vec2 xz, float phase) {
  float gusting = 1.0 + gust(xz) * uWindFx.z;
  float flutter = uTime * 1.7 + 0.35 * xz.x + 0.27 * xz.y;
  vec2 downwind = length(uWind) > 0.01 ? normalize(uWind) : vec2(1.0, 0.0);
  float wave = 0.5 + 0.5 * sin(dot(xz, downwind) * 0.45 - uDrift.w + 0.6 * phase);
  vec2 swing = vec2(sin(flutter + phase), cos(0.83 * flutter + phase));
  return swing * (0.07 + 0.03 * gusting) + uWind * 0.03 * (0.4 + 0.9 * wave) * gusting;
}

// Away from everybody who stands near; at most 1 long.
vec2 bladePush(vec2 xz, vec2 fallback) {
  vec2 push = vec2(0.0);
  for (int index = 0; index < GRASS_PUSHERS; index++) {
    vec4 pusher = uPush[index];
    if (pusher.w <= 0.0) continue;
    vec2 away = xz - pusher.xy;
    float gap = length(away);
    push += (gap > 0.001 ? away / gap : fallback) * pusher.w * fadeOut(0.3 * pusher.z, pusher.z, gap);
  }
  return push / max(length(push), 1.0);
}

// From the root to the tip. A blade that bends keeps its length.
vec3 bladeTip(Blade blade, vec2 across, float height) {
  vec2 lean = quarterTurn(across) * (blade.random.y - 0.5) * 0.8 + across * (blade.random.w - 0.5) * 0.35;
  vec2 sway = bladeSway(blade.root.xz, blade.random.z * TWO_PI) * uSwayK;
  vec2 push = bladePush(blade.root.xz, across);
  float pushed = length(push);
  vec2 bend = lean * (1.0 - 0.6 * pushed) + sway * (1.0 - 0.7 * pushed) + push * 1.15;
  bend *= 0.96 / max(length(bend), 0.96);
  return vec3(bend.x, sqrt(1.0 - dot(bend, bend)), bend.y) * height;
}

// `rise` runs from 0 at the root to 1 at the tip.
vec3 bladeAlbedo(Blade blade, float rise) {
  vec4 random = blade.random;
  float moisture = soilMoisture(blade.root.xz);
  vec3 tint = seasonalGrassTint(moisture);
  vec3 albedo = vec3(0.090, 0.186, 0.046) * tint * naturalGrassPatches(blade.root.xz) * (0.8 + 0.4 * squared(random.z));
  albedo *= vec3(1.0, 1.0 + 0.08 * (random.x - 0.5), 1.0 + 0.3 * (random.y - 0.5));
  albedo *= mix(vec3(1.0), vec3(1.22, 1.06, 0.62), 0.5 * squared(random.w));
  float dryTip = 0.06 + 0.4 * fadeOut(0.1, 0.5, moisture);
  albedo *= mix(vec3(1.0), vec3(1.4, 1.12, 0.55), rise * rise * dryTip);
  if (blade.dry) albedo = vec3(0.4, 0.33, 0.13) * (0.85 + 0.3 * random.z);
  albedo *= mix(0.78, 1.08, rise);

  vec3 straw = vec3(0.3, 0.24, 0.12) * luma(albedo) / 0.1;
  albedo = mix(albedo, straw, max(0.55 * uWinter, 0.65 * blade.snow));
  vec3 thin = vec3(0.2, 0.185, 0.125) * (0.5 + 0.5 * tint) * mix(0.8, 1.1, rise);
  return mix(albedo, thin, 0.9 * blade.worn);
}
