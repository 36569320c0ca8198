// The see-through part of a chunk: water, and the panes of windows.

#define VARYING in
#include <chunk-varyings>
#include <lighting>
#include <shadow-map>
#include <swell>
#include <water-wind>
#include <lake-ripples>
#include <shore-foam>
#include <glass>

uniform vec3 uWaterTint;

out vec4 outColor;

struct WaterSurface {
  vec3 normal;
  float paws;  // how much of a cat's paw lies here
  float crest; // of rings and wakes
};

WaterSurface topSurface(vec2 p, float range, float footprint) {
  float paws;
  vec3 normal = waterWindN(chopNormal(p, uTime), p, uTime, paws);
  normal.xz -= swellSlope(p);
  float rainShows = fadeOut(30.0, 55.0, range);
  if (uRainNow > 0.01 && rainShows > 0.0) normal.xz -= rainRings(p, uTime) * uRainNow * rainShows * 0.5;
  normal = normalize(normal);

  vec3 ripples = range < 90.0 ? lakeRipples(p, footprint) * fadeOut(60.0, 90.0, range) : vec3(0.0);
  normal.xz -= ripples.xy;
  return WaterSurface(normalize(normal), paws, ripples.z);
}

WaterSurface sideSurface() {
  vec3 outward = faceNormal(vFace);
  return WaterSurface(normalize(vec3(outward.x, 0.2, outward.z)), 0.0, 0.0);
}

// The water's own colour, the sky and the lamps in it, and the sun's glint.
vec4 clearWater(WaterSurface surface, vec3 sight, float shadow) {
  float mirroring = fresnel(0.03, dot(-sight, surface.normal));
  vec3 mirrored = skyColor(reflect(sight, surface.normal));
  vec3 sun = levelLight() * shadow;
  vec3 colour = mix(uWaterTint * (uAmbSky * 0.9 + sun * 0.35), mirrored, mirroring * 0.85);
  colour += localLight(lightAt(vWorld + UP * 0.5), vWorld) * (0.05 + 0.3 * mirroring);

  float glint = pow(max(dot(surface.normal, normalize(uLightDir - sight)), 0.0), 220.0);
  colour += uLightColor * glint * 3.0 * shadow * (1.0 - 0.8 * uOvercast);
  colour += surface.crest * 0.08 * (uAmbSky * 1.6 + sun * 0.6 + mirrored * 0.5);
  return vec4(colour, mix(0.72, 0.96, mirroring));
}

// Surf along the shore, the dark of cat's paws, and whitecaps.
vec4 addFoam(vec4 water, float paws, bool onSmoothGround, float range, float footprint, float shadow) {
  float level = floor(vWorld.y - 0.45);
  vec3 sun = levelLight() * shadow;
  if (range < 140.0) {
    float surf = shoreFoam(vWorld, onSmoothGround, level, footprint) * fadeOut(90.0, 140.0, range);
    vec3 surfColour = vec3(0.78, 0.84, 0.82) * (uAmbSky * 0.85 + sun * 0.8);
    water = vec4(mix(water.rgb, surfColour, surf), max(water.a, 0.8 * surf));
  }
  water.rgb *= 1.0 - 0.3 * paws;
  if (range >= 260.0) return water;

  float caps = waterWindFoam(vWorld.xz, level, footprint, paws) * fadeOut(160.0, 260.0, range);
  vec3 capColour = vec3(1.0, 1.0, 1.02) * (uAmbSky * 2.8 + sun * 1.5 + 0.06);
  return vec4(mix(water.rgb, capColour, 0.9 * caps), max(water.a, 0.95 * caps));
}

vec4 shadeWater(vec3 sight, vec2 footprints) {
  vec2 p = vWorld.xz;
  bool top = vFace == FACE_TOP;
  bool onSmoothGround = surfaceAt(ivec2(floor(p))).g > 0.0;
  // Water quads fill whole cells; the bank rises through them and draws the real shoreline.
  if (top && onSmoothGround && vWorld.y - surfaceHeight(p) < 0.008) discard;

  float range = length(vFromCamera);
  WaterSurface surface = sideSurface();
  if (top) surface = topSurface(p, range, length(footprints));
  float shadow = hardShadowAt(vShadow) * cloudShadow(vWorld);
  vec4 water = clearWater(surface, sight, shadow);
  if (top) water = addFoam(water, surface.paws, onSmoothGround, range, max(footprints.x, footprints.y), shadow);

  if (uOverlayOn > 0.5) {
    vec4 overlay = overlayAt(p);
    water.rgb = mix(water.rgb, overlay.rgb, overlay.a * 0.6);
  }
  return vec4(applyFog(water.rgb, vWorld), water.a);
}

void main() {
  vec2 footprints = fwidth(vFromCamera.xz);
  vec3 sight = normalize(vFromCamera);
  vec4 colour = vInfo == INFO_PANE ? glassCol(vWorld, vFace, sight) : shadeWater(sight, footprints);
  outColor = vec4(finalColor(colour.rgb), colour.a);
}
