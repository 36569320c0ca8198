// Moves, places and tints one vertex of a model instance.

#define VARYING out
#include <entity-varyings>
#include <part-motion>

layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec3 aColor;
layout(location = 6) in vec3 iTint;
layout(location = 7) in float aSlot; // 1 to 4: takes that tint; 0: the part decides; -(layer + 1): wears an atlas tile
layout(location = 8) in vec3 iTint2;
layout(location = 9) in vec3 iTint3;
layout(location = 10) in vec3 iTint4;

uniform mat4 uViewProj;
uniform mat4 uShadowMat;
uniform vec2 uLineViewport; // the drawing buffer in pixels

const float LINE_PIXELS = 1.9;

vec3 tintOf(int part) {
  if (aSlot > 0.5) return aSlot < 1.5 ? iTint : aSlot < 2.5 ? iTint2 : aSlot < 3.5 ? iTint3 : iTint4;
  bool tinted = part == PART_TINTED || part == PART_TINTED_WING ||
    part == PART_TINTED_PITCHING || part == PART_TINTED_PLANT;
  return tinted || part == PART_GLOW || part == PART_LINE ? iTint : vec3(1.0);
}

// A vertex with a tint slot is never a glow or a line.
int shadingOf(int part) {
  if (part < 0) return SHADE_ROOF;
  if (isPlant(part)) return SHADE_PLANT;
  if (aSlot > 0.5) return SHADE_PLAIN;
  return part == PART_GLOW ? SHADE_GLOW : part == PART_LINE ? SHADE_LINE : SHADE_PLAIN;
}

vec2 onScreen(vec4 clip) {
  return clip.xy / max(clip.w, 0.001) * uLineViewport;
}

// A fishing line is a ribbon along z that is pushed apart on the screen, so it is equally thin at any distance.
void strokeLine(PartMotion motion) {
  vec3 axis = aboutY(turnWithPart(vec3(0.0, 0.0, 1.0), motion), iPos.w);
  vec3 centre = placeInstance(moveWithPart(vec3(0.0, aPos.yz), motion));
  vec4 clip = uViewProj * vec4(centre, 1.0);
  vec2 heading = onScreen(clip + uViewProj * vec4(axis * 0.01, 0.0)) - onScreen(clip);
  vec2 across = length(heading) < 1e-6 ? vec2(0.0, 1.0) : normalize(quarterTurn(heading));

  vWorld = centre;
  vLineSide = aPos.x < 0.0 ? -1.0 : 1.0;
  clip.xy += across * vLineSide * LINE_PIXELS / max(uLineViewport, 1.0) * clip.w;
  gl_Position = clip;
}

void main() {
  int part = partId();
  PartMotion motion = partMotion(part);
  vWorld = placeInstance(moveWithPart(aPos, motion));
  vN = aboutY(turnWithPart(aNormal, motion), iPos.w);
  vCol = aColor * tintOf(part);
  if (isPlant(part)) {
    float gustHere = plantGust();
    vWorld += plantOffset(gustHere);
    vCol *= 1.0 + 0.25 * gustHere;
  }

  vShading = shadingOf(part);
  vLampOn = part == PART_LAMP && aSlot <= 0.5 ? saturate(iAnim.y) : 0.0;
  vModelTile = aSlot < -0.5 ? -aSlot - 1.0 : -1.0;
  vLineSide = 0.0;
  vShadow = uShadowMat * vec4(vWorld + vN * 0.05, 1.0);
  gl_Position = uViewProj * vec4(vWorld, 1.0);
  if (part == PART_LINE) strokeLine(motion);
}
