// Carves a sole out of a height field and puts out how it is lit against the flat snow around it. The blending
// doubles the product with the frame, so a half changes nothing.

#define VARYING in
#include <print-varyings>
#include <atmosphere>
#include <shadow-map>
#include <snow>

out vec4 outColor;

const vec3 BRIGHTNESS = vec3(0.3, 0.55, 0.15);

float ellipseDistance(vec2 p, vec2 centre, vec2 radii) {
  return (length((p - centre) / radii) - 1.0) * min(radii.x, radii.y);
}

float smoothUnion(float a, float b, float rounding) {
  float share = saturate(0.5 + 0.5 * (b - a) / rounding);
  return mix(b, a, share) - rounding * share * (1.0 - share);
}

// Negative inside the sole.
float soleDistance(vec2 at) {
  vec2 p = at / 1.08;
  float heel = ellipseDistance(p, vec2(0.0, -0.09), vec2(0.038, 0.048));
  float ball = ellipseDistance(p, vec2(0.007, 0.045), vec2(0.048, 0.088));
  float waist = ellipseDistance(p, vec2(-0.005, -0.025), vec2(0.03, 0.06));
  return smoothUnion(smoothUnion(heel, ball, 0.02), waist, 0.018);
}

// Above the level snow: a hollow with slumped walls and a tread, inside a soft lip.
float snowHeight(vec2 p, float depth, float fresh) {
  float edge = soleDistance(p);
  float inside = fadeOut(-(0.012 + 0.25 * depth), 0.003, edge);
  float arch = 1.0 - 0.3 * fadeOut(0.0, 0.03, abs(p.y + 0.025) - 0.012);
  // Bars under the heel, chevrons ahead of it.
  float lug = 0.5 + 0.5 * sin(230.0 * p.y + (p.y > -0.04 ? 70.0 * abs(p.x) : 0.0));
  float tread = 0.12 * smoothstep(0.3, 0.7, lug) * fresh * fadeOut(-0.016, -0.006, edge);
  float lip = 0.25 * exp(-squared(max(edge, 0.0) / (0.012 + 0.15 * depth))) * (1.0 - inside);
  return depth * (lip - inside * arch * (1.0 - tread));
}

// The light on snow with this normal, `sunk` being 1 at the bottom of the print, against that on flat snow.
vec3 lightRatio(vec3 normal, float sunk) {
  float sun = dot(uLightColor, BRIGHTNESS) * hardShadowAt(vShadow);
  float sky = dot(uAmbSky, BRIGHTNESS) + 0.001;
  float level = sun * max(uLightDir.y, 0.0) + sky;
  float here = sun * max(dot(normal, uLightDir), 0.0) * (1.0 - 0.25 * sunk);
  here += sky * (0.6 + 0.4 * normal.y) * (1.0 - 0.4 * sunk);
  return here / level * mix(vec3(1.0), vec3(0.74, 0.82, 0.97), 0.9 * sunk);
}

void main() {
  float fresh = vPrint.x;
  float depth = 0.075 * vPrint.y;
  float amount = snowCoverage(vWorld.xz, uSnow) * vPrint.z * smoothstep(0.0, 0.25, fresh) * (0.35 + 0.65 * fresh);
  if (amount < 0.01 || soleDistance(vSole) > 0.045) discard;

  const vec2 NUDGE = vec2(0.003, 0.0);
  float height = snowHeight(vSole, depth, fresh);
  vec2 nudged = vec2(snowHeight(vSole + NUDGE.xy, depth, fresh), snowHeight(vSole + NUDGE.yx, depth, fresh));
  vec2 downhill = vSoleAxes * (height - nudged) / NUDGE.x;
  vec3 normal = normalize(vec3(downhill.x, 1.0, downhill.y));

  vec3 factor = mix(vec3(1.0), lightRatio(normal, saturate(-height / max(depth, 0.0001))), amount);
  // The frame is gamma-encoded already.
  outColor = vec4(pow(clamp(factor, 0.0, 1.9), vec3(1.0 / 2.2)) * 0.5, 1.0);
}
