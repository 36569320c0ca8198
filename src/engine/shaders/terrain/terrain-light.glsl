// Lights a terrain fragment: sun or moon, sky, lamps and headlights, then the things that gleam and glow.

#include <terrain-fragment>
#include <lighting>
#include <shadow-map>
#include <snow>
#include <world-maps>

uniform sampler2D uTileInfo; // red: for each atlas layer the layer that shows it lit, 255 for none
uniform float uGlow;         // how far into the night windows glow

struct TerrainLight {
  float facing;        // toward sun or moon
  vec3 sun;            // its light after shadows
  vec4 volume;         // the light volume's reading
  float skyVisibility;
  vec3 lamps;
  vec3 diffuse;        // all that the albedo is multiplied with
};

bool isWetFarmland() {
  return isTopOf(uFarmTiles.y);
}

bool isSnowField(TerrainFragment fragment) {
  return vFace == FACE_TOP && fragment.snow > 0.5;
}

// Cards and plants are thin and scatter light, so even their far side gets some.
TerrainLight gatherLight(TerrainFragment fragment) {
  TerrainLight light;
  vec3 normal = fragment.shadingNormal;
  light.facing = max(dot(normal, uLightDir), 0.0);
  float skyShare = fragment.normal.y * 0.5 + 0.5;
  vec3 probe = vWorld + fragment.normal * 0.5;
  if (fragment.card) {
    light.facing = 0.22 + 0.78 * light.facing;
    skyShare = 0.56 + 0.32 * normal.y;
    probe = vWorld;
  } else if (isPlant()) {
    light.facing = 0.55 + 0.45 * light.facing;
    skyShare = 0.85;
    probe = vWorld + UP * 0.3;
    normal = vec3(0.0);
  }

  light.volume = lightAt(probe);
  light.skyVisibility = roomSky(light.volume.y);
  light.lamps = localLight(light.volume, vWorld);

  // Shadows are dear, so they are looked up only where something uses them. Without a map, rooms keep the sun out.
  light.sun = uLightColor * (shadowsOn() ? 1.0 : roomSun(light.skyVisibility));
  if (light.facing > 0.0 || vGust > 0.0 || isSnowField(fragment) || isWetFarmland()) {
    float open = shadowAt(vShadow, max(light.facing, 0.2));
    // Inside a crown the leaves above let some of the sun through.
    if (isTreeFoliage()) open = mix(0.15, 1.0, open);
    light.sun *= open * cloudShadow(vWorld);
  }

  float openness = pow(max(0.52 + 0.16 * vAO, 0.0), 1.25);
  vec3 ambient = ambientLight(skyShare) * openness * light.skyVisibility * roomTint(light.skyVisibility);
  light.diffuse = light.sun * light.facing + ambient + light.lamps * (0.6 + 0.4 * openness);
  if (uSpotN > 0) light.diffuse += spotLight(vWorld, normal, light.volume.y);
  return light;
}

// The extra share of the sun that foliage gives back: shining through it, and caught as a gust turns it over.
float foliageSheen(TerrainFragment fragment, TerrainLight light, vec3 sight) {
  if (!OPEN_LAND) return 0.0;
  float sheen = vGust * (isPlant() && !fragment.card ? 0.3 : 0.14) * (0.4 + 0.6 * light.facing);
  if (!fragment.card || fragment.twig) return sheen;
  float turnedAway = 1.0 - max(dot(fragment.shadingNormal, uLightDir), 0.0);
  float through = pow(max(dot(sight, uLightDir), 0.0), 3.0) * (0.35 + 0.65 * turnedAway);
  return sheen + through * (vSea.w == PINE_BOUGH ? 0.08 : 0.2) * (1.0 - fragment.snow);
}

float snowGlint(TerrainFragment fragment) {
  float sparkle = smoothstep(0.96, 0.995, naturalNoise(vWorld.xz * 16.0));
  return 0.035 * sparkle * snowDetail(groundFootprint(fragment)) * (fragment.snow - 0.5) * 2.0;
}

float farmlandGlisten(TerrainFragment fragment, vec3 sight) {
  float highlight = pow(max(normalize(uLightDir - sight).y, 0.0), 40.0);
  return highlight * 0.1 * smoothstep(0.03, 0.15, dot(fragment.texel.rgb, vec3(0.3, 0.5, 0.2)));
}

// Rain darkens open ground and gathers in puddles that mirror the sky and the lamps.
vec3 wetGround(vec3 colour, TerrainFragment fragment, TerrainLight light, vec3 sight) {
  vec2 xz = vWorld.xz;
  bool hard = fragment.road > 0.5 || isBareTop();
  float wet = smoothstep(0.55, 0.95, light.volume.y) * uWet * (1.0 - fragment.snow);
  float hollow = smoothstep(0.5, 0.72, 0.75 * vnoise(xz * 0.31 + 4.7) + 0.25 * vnoise(xz * 1.3));
  float puddle = hollow * (hard ? 1.0 : 0.25) * smoothstep(0.3, 0.8, uWet);

  vec3 normal = fragment.normal;
  float near = fadeOut(25.0, 45.0, length(vFromCamera));
  if (uRainNow > 0.01 && near > 0.0) {
    normal.xz -= 0.6 * rainRings(xz, uTime) * uRainNow * near * (hard ? 0.35 + 0.65 * puddle : 2.0 * puddle);
    normal = normalize(normal);
  }

  vec3 sky = skyColor(reflect(sight, normal)) * (0.3 + 0.7 * puddle) * light.skyVisibility;
  vec3 mirrored = (sky + light.lamps * puddle * 0.8) * fresnel(0.04, dot(-sight, normal));
  return colour * (1.0 - wet * (0.22 + 0.25 * puddle)) + mirrored * wet;
}

// Lamps, and windows after dark.
vec3 emission(TerrainFragment fragment, TerrainLight light) {
  float layer = round(texelFetch(uTileInfo, ivec2(vTile, 0), 0).r * 255.0);
  if (layer >= 255.0) return vec3(0.0);
  vec3 lit = textureGrad(uAtlas, vec3(vUV, layer), fragment.uvDx, fragment.uvDy).rgb;
  // The tile's lit panes do not line up with the painted frame: close by they would sparkle on its bars.
  if (isWindowSide()) lit = holdHue(lit, 1.5) * smoothstep(0.04, 0.12, tileFootprint(fragment));
  float strength = (vFlags & ALWAYS_LIT_FLAG) != 0u ? 1.4 : uGlow * 3.0 * windowsLitBehind(vWorld, fragment.normal);
  if ((vFlags & NIGHT_LIT_FLAG) == 0u || isPlant() || uLightK.z <= 0.5) return lit * strength;

  // With more sky behind it than in front, this is a window seen from within: it shows the daylight instead.
  float fromWithin = smoothstep(0.04, 0.2, lightAt(vWorld - fragment.normal * 1.5).y - light.volume.y);
  vec3 daylight = dot(lit, vec3(0.3, 0.5, 0.2)) * (uAmbSky * 2.2 + uLightColor * 0.22) * uLightK.z;
  return mix(lit * strength, daylight, fromWithin);
}

vec3 shadeTerrain(TerrainFragment fragment, TerrainLight light) {
  vec3 sight = normalize(vFromCamera);
  vec3 colour = fragment.albedo * (light.diffuse + light.sun * foliageSheen(fragment, light, sight));
  if (isSnowField(fragment)) colour += light.sun * snowGlint(fragment);
  if (uWet > 0.01 && vFace == FACE_TOP) colour = wetGround(colour, fragment, light, sight);
  if (isWetFarmland()) colour += light.sun * farmlandGlisten(fragment, sight);
  if ((vFlags & (NIGHT_LIT_FLAG | ALWAYS_LIT_FLAG)) != 0u) colour += emission(fragment, light);
  return colour;
}
