// The planes, polygons and boxes of convex solids.

import { type Vec3, vecCross, vecLerp, vecNormalize } from "../vec";
import type { Bounds, Face, Plane, SurfaceTag } from "./convex-types";

/** The tolerance of every comparison in this geometry. */
export const epsilon = 1e-7;

const east: Vec3 = [1, 0, 0];
const up: Vec3 = [0, 1, 0];
const south: Vec3 = [0, 0, 1];

export const unitAxes: readonly Vec3[] = [east, up, south];

/** The half-space nx x + ny y + nz z <= d. */
export function makePlane(nx: number, ny: number, nz: number, d: number, surface?: SurfaceTag): Plane {
  return { nx, ny, nz, d, surface };
}

/**
 * The same for a plane that is soon dropped. The engine learns that those of `makePlane` live long, and makes them
 * where garbage is dear.
 */
export function passingPlane(nx: number, ny: number, nz: number, d: number): Plane {
  return { nx, ny, nz, d, surface: undefined };
}

/** How far a point lies outside a plane, in lengths of its normal; negative inside. */
export function planeExcess(plane: Plane, point: Vec3): number {
  return plane.nx * point[0] + plane.ny * point[1] + plane.nz * point[2] - plane.d;
}

export function planeNormal(plane: Plane): Vec3 {
  return vecNormalize([plane.nx, plane.ny, plane.nz]);
}

/**
 * The part of a polygon inside a plane (`side` 1) or outside it (-1); points on the plane belong to both.
 * The same list comes back when the plane does not touch it.
 */
export function clipPolygon(points: Vec3[], plane: Plane, side: 1 | -1): Vec3[] {
  if (isClearOf(points, plane, side)) return points;
  const kept: Vec3[] = [];
  let toExcess = side * planeExcess(plane, points[0]);
  for (let i = 0; i < points.length; i++) {
    const from = points[i];
    const to = points[i + 1 < points.length ? i + 1 : 0];
    const fromExcess = toExcess;
    toExcess = side * planeExcess(plane, to);
    if (fromExcess <= epsilon) kept.push(from);
    if ((fromExcess < -epsilon && toExcess > epsilon) || (fromExcess > epsilon && toExcess < -epsilon)) {
      kept.push(vecLerp(from, to, fromExcess / (fromExcess - toExcess)));
    }
  }
  return kept;
}

/** A box that holds nothing yet. */
export function emptyBounds(): Bounds {
  return [Infinity, Infinity, Infinity, -Infinity, -Infinity, -Infinity];
}

export function widenBounds(bounds: Bounds, x: number, y: number, z: number): void {
  if (x < bounds[0]) bounds[0] = x;
  if (y < bounds[1]) bounds[1] = y;
  if (z < bounds[2]) bounds[2] = z;
  if (x > bounds[3]) bounds[3] = x;
  if (y > bounds[4]) bounds[4] = y;
  if (z > bounds[5]) bounds[5] = z;
}

export function facesBounds(faces: readonly Face[]): Bounds {
  const bounds = emptyBounds();
  for (const face of faces) for (const point of face.p) widenBounds(bounds, point[0], point[1], point[2]);
  return bounds;
}

/** Two unit vectors across a unit direction; with it they make a right-handed frame. */
export function axesAcross(direction: Vec3): [Vec3, Vec3] {
  const first = vecNormalize(vecCross(Math.abs(direction[1]) < 0.9 ? up : east, direction));
  return [first, vecCross(direction, first)];
}

/** Whether all points lie on one side of a plane, and none on it. */
function isClearOf(points: readonly Vec3[], plane: Plane, side: 1 | -1): boolean {
  for (const point of points) if (side * planeExcess(plane, point) >= -epsilon) return false;
  return true;
}
