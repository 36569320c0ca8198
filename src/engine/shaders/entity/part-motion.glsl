// Models are static meshes. All their motion is made here, from a part id on each vertex and four values on each
// instance. The ids, pivots and amplitudes are a format shared with the model builders and everyone who adds instances.

#include <wind>

layout(location = 0) in vec3 aPos;
layout(location = 3) in vec4 aPart; // part id, pivot y, pivot z, swing
layout(location = 4) in vec4 iPos;  // position, yaw
layout(location = 5) in vec4 iAnim; // phase, amount, scale, pose

// Negative ids are roofs. They, 0 and every id not named here stand still.
const int PART_FIRST_LIMB = 1;
const int PART_LAST_LIMB = 4;
const int PART_BOBBING_HEAD = 5;
const int PART_ROTOR = 6;
const int PART_TINTED = 7;
const int PART_WING = 8;
const int PART_TINTED_WING = 9;
const int PART_TINTED_PITCHING = 10;
const int PART_PITCHING = 11;
const int PART_PLANT = 12;
const int PART_TINTED_PLANT = 13;
const int PART_TURNING_HEAD = 14;
const int PART_GLOW = 15;
const int PART_LAMP = 16;
const int PART_WAVING_ARM = 17;
const int PART_WHEEL = 18;
const int PART_STEERED_WHEEL = 19;
const int PART_GRAZING_NECK = 20;
const int PART_STRIKING_NECK = 21;
const int PART_LINE = 24;

int partId() {
  return int(floor(aPart.x + 0.5));
}

bool isLimb(int part) {
  return part >= PART_FIRST_LIMB && part <= PART_LAST_LIMB;
}

bool isPitching(int part) {
  return part == PART_TINTED_PITCHING || part == PART_PITCHING;
}

bool isPlant(int part) {
  return part == PART_PLANT || part == PART_TINTED_PLANT;
}

vec3 aboutX(vec3 v, float angle) {
  return vec3(v.x, turn(v.yz, angle));
}

vec3 aboutY(vec3 v, float angle) {
  vec2 turned = turn(v.zx, angle);
  return vec3(turned.y, v.y, turned.x);
}

vec3 aboutZ(vec3 v, float angle) {
  return vec3(turn(v.xy, angle), v.z);
}

// A part is moved by `reach`, turned about the pivot (about x, then y, then z), and raised by `bob`.
struct PartMotion {
  vec3 reach;
  vec3 pivot;
  vec3 angles;
  float bob;
};

PartMotion partMotion(int part) {
  float phase = iAnim.x;
  float amount = iAnim.y;
  float pose = iAnim.w;
  float swing = aPart.w;
  float stride = sin(phase) * amount;
  float nod = sin(phase * 0.5) * amount;
  PartMotion motion = PartMotion(vec3(0.0), vec3(0.0, aPart.yz), vec3(0.0), 0.0);

  if (isLimb(part)) {
    motion.angles.x = stride * 0.55 * swing;
  } else if (part == PART_BOBBING_HEAD) {
    motion.bob = nod * 0.03;
  } else if (part == PART_ROTOR) {
    motion.pivot = vec3(0.0);
    motion.angles.z = phase;
  } else if (part == PART_WING || part == PART_TINTED_WING) {
    motion.angles.z = stride * swing;
  } else if (isPitching(part) || part == PART_LINE) {
    motion.pivot = vec3(0.0);
    motion.angles.x = amount;
  } else if (part == PART_TURNING_HEAD) {
    motion.angles.y = pose;
    motion.bob = nod * 0.025;
  } else if (part == PART_WAVING_ARM) {
    // The elbow's x rides in the slot of the pivot's z.
    motion.pivot = vec3(aPart.z, aPart.y, 0.0);
    motion.angles.z = stride * 0.42;
  } else if (part == PART_WHEEL || part == PART_STEERED_WHEEL) {
    // The axle's x rides in the swing, its height is the wheel's radius, and the phase is metres travelled.
    motion.pivot.x = swing;
    motion.angles.x = phase / max(aPart.y, 0.05);
    if (part == PART_STEERED_WHEEL) motion.angles.y = pose - 1.0;
  } else if (part == PART_GRAZING_NECK) {
    motion.angles.x = (1.0 - pose) * swing;
    motion.bob = nod * 0.03;
  } else if (part == PART_STRIKING_NECK) {
    motion.reach = vec3(0.0, -0.27, 0.3) * amount * swing;
    motion.angles.x = 0.75 * amount;
  }
  return motion;
}

vec3 turnWithPart(vec3 v, PartMotion motion) {
  if (motion.angles == vec3(0.0)) return v;
  return aboutZ(aboutY(aboutX(v, motion.angles.x), motion.angles.y), motion.angles.z);
}

vec3 moveWithPart(vec3 point, PartMotion motion) {
  return turnWithPart(point + motion.reach - motion.pivot, motion) + motion.pivot + UP * motion.bob;
}

// From the model's frame into the world.
vec3 placeInstance(vec3 point) {
  return aboutY(point * iAnim.z, iPos.w) + iPos.xyz;
}

// The whole plant takes the gust at its foot, so that it bends as one piece.
float plantGust() {
  return gust(iPos.xz) * uWindFx.z;
}

// How far the wind moves a plant's vertex. The pose is the height of this piece on its plant.
vec3 plantOffset(float gustHere) {
  float height = max(aPos.y * iAnim.z + iAnim.w, 0.0);
  float bend = plantBend(iAnim.x, gustHere);
  vec2 sideways = windDir() * bend * height * height;
  return vec3(sideways.x, -abs(bend) * height * 0.15, sideways.y) * iAnim.y;
}
