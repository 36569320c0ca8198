// One light and the sky on both sides of every triangle, or a flat silhouette.

#include <tone>

uniform vec3 uLightDir;
uniform vec3 uLightColor;
uniform vec3 uAmbSky;
uniform vec3 uAmbGround;
uniform float uSil;

in vec3 vNormal;
in vec3 vColor;

out vec4 outColor;

void main() {
  vec3 normal = normalize(gl_FrontFacing ? vNormal : -vNormal);
  vec3 ambient = 0.9 * mix(uAmbGround, uAmbSky, 0.5 * normal.y + 0.5);
  vec3 lit = vColor * (uLightColor * max(dot(normal, uLightDir), 0.0) + ambient);
  vec3 shown = pow(aces(lit * uExposure), vec3(1.0 / 2.2));
  outColor = uSil > 0.5 ? vec4(0.08, 0.09, 0.12, 0.8) : vec4(shown, 1.0);
}
