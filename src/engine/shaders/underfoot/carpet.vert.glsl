// One vertex of a blade of the grass carpet. A blade is an instance: a strip that climbs left, right, left ... to
// a single vertex at its tip. Nearly all of its lighting is done here, since it covers few pixels.

#define VARYING out
#include <carpet-varyings>
#include <carpet-blade>
#include <lighting>

layout(location = 0) in vec4 iBlade;   // root, and the rank with its codes
layout(location = 1) in float iHeight; // its fraction is half the blade's share of the full height

uniform mat4 uViewProj;
uniform mat4 uShadowMat;

const float SHORTEST_BLADE = 0.02;

// Beyond the depth range.
void hideBlade() {
  gl_Position = vec4(0.0, 0.0, 2.0, 1.0);
  vAlb = vAmb = vec3(0.0);
  vNdl = vec2(0.0);
  vFog = vShadow = vec4(0.0);
  vCloud = vSkyV = 0.0;
}

// Never thinner than 1.4 pixels, or distant grass would sparkle.
float halfWidthAt(Blade blade, float rise) {
  float width = max(mix(0.020, 0.038, blade.random.w), blade.range * uCarpet.z * 1.4);
  return width * (1.0 - pow(rise, 1.4)) * (1.0 + 0.25 * sin(PI * rise)) * 0.5;
}

// Mostly lit like the ground that it grows from; a little of each side's light passes through to the other.
vec2 sunOnBlade(vec3 tip, vec3 across, float rise) {
  float curve = 1.6 * pow(max(rise, 0.05), 0.6);
  vec3 face = normalize(cross(across, tip * vec3(curve, 1.0, curve)));
  float front = max(dot(normalize(mix(UP, face, 0.25)), uLightDir), 0.0);
  float back = max(dot(normalize(mix(UP, -face, 0.25)), uLightDir), 0.0);
  return mix(vec2(front, back), vec2(back, front), 0.12);
}

void lightBlade(vec3 world, float rise) {
  vec4 light = lightAt(world + 0.25 * UP);
  vSkyV = roomSky(light.y);
  vCloud = cloudShadow(world);
  vec3 ambient = ambientLight(0.72 + 0.28 * rise) * (0.8 + 0.2 * rise) * vSkyV * roomTint(vSkyV);
  vAmb = vAlb * (ambient + localLight(light, world) + spotLight(world, vec3(0.0), light.y));
  vFog = fogAt(world);
  vShadow = uShadowMat * vec4(world + 0.04 * UP, 1.0);
}

void main() {
  hideBlade();
  Blade blade = decodeBlade(iBlade);
  float share = standingShare(blade.range);
  if (blade.rank >= share + RANK_SLACK) return;
  readGround(blade);
  share *= (1.0 - 0.6 * blade.snow) * (1.0 - 0.7 * blade.worn);
  if (blade.rank >= share + RANK_SLACK) return;

  // A blade that is about to be thinned out shrinks first, so that none pops.
  float height = bladeHeight(blade, 2.0 * fract(iHeight) * fadeOut(share - 0.08, share, blade.rank));
  if (height < SHORTEST_BLADE) return;

  vec2 flatSide = unitAt(blade.random.x * TWO_PI);
  vec3 across = vec3(flatSide.x, 0.0, flatSide.y);
  vec3 tip = bladeTip(blade, flatSide, height);
  float rise = float(gl_VertexID / 2) / round(uCarpet.w);
  float side = float(gl_VertexID & 1) * 2.0 - 1.0;
  float bent = pow(rise, 1.6);
  vec3 world = blade.root + tip * vec3(bent, rise, bent) + across * side * halfWidthAt(blade, rise);

  vAlb = bladeAlbedo(blade, rise);
  vNdl = sunOnBlade(tip, across, rise);
  lightBlade(world, rise);
  gl_Position = uViewProj * vec4(world, 1.0);
}
