// Three-number vectors as plain arrays, for building things. They allocate: not for a frame's hot paths.

export type Vec3 = readonly [x: number, y: number, z: number];

/** A vector that its owner changes in place. */
export type MutableVec3 = [x: number, y: number, z: number];

export function vecAdd(a: Vec3, b: Vec3): MutableVec3 {
  return [a[0] + b[0], a[1] + b[1], a[2] + b[2]];
}

export function vecSub(a: Vec3, b: Vec3): MutableVec3 {
  return [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
}

export function vecScale(a: Vec3, factor: number): MutableVec3 {
  return [a[0] * factor, a[1] * factor, a[2] * factor];
}

export function vecDot(a: Vec3, b: Vec3): number {
  return a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
}

export function vecCross(a: Vec3, b: Vec3): MutableVec3 {
  return [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]];
}

/** The unit vector; the zero vector stays as it is. */
export function vecNormalize(a: Vec3): MutableVec3 {
  const length = Math.sqrt(vecDot(a, a)) || 1;
  return [a[0] / length, a[1] / length, a[2] / length];
}
