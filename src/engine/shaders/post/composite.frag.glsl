// The finished picture: the scene, its glow, and a vignette.

#include <post-head>

uniform sampler2D uScene;
uniform sampler2D uBloom;
uniform vec4 uPost; // glow strength, vignette, the screen's width over its height

void main() {
  // A screen blend: halos brighten without blowing out.
  vec3 glow = min(texture(uBloom, vUV).rgb * uPost.x, 1.0);
  vec3 colour = 1.0 - (1.0 - texture(uScene, vUV).rgb) * (1.0 - glow);
  float offCentre = length((vUV - 0.5) * vec2(uPost.z, 1.0));
  outColor = vec4(colour * (1.0 - uPost.y * smoothstep(0.4, 1.1, offCentre)), 1.0);
}
