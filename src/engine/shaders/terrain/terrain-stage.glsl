// What both terrain shaders do with the albedo that `paintAlbedo` gives: it is snowed on, lit, and then marked with the
// overhead map and the player's aim.

#include <terrain-snow>
#include <terrain-light>

uniform vec4 uHighlight; // the aimed cell, and w: 0 none, 1 a block, 2 a cell of smooth ground

out vec4 outColor;

const float OUTLINE_WIDTH = 0.035;

// Brightens the aimed cell and outlines it in white.
vec3 showAim(vec3 colour) {
  vec3 inCell = vWorld - uHighlight.xyz;
  vec3 margin = min(inCell, 1.0 - inCell);
  if (min(margin.x, margin.z) < -0.002) return colour;

  if (uHighlight.w > 1.5) {
    if (!isSmoothGround()) return colour;
    return min(margin.x, margin.z) < OUTLINE_WIDTH ? mix(colour, vec3(1.0), 0.65) : colour * 1.12;
  }
  if (margin.y < -0.002) return colour;
  vec3 toEdges = max(margin, margin.yzx);
  return min(min(toEdges.x, toEdges.y), toEdges.z) < OUTLINE_WIDTH ? mix(colour, vec3(1.0), 0.45) : colour * 1.12;
}

void main() {
  TerrainFragment fragment = beginFragment();
  paintAlbedo(fragment);
  if (uSnow > LEAST_SNOW) laySnow(fragment);

  TerrainLight light = gatherLight(fragment);
  vec3 colour = shadeTerrain(fragment, light);
  if (uOverlayOn > 0.5) colour = showOverlay(colour, vWorld.xz, light.facing);
  if (uHighlight.w > 0.5) colour = showAim(colour);
  outColor = vec4(finalColor(applyFog(colour, vWorld)), 1.0);
}
