// The colour of a building's window frames, and of its rooms' walls, floors and ceilings, before snow and light.

#include <terrain-fragment>
#include <block-tiles>
#include <interior-walls>
#include <interior-floors>
#include <interior-ceilings>
#include <window-frames>

// A frame's glass is left to the water pass.
vec3 paintBuilding(TerrainFragment fragment) {
  vec3 widths = abs(fragment.worldDx) + abs(fragment.worldDy);
  if (!isSideFace(vFace)) {
    float footprint = max(widths.x, widths.z);
    if (vFace == FACE_BOTTOM) return inCeil(vStyle, vWorld.xz, footprint);
    vec3 bare = inFloor(vStyle, vWorld.xz, footprint);
    if ((vInfo & FLOOR_RUG) == 0u) return bare;
    vec3 wool = textureLod(uAtlas, vec3(0.5, 0.5, vTile), 4.0).rgb;
    return inRug(bare, vInfo, wool, vWorld.xz, footprint);
  }

  vec2 onWall = vec2(alongFace(vFace, vWorld), vWorld.y);
  float footprint = max(alongFace(vFace, widths), widths.y);
  if (!isWindowSide()) return inWall(vStyle, vInfo, onWall, saturate(1.0 - vUV.y), footprint);
  vec4 frame = inWindow(vStyle, vInfo, fract(onWall), footprint);
  if (frame.a < 0.5) discard;
  return frame.rgb;
}

void paintAlbedo(inout TerrainFragment fragment) {
  if (!isWindowSide() && cutOutAlpha(fragment) < 0.5) discard;
  fragment.texel = textureGrad(uAtlas, vec3(vUV, vTile), fragment.uvDx, fragment.uvDy);
  fragment.albedo = paintBuilding(fragment);
}
