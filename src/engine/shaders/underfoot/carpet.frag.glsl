// Adds the sun, with its shadows, to a blade of the grass carpet.

#define VARYING in
#include <carpet-varyings>
#include <atmosphere>
#include <shadow-map>
#include <tone>

out vec4 outColor;

void main() {
  // Without a shadow map, only the light volume keeps the sun out from under a roof.
  float shadow = vCloud * (shadowsOn() ? shadowTap(vShadow, 0.0005) : vSkyV);
  vec3 colour = vAlb * uLightColor * (gl_FrontFacing ? vNdl.x : vNdl.y) * shadow + vAmb;
  outColor = vec4(finalColor(mix(colour, vFog.rgb, vFog.a)), 1.0);
}
