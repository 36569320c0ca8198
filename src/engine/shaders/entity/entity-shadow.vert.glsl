// A model instance into the shadow map. Only the large motions show in a shadow; the rest keep their pose of rest.

#include <part-motion>

uniform mat4 uShadowMat;

void main() {
  int part = partId();
  vec3 point = aPos;
  if (isLimb(part) || isPitching(part) || part == PART_ROTOR || part == PART_GRAZING_NECK) {
    PartMotion motion = partMotion(part);
    motion.bob = 0.0;
    point = moveWithPart(point, motion);
  }
  vec3 world = placeInstance(point);
  if (isPlant(part)) world += plantOffset(plantGust());
  gl_Position = uShadowMat * vec4(world, 1.0);
}
