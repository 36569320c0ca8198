// Cutting convex solids. A smooth solid is an intersection of half-spaces, and is cut into one part a cell,
// so that any single block of it can be broken while the rest stays smooth.

import { clamp } from "../math";
import { centroid, type Vec3, vecCross, vecDot, vecLerp, vecNormalize, vecSub } from "../vec";
import type { Bounds, CellPart, Face, Plane, SurfaceTag } from "./convex-types";

/** The tolerance of every comparison in this geometry. */
export const epsilon = 1e-7;

const east: Vec3 = [1, 0, 0];
const west: Vec3 = [-1, 0, 0];
const up: Vec3 = [0, 1, 0];
const down: Vec3 = [0, -1, 0];
const south: Vec3 = [0, 0, 1];
const north: Vec3 = [0, 0, -1];

/** How far inside its planes and its cell a point must lie to prove that there is something to cut. */
const safeExcess = 1e-4;
const safeInset = 1e-3;
const mostSteps = 12;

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

/** The faces of what is left of a cell inside all planes; null when nothing is, or only something flat. */
export function cutCell(x: number, y: number, z: number, planes: readonly Plane[]): Face[] | null {
  // Most cells around a solid lie wholly outside one plane or wholly inside most: neither needs any clipping.
  for (const plane of planes) if (cellExcess(plane, x, y, z, -1) > epsilon) return null;
  let faces = cubeFaces(x, y, z);
  for (const plane of planes) {
    if (cellExcess(plane, x, y, z, 1) <= epsilon) continue;
    faces = clipPolyhedron(faces, plane);
    if (faces.length === 0) return null;
  }
  const [minX, minY, minZ, maxX, maxY, maxZ] = facesBounds(faces);
  return Math.min(maxX - minX, maxY - minY, maxZ - minZ) < epsilon ? null : faces;
}

/** Whether `cutCell` leaves anything. It seldom has to clip: most parts have a point well inside all planes. */
export function cutsIntoCell(x: number, y: number, z: number, planes: readonly Plane[]): boolean {
  for (const plane of planes) if (cellExcess(plane, x, y, z, -1) > epsilon) return false;
  return hasPointInside(x, y, z, planes) || cutCell(x, y, z, planes) !== null;
}

/** Looks for a point of a cell inside all planes, from its centre inward through whichever plane it is farthest out of. */
function hasPointInside(cellX: number, cellY: number, cellZ: number, planes: readonly Plane[]): boolean {
  let x = cellX + 0.5;
  let y = cellY + 0.5;
  let z = cellZ + 0.5;
  for (let step = 0; step < mostSteps; step++) {
    let farthest: Plane | null = null;
    let excess = -safeExcess;
    for (const plane of planes) {
      const out = plane.nx * x + plane.ny * y + plane.nz * z - plane.d;
      if (out <= excess) continue;
      farthest = plane;
      excess = out;
    }
    if (!farthest) return true;
    const { nx, ny, nz } = farthest;
    const inward = (excess + 2 * safeExcess) / (nx * nx + ny * ny + nz * nz);
    x = clamp(x - nx * inward, cellX + safeInset, cellX + 1 - safeInset);
    y = clamp(y - ny * inward, cellY + safeInset, cellY + 1 - safeInset);
    z = clamp(z - nz * inward, cellZ + safeInset, cellZ + 1 - safeInset);
  }
  return false;
}

export function partFaces({ x, y, z, cuts }: CellPart): Face[] {
  return cutCell(x, y, z, cuts) ?? [];
}

/** The faces of the part of a convex polyhedron inside a plane, closed by a cap that carries the plane's tag. */
function clipPolyhedron(faces: readonly Face[], plane: Plane): Face[] {
  const kept: Face[] = [];
  const rim: Vec3[] = [];
  for (const face of faces) {
    const points = clipPolygon(face.p, plane, 1, rim);
    if (points.length >= 3) kept.push(points === face.p ? face : { n: face.n, p: points, surface: face.surface });
  }
  if (rim.length >= 3) {
    const normal = planeNormal(plane);
    if (!kept.some((face) => liesInPlane(face, plane, normal))) {
      kept.push({ n: normal, p: sortAround(rim, normal), surface: plane.surface });
    }
  }
  return kept;
}

/**
 * The part of a polygon inside a plane (`side` 1) or outside it (-1); points on the plane belong to both.
 * The same list comes back when the plane does not touch it. `rim` collects the distinct points that lie on the plane.
 */
export function clipPolygon(points: Vec3[], plane: Plane, side: 1 | -1, rim?: Vec3[]): Vec3[] {
  if (isClearOf(points, plane, side)) return points;
  const kept: Vec3[] = [];
  let toExcess = side * planeExcess(plane, points[0]);
  for (let i = 0; i < points.length; i++) {
    const from = points[i];
    const to = points[i + 1 < points.length ? i + 1 : 0];
    const fromExcess = toExcess;
    toExcess = side * planeExcess(plane, to);
    if (fromExcess <= epsilon) kept.push(from);
    if (rim && Math.abs(fromExcess) <= epsilon) addDistinct(rim, from);
    if ((fromExcess < -epsilon && toExcess > epsilon) || (fromExcess > epsilon && toExcess < -epsilon)) {
      const crossing = vecLerp(from, to, fromExcess / (fromExcess - toExcess));
      kept.push(rim ? addDistinct(rim, crossing) : crossing);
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

/** The excess of the cell's corner that lies farthest outside a plane (`side` 1) or deepest inside it (-1). */
function cellExcess(plane: Plane, x: number, y: number, z: number, side: 1 | -1): number {
  const { nx, ny, nz, d } = plane;
  const atCentre = nx * (x + 0.5) + ny * (y + 0.5) + nz * (z + 0.5) - d;
  return atCentre + (side * (Math.abs(nx) + Math.abs(ny) + Math.abs(nz))) / 2;
}

function cubeFaces(x: number, y: number, z: number): Face[] {
  // Each corner is named by its offsets along x, y and z.
  const c000: Vec3 = [x, y, z];
  const c001: Vec3 = [x, y, z + 1];
  const c010: Vec3 = [x, y + 1, z];
  const c011: Vec3 = [x, y + 1, z + 1];
  const c100: Vec3 = [x + 1, y, z];
  const c101: Vec3 = [x + 1, y, z + 1];
  const c110: Vec3 = [x + 1, y + 1, z];
  const c111: Vec3 = [x + 1, y + 1, z + 1];
  return [
    { n: east, p: [c100, c110, c111, c101], surface: undefined },
    { n: west, p: [c001, c011, c010, c000], surface: undefined },
    { n: up, p: [c010, c011, c111, c110], surface: undefined },
    { n: down, p: [c001, c000, c100, c101], surface: undefined },
    { n: south, p: [c101, c111, c011, c001], surface: undefined },
    { n: north, p: [c000, c010, c110, c100], surface: undefined },
  ];
}

/** Whether all points lie on one side of a plane, and none on it. */
function isClearOf(points: readonly Vec3[], plane: Plane, side: 1 | -1): boolean {
  for (const point of points) if (side * planeExcess(plane, point) >= -epsilon) return false;
  return true;
}

/** Adds a point unless the list has it already, and gives the list's own. */
function addDistinct(points: Vec3[], point: Vec3): Vec3 {
  for (const known of points) {
    const distanceSquared = (known[0] - point[0]) ** 2 + (known[1] - point[1]) ** 2 + (known[2] - point[2]) ** 2;
    if (distanceSquared < epsilon * epsilon) return known;
  }
  points.push(point);
  return point;
}

function liesInPlane(face: Face, plane: Plane, normal: Vec3): boolean {
  return (
    vecDot(face.n, normal) > 1 - epsilon && face.p.every((point) => Math.abs(planeExcess(plane, point)) <= epsilon)
  );
}

/** The points of a flat convex outline, counter-clockwise around its normal. */
function sortAround(points: readonly Vec3[], normal: Vec3): Vec3[] {
  const centre = centroid(points);
  const [first, second] = axesAcross(normal);
  const sorted = points.slice();
  const angles: number[] = [];
  // By insertion: an outline has a handful of points, and the built-in sort costs more than all the clipping.
  for (const point of points) {
    const offset = vecSub(point, centre);
    const angle = Math.atan2(vecDot(offset, second), vecDot(offset, first));
    let place = angles.length;
    for (; place > 0 && angles[place - 1] > angle; place--) {
      angles[place] = angles[place - 1];
      sorted[place] = sorted[place - 1];
    }
    angles[place] = angle;
    sorted[place] = point;
  }
  return sorted;
}
