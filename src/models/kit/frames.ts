// Axes, rotations and frames: how the primitives find their way around a direction.
import { type MutableVec3, type Vec3, vecCross, vecDot, vecNormalize, vecSub } from "../../core/vec";

export type Axis = "x" | "y" | "z";

/** A point of an outline or a profile. */
export type Vec2 = readonly [u: number, v: number];

/** Three rows. */
export type Matrix3 = readonly [Vec3, Vec3, Vec3];

export function rotationX(angle: number): Matrix3 {
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  // biome-ignore format: table
  return [[1, 0, 0], [0, c, -s], [0, s, c]];
}

/** Turns as an instance's yaw does: +z toward +x. */
export function rotationY(angle: number): Matrix3 {
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  // biome-ignore format: table
  return [[c, 0, s], [0, 1, 0], [-s, 0, c]];
}

export function rotationZ(angle: number): Matrix3 {
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  // biome-ignore format: table
  return [[c, -s, 0], [s, c, 0], [0, 0, 1]];
}

/** The rotation that does `b` first and then `a`. */
export function matMul3(a: Matrix3, b: Matrix3): Matrix3 {
  const row = ([x, y, z]: Vec3): Vec3 => [
    x * b[0][0] + y * b[1][0] + z * b[2][0],
    x * b[0][1] + y * b[1][1] + z * b[2][1],
    x * b[0][2] + y * b[1][2] + z * b[2][2],
  ];
  return [row(a[0]), row(a[1]), row(a[2])];
}

export function matApply3(matrix: Matrix3, vector: Vec3): MutableVec3 {
  return [vecDot(matrix[0], vector), vecDot(matrix[1], vector), vecDot(matrix[2], vector)];
}

/** Two unit vectors at right angles to a unit axis and to each other. */
export function axisFrame(axis: Vec3): [Vec3, Vec3] {
  const guide: Vec3 = Math.abs(axis[1]) >= 0.9 ? [1, 0, 0] : [0, 1, 0];
  const first = vecNormalize(vecCross(axis, guide));
  return [first, vecCross(axis, first)];
}

/** The point at `depth` on an axis and (a, b) across it, the other two coordinates in the order x, y, z. */
export function axisPoint(axis: Axis, a: number, b: number, depth: number): Vec3 {
  if (axis === "y") return [a, depth, b];
  return axis === "x" ? [depth, a, b] : [a, b, depth];
}

/** `axisPoint`, measured from a centre. */
export function axisPointAt(axis: Axis, centre: Vec2, a: number, b: number, depth: number): Vec3 {
  return axisPoint(axis, centre[0] + a, centre[1] + b, depth);
}

/** The direction of a path at one of its points. */
export function pathTangent(points: readonly Vec3[], index: number): Vec3 {
  return vecNormalize(vecSub(points[Math.min(points.length - 1, index + 1)], points[Math.max(0, index - 1)]));
}

/** The unit vector nearest to `direction` that is at right angles to a unit `axis`. */
export function perpendicularTo(direction: Vec3, axis: Vec3): Vec3 {
  const along = vecDot(direction, axis);
  return vecNormalize([direction[0] - axis[0] * along, direction[1] - axis[1] * along, direction[2] - axis[2] * along]);
}

/** A frame for each point of a path, each carried over from the one before so that a tube does not twist. */
export function transportedFrames(points: readonly Vec3[], firstSide?: Vec3): [Vec3, Vec3][] {
  let side = firstSide ?? axisFrame(pathTangent(points, 0))[0];
  return points.map((_, index) => {
    const tangent = pathTangent(points, index);
    side = perpendicularTo(side, tangent);
    if (vecDot(side, side) < 0.5) side = axisFrame(tangent)[0];
    return [side, vecCross(tangent, side)];
  });
}

/** The point at an angle on the circle that a frame spans around `centre`. */
export function pointAround(centre: Vec3, frame: readonly [Vec3, Vec3], radius: number, angle: number): Vec3 {
  const a = frame[0];
  const b = frame[1];
  const alongA = radius * Math.cos(angle);
  const alongB = radius * Math.sin(angle);
  return [
    centre[0] + a[0] * alongA + b[0] * alongB,
    centre[1] + a[1] * alongA + b[1] * alongB,
    centre[2] + a[2] * alongA + b[2] * alongB,
  ];
}

/** The unit normal of a triangle, by the right-hand rule. */
export function triangleNormal(a: Vec3, b: Vec3, c: Vec3): MutableVec3 {
  return vecNormalize(vecCross(vecSub(b, a), vecSub(c, a)));
}

/** For building a piece on both sides of a model. */
export const bothSides = [-1, 1] as const;

/** The point at an angle round the y axis, measured from +x toward +z. */
export function polarPoint(angle: number, radius: number, y: number): Vec3 {
  return [radius * Math.cos(angle), y, radius * Math.sin(angle)];
}
