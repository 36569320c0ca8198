// What bodies and rays ask of convex solids: does an upright box overlap one, and where does a ray enter it.

import { type Vec3, vecCross, vecDot, vecNormalize, vecSub } from "../vec";
import { epsilon, passingPlane, planeExcess, planeNormal, unitAxes } from "./convex";
import { partFaces } from "./convex-cut";
import type { Bounds, CellPart, Face, Plane, Projection, SolidHit } from "./convex-types";

/** A ray's hit on a cell's parts, with the block of the part that it hit. */
export interface PartHit extends SolidHit {
  id: number;
}

/** Whether any part overlaps the box of half width `r` and height `h` that stands at (x, y, z). Touching is not. */
export function partsCollide(
  parts: readonly CellPart[],
  x: number,
  y: number,
  z: number,
  r: number,
  h: number,
): boolean {
  for (const part of parts) {
    part.projections ??= separatingAxes(partFaces(part));
    if (overlapsBox(part.projections, x, y, z, r, h)) return true;
  }
  return false;
}

/** The nearest hit on any part between the distances `tMin` and `tMax`. */
export function raycastParts(
  parts: readonly CellPart[],
  origin: Vec3,
  dir: Vec3,
  tMin = 0,
  tMax = Infinity,
): PartHit | null {
  let nearest: PartHit | null = null;
  for (const part of parts) {
    const hit = raycastPlanes(partPlanes(part), origin, dir, tMin, tMax);
    if (hit && (!nearest || hit.dist < nearest.dist)) nearest = { ...hit, id: part.id };
  }
  return nearest;
}

/** All planes that bound a part: its cell's six, then those that it was cut with. */
function partPlanes(part: CellPart): Plane[] {
  part.planes ??= [...cellPlanes(part.x, part.y, part.z), ...part.cuts];
  return part.planes;
}

export function cellPlanes(x: number, y: number, z: number): Plane[] {
  return [
    passingPlane(1, 0, 0, x + 1),
    passingPlane(-1, 0, 0, -x),
    passingPlane(0, 1, 0, y + 1),
    passingPlane(0, -1, 0, -y),
    passingPlane(0, 0, 1, z + 1),
    passingPlane(0, 0, -1, -z),
  ];
}

/** Every axis that could separate a solid from an axis-aligned box, with the solid's span along it. */
export function separatingAxes(faces: readonly Face[]): Projection[] {
  const projections: Projection[] = [];
  const consider = (axis: Vec3): void => {
    if (projections.some((known) => Math.abs(vecDot(known.axis, axis)) > 1 - epsilon)) return;
    projections.push(project(faces, axis));
  };
  for (const axis of unitAxes) consider(axis);
  for (const face of faces) consider(face.n);
  for (const { p: points } of faces) {
    for (let i = 0; i < points.length; i++) {
      const edge = vecSub(points[(i + 1) % points.length], points[i]);
      for (const axis of unitAxes) {
        const across = vecCross(edge, axis);
        if (vecDot(across, across) > epsilon * epsilon) consider(vecNormalize(across));
      }
    }
  }
  return projections;
}

/** Whether no axis separates a solid from the upright box that stands at (x, y, z). */
export function overlapsBox(
  projections: readonly Projection[],
  x: number,
  y: number,
  z: number,
  r: number,
  h: number,
): boolean {
  for (const { axis, min, max } of projections) {
    const centre = axis[0] * x + axis[1] * (y + h / 2) + axis[2] * z;
    const reach = (Math.abs(axis[0]) + Math.abs(axis[2])) * r + (Math.abs(axis[1]) * h) / 2;
    if (max <= centre - reach + epsilon || min >= centre + reach - epsilon) return false;
  }
  return true;
}

/** Where a ray enters the solid inside all planes; from inside it hits at `tMin` with a zero normal. */
export function raycastPlanes(
  planes: readonly Plane[],
  origin: Vec3,
  dir: Vec3,
  tMin: number,
  tMax: number,
): SolidHit | null {
  let enter = tMin;
  let exit = tMax;
  let entered: Plane | null = null;
  for (const plane of planes) {
    const outward = plane.nx * dir[0] + plane.ny * dir[1] + plane.nz * dir[2];
    const depth = -planeExcess(plane, origin);
    if (Math.abs(outward) < epsilon) {
      if (depth < -epsilon) return null;
      continue;
    }
    const t = depth / outward;
    if (outward > 0) {
      exit = Math.min(exit, t);
    } else if (t > enter + epsilon || (!entered && t >= enter - epsilon)) {
      enter = Math.max(enter, t);
      entered = plane;
    }
    if (enter > exit + epsilon) return null;
  }
  if (enter > tMax) return null;
  const [nx, ny, nz] = entered ? planeNormal(entered) : [0, 0, 0];
  return { dist: enter, nx, ny, nz };
}

/** The distance at which a ray enters a box between `tMin` and `tMax`, or null. */
export function rayEntersBox(
  box: Bounds,
  origin: Vec3,
  dir: Vec3,
  tMin: number,
  tMax: number,
  tolerance: number,
): number | null {
  let enter = tMin;
  let exit = tMax;
  for (let axis = 0; axis < 3; axis++) {
    const toLow = box[axis] - origin[axis];
    const toHigh = box[axis + 3] - origin[axis];
    if (Math.abs(dir[axis]) < tolerance) {
      if (toLow > tolerance || toHigh < -tolerance) return null;
      continue;
    }
    enter = Math.max(enter, Math.min(toLow / dir[axis], toHigh / dir[axis]));
    exit = Math.min(exit, Math.max(toLow / dir[axis], toHigh / dir[axis]));
  }
  return enter > exit + tolerance ? null : enter;
}

function project(faces: readonly Face[], axis: Vec3): Projection {
  let min = Infinity;
  let max = -Infinity;
  for (const face of faces) {
    for (const point of face.p) {
      const along = vecDot(point, axis);
      min = Math.min(min, along);
      max = Math.max(max, along);
    }
  }
  return { axis, min, max };
}
