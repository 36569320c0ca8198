// Three-number vectors as plain arrays, for building things. They allocate: not for a frame's hot paths.

export type Vec3 = readonly [x: number, y: number, z: number];

/** A vector that its owner changes in place. */
export type MutableVec3 = [x: number, y: number, z: number];

export function vecSet(out: MutableVec3, x: number, y: number, z: number): void {
  out[0] = x;
  out[1] = y;
  out[2] = z;
}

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

export function vecLength(a: Vec3): number {
  return Math.sqrt(vecDot(a, a));
}

/** From `a` at 0 to `b` at 1. */
export function vecLerp(a: Vec3, b: Vec3, t: number): MutableVec3 {
  return [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, a[2] + (b[2] - a[2]) * t];
}

/** `a` plus `factor` times `b`. */
export function vecAddScaled(a: Vec3, b: Vec3, factor: number): MutableVec3 {
  return [a[0] + b[0] * factor, a[1] + b[1] * factor, a[2] + b[2] * factor];
}

/** The mean of the points. */
export function centroid(points: readonly Vec3[]): MutableVec3 {
  const sum: MutableVec3 = [0, 0, 0];
  for (const point of points) {
    sum[0] += point[0];
    sum[1] += point[1];
    sum[2] += point[2];
  }
  return vecScale(sum, 1 / points.length);
}

/** Turns a point about the x axis through `pivot`, as the shaders do: a positive angle tips what is above toward +z. */
export function rotateX(point: Vec3, pivot: Vec3, angle: number): MutableVec3 {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const y = point[1] - pivot[1];
  const z = point[2] - pivot[2];
  return [point[0], pivot[1] + y * cos - z * sin, pivot[2] + y * sin + z * cos];
}
