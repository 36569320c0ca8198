// What the vertex stage of a chunk tells its fragment stages about a surface.

#include <world-constants>

// Info values. Those below 64 are the mesher's own bits: interior details below 32, a window's frame from 32 on.
// Special surfaces are decoded to values above them all, so that no frame can be taken for one.
const uint INFO_WINDOW = 32u;
const uint INFO_GROUND = 64u;
const uint INFO_PANE = 65u;
const uint INFO_BLADE = 66u;
const uint INFO_STEM = 67u;
const uint INFO_PETAL = 68u;
const uint INFO_FLOWER_CENTRE = 69u;

// A foliage record is (leaf key or the pine's hash, the card's hash, twig angle or distance from the trunk, kind).
const float NO_FOLIAGE = -1.0;
const float LEAF_CARD = 1.0;
const float PINE_BOUGH = 2.0;
const float LEAFY_PLANT = 3.0;

bool isFlower(uint info) {
  return info >= INFO_STEM;
}

bool isSideFace(uint face) {
  return face != FACE_TOP && face != FACE_BOTTOM && face != FACE_PLANT;
}

bool isWindowFrame(uint info, uint face) {
  return info >= INFO_WINDOW && info < INFO_GROUND && isSideFace(face);
}

// Faces 0 to 5 look along +x, -x, +y, -y, +z, -z. Plants count as looking up.
vec3 faceNormal(uint face) {
  if (face == FACE_PLANT) return vec3(0.0, 1.0, 0.0);
  return vec3(equal(uvec3(face >> 1), uvec3(0u, 1u, 2u))) * ((face & 1u) == 0u ? 1.0 : -1.0);
}

// The level world coordinate that runs along a side face.
float alongFace(uint face, vec3 world) {
  return face < 2u ? world.z : world.x;
}

// (0, 0), (1, 0), (1, 1), (0, 1) for a quad's corners 0 to 3: across it, and up from its foot.
vec2 cornerPlace(uint corner) {
  return vec2(corner == 1u || corner == 2u, corner >= 2u);
}
