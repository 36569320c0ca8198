// Distant land and water from vertex colours alone, with the seasons, snow and cloud shadows of the near terrain.

#include <lighting>
#include <snow>
#include <world-maps>

uniform vec3 uNearCut; // centre x and z and radius of the circle in which the chunks draw instead
uniform vec4 uForest;  // the broadleaf woods' colour against summer green, and how much of it applies

in vec3 vWorld;
in vec4 vColor; // display colour; alpha below 0.5 is water, and the further below 1 the more broadleaf crowns
in vec3 vNormal;
out vec4 outColor;

vec3 shadeWater() {
  vec3 sight = normalize(vWorld - uCamPos);
  vec3 deep = vec3(0.02, 0.06, 0.09) * (uAmbSky + 0.3 * uLightColor);
  return farWaterWind(mix(deep, skyColor(reflect(sight, UP)), 0.8 * fresnel(0.04, -sight.y)));
}

vec3 shadeLand(float footprint) {
  vec3 normal = normalize(vNormal);
  vec3 albedo = pow(max(vColor.rgb, 0.0), vec3(2.2));
  if (vColor.a < 0.995) albedo *= mix(vec3(1.0), uForest.rgb, saturate((1.0 - vColor.a) * 2.125) * uForest.a);

  // Level ground lies at whole metres; the nudge keeps its patches from flickering between two heights.
  albedo *= 0.92 + 0.16 * hash12(floor(vWorld.xz / 4.0 + floor(vWorld.y + 0.01)));
  if (uSnow > LEAST_SNOW) {
    float snow = smoothstep(0.55, 0.8, normal.y) * snowCoverage(vWorld.xz, uSnow);
    albedo = mix(albedo, snowAlbedo(vWorld.xz, footprint), snow);
  }
  vec3 direct = uLightColor * max(dot(normal, uLightDir), 0.0) * cloudShadow(vWorld);
  return albedo * (direct + ambientLight(normal.y * 0.5 + 0.5) * 0.85);
}

void main() {
  float footprint = max(length(dFdx(vWorld.xz)), length(dFdy(vWorld.xz)));
  if (distance(vWorld.xz, uNearCut.xy) < uNearCut.z) discard;
  vec3 colour = vColor.a < 0.5 ? shadeWater() : shadeLand(footprint);
  if (uOverlayOn > 0.5) colour = showOverlay(colour, vWorld.xz, max(dot(normalize(vNormal), uLightDir), 0.0));
  outColor = vec4(finalColor(applyFog(colour, vWorld)), 1.0);
}
