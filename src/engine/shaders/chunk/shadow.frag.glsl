// Cuts the same holes as the lit pass, so that leaves cast lacy shadows and a bare crown only a thin one.

#include <chunk-codes>
#include <flower-colour>
#include <seasons>

uniform sampler2DArray uAtlas;

in vec2 vUV;
flat in uint vTile;
flat in uint vInfo;
flat in vec4 vSea;
out vec4 outColor;

// Stands in for the size of a pixel on the card, which keeps twigs and needles from growing thick in a coarse map.
const float CARD_FOOTPRINT = 0.02;

bool castsShadow() {
  if (vInfo == INFO_BLADE) return true;
  if (isFlower(vInfo)) return roundedFlowerAlpha(vUV, vInfo, vec2(0.0)) >= 0.5;

  vec4 texel;
  if (vSea.w == LEAF_CARD || vSea.w == PINE_BOUGH) {
    texel = smoothTreeFoliage(vSea, vUV, isBirchCard(vTile), CARD_FOOTPRINT);
  } else {
    texel = smoothGroundPlant(vUV, vTile, textureLod(uAtlas, vec3(vUV, vTile), 0.0));
  }
  if (vSea.w == NO_FOLIAGE) return texel.a >= 0.5;
  return foliageAt(vSea, vUV, texel, vTile, CARD_FOOTPRINT).shows != SHOWS_NOTHING;
}

void main() {
  if (!castsShadow()) discard;
  outColor = vec4(1.0);
}
