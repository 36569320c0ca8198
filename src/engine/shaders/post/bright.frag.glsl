// Keeps what is bright enough to glow, at half the scene's size.

#include <post-head>

uniform vec2 uThresh; // threshold, knee

// Within a knee of the threshold the light comes in along a parabola, so nothing pops into glowing.
vec3 brightPart(vec3 colour) {
  float brightness = max(colour.r, max(colour.g, colour.b));
  float excess = brightness - uThresh.x;
  float intoKnee = clamp(excess + uThresh.y, 0.0, 2.0 * uThresh.y);
  float soft = intoKnee * intoKnee / (4.0 * uThresh.y + 0.0001);
  return colour * max(soft, excess) / max(brightness, 0.0001);
}

void main() {
  vec3 below = brightPart(tap(-1.0, -1.0)) + brightPart(tap(1.0, -1.0));
  vec3 above = brightPart(tap(-1.0, 1.0)) + brightPart(tap(1.0, 1.0));
  outColor = vec4((below + above) * 0.25, 1.0);
}
