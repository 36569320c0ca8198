// Lights a model as the terrain around it is lit. Both sides of every triangle come here.

#define VARYING in
#include <entity-varyings>
#include <lighting>
#include <shadow-map>
#include <snow>

uniform sampler2DArray uModelAtlas;
uniform float uOpacity;

out vec4 outColor;

// Projects a point, or a change of one, onto the block face that is most like the surface.
vec2 onBlockFace(vec3 point, vec3 normal) {
  vec3 size = abs(normal);
  if (size.y >= size.x && size.y >= size.z) return vec2(point.x, -point.z);
  if (size.x >= size.z) return vec2(normal.x > 0.0 ? -point.z : point.z, point.y);
  return vec2(normal.z > 0.0 ? point.x : -point.x, point.y);
}

// The gradients are those of the unwrapped coordinates, so no seam shows at the edges of blocks.
vec3 tileTexel(vec3 normal, vec3 worldDx, vec3 worldDy) {
  vec3 at = vec3(fract(onBlockFace(vWorld, normal)), vModelTile);
  return textureGrad(uModelAtlas, at, onBlockFace(worldDx, normal), onBlockFace(worldDy, normal)).rgb;
}

// Sun or moon. Some of it passes through a leaf; without a shadow map, rooms keep it out.
vec3 directLight(vec3 normal, float skyVisibility) {
  float facing = dot(normal, uLightDir);
  float share = vShading == SHADE_PLANT ? 0.8 * max(facing, 0.0) + 0.2 * max(-facing, 0.0) : facing;
  if (share <= 0.0) return vec3(0.0);
  return uLightColor * share * (shadowsOn() ? hardShadowAt(vShadow) : roomSun(skyVisibility)) * cloudShadow(vWorld);
}

vec3 shade(vec3 albedo, vec3 normal) {
  if (vShading == SHADE_GLOW) return vCol;
  vec4 volume = lightAt(vWorld + normal * 0.35);
  float skyVisibility = vShading == SHADE_ROOF && normal.y > 0.0 ? 1.0 : roomSky(volume.y);
  vec3 indirect = ambientLight(normal.y * 0.5 + 0.5) * 0.9 * skyVisibility * roomTint(skyVisibility);
  indirect += localLight(volume, vWorld);
  if (uSpotN > 0) indirect += spotLight(vWorld, normal, volume.y);

  if (vShading == SHADE_LINE) {
    // A light core with dark edges reads against sky and water alike.
    vec3 thread = mix(vCol, vec3(0.025, 0.032, 0.035), smoothstep(0.3, 0.92, abs(vLineSide)) * 0.88);
    return thread * (uLightColor * 0.7 + indirect);
  }
  return albedo * (directLight(normal, skyVisibility) + indirect) + vCol * uNightGlow * vLampOn * 1.3;
}

void main() {
  vec3 worldDx = dFdx(vWorld);
  vec3 worldDy = dFdy(vWorld);
  vec3 normal = vN * inversesqrt(max(dot(vN, vN), 1e-12));
  if (vShading == SHADE_PLANT && !gl_FrontFacing) normal = -normal;

  vec3 albedo = vCol;
  if (vModelTile >= 0.0) albedo *= tileTexel(normal, worldDx, worldDy);
  float snow = 0.0;
  if (vShading == SHADE_ROOF && uSnow > LEAST_SNOW) {
    snow = snowCoverage(vWorld.xz, uSnow) * smoothstep(0.3, 0.7, normal.y);
    albedo = mix(albedo, snowAlbedo(vWorld.xz, max(length(worldDx.xz), length(worldDy.xz))), snow);
  }
  outColor = vec4(finalColor(applyFog(shade(albedo, normal), vWorld)), mix(uOpacity, 1.0, snow));
}
