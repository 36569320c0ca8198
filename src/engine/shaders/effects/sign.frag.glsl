// A painted sign in the light of sun and sky. A shop's sign also shines by itself after dark.

#include <lighting>

uniform sampler2DArray uAtlas;
uniform float uGlow; // how far into the night signs glow

in vec3 vWorld;
in vec3 vTexel;
flat in vec3 vNormal;
flat in float vEmissive;

out vec4 outColor;

void main() {
  vec4 texel = texture(uAtlas, vTexel);
  if (texel.a < 0.5) discard;
  vec3 paint = pow(texel.rgb, vec3(2.2));
  vec3 sun = uLightColor * max(0.0, dot(vNormal, uLightDir)) * cloudShadow(vWorld);
  vec3 light = sun + ambientLight(vNormal.y * 0.5 + 0.5) * 1.1 + vEmissive * uGlow * 1.6;
  outColor = vec4(finalColor(applyFog(paint * light, vWorld)), 1.0);
}
