// Plane geometry on the ground: points, rectangles, ellipses and paths, all in metres.
// x grows east and z south. A heading is atan2(dx, dz): 0 faces south, pi / 2 east.

import { clamp } from "./math";

export type Point = [x: number, z: number];

/** A point and the way that something on it faces. */
export type PathPose = [x: number, z: number, heading: number];

/** A list of points. Each may carry more behind its x and z, such as a height. */
export type Path = readonly (readonly [x: number, z: number, ...rest: number[]])[];

/** Half-open: it holds x0 <= x < x1 and z0 <= z < z1. */
export interface Rect {
  x0: number;
  z0: number;
  x1: number;
  z1: number;
}

export interface Circle {
  cx: number;
  cz: number;
  r: number;
}

/** An ellipse with the half-axes `rx` along x and `rz` along z. */
export interface Ellipse {
  cx: number;
  cz: number;
  rx: number;
  rz: number;
}

/** The point of a segment that lies nearest to some other point. */
export interface SegmentPoint {
  x: number;
  z: number;
  /** 0 at the segment's start, 1 at its end. */
  t: number;
  /** The squared distance from the point that was asked about. */
  d2: number;
}

/** The length of (dx, dz). Many times faster than `Math.hypot`, which guards against overflows that we never meet. */
export function planeLength(dx: number, dz: number): number {
  return Math.sqrt(dx * dx + dz * dz);
}

export function rectCentre({ x0, z0, x1, z1 }: Rect): Point {
  return [(x0 + x1) / 2, (z0 + z1) / 2];
}

export function inRect(rect: Rect, x: number, z: number): boolean {
  return x >= rect.x0 && x < rect.x1 && z >= rect.z0 && z < rect.z1;
}

/** Whether a cell lies in a rectangle or within `margin` cells of it. */
export function insideRect(rect: Rect, x: number, z: number, margin: number): boolean {
  return x >= rect.x0 - margin && x < rect.x1 + margin && z >= rect.z0 - margin && z < rect.z1 + margin;
}

/** Visits the columns of a rectangle, z outer and x inner. */
export function forEachColumn(rect: Rect, visit: (x: number, z: number) => void): void {
  for (let z = rect.z0; z < rect.z1; z++) {
    for (let x = rect.x0; x < rect.x1; x++) visit(x, z);
  }
}

/** The rectangle with `margin` added on every side. */
export function grownRect(rect: Rect, margin: number): Rect {
  return { x0: rect.x0 - margin, z0: rect.z0 - margin, x1: rect.x1 + margin, z1: rect.z1 + margin };
}

export function rectsOverlap(a: Rect, b: Rect): boolean {
  return a.x0 < b.x1 && a.x1 > b.x0 && a.z0 < b.z1 && a.z1 > b.z0;
}

/** What two rectangles share. It has no columns when they lie apart. */
export function sharedRect(a: Rect, b: Rect): Rect {
  return { x0: Math.max(a.x0, b.x0), z0: Math.max(a.z0, b.z0), x1: Math.min(a.x1, b.x1), z1: Math.min(a.z1, b.z1) };
}

/** The distance to the nearest cell of a rectangle, whose last cells are x1 - 1 and z1 - 1; 0 inside. */
export function rectDistance(rect: Rect, x: number, z: number): number {
  return planeLength(Math.max(rect.x0 - x, 0, x - (rect.x1 - 1)), Math.max(rect.z0 - z, 0, z - (rect.z1 - 1)));
}

/** How far a point lies inside a rectangle: the distance to its nearest side, negative outside. */
export function rectInset(rect: Rect, x: number, z: number): number {
  return Math.min(x - rect.x0, rect.x1 - x, z - rect.z0, rect.z1 - z);
}

/** The distance from an ellipse's centre in radii: 1 on its rim. `margin` widens both half-axes first. */
export function ellipseRadius(ellipse: Ellipse, x: number, z: number, margin = 0): number {
  return planeLength((x - ellipse.cx) / (ellipse.rx + margin), (z - ellipse.cz) / (ellipse.rz + margin));
}

/** Where the point nearest to (x, z) lies on the segment from A to B: 0 at A, 1 at B. */
export function segmentFraction(x: number, z: number, ax: number, az: number, bx: number, bz: number): number {
  const dx = bx - ax;
  const dz = bz - az;
  return clamp(((x - ax) * dx + (z - az) * dz) / (dx * dx + dz * dz || 1), 0, 1);
}

/** The point nearest to (x, z) on the segment from A to B. */
export function projectOnSegment(x: number, z: number, ax: number, az: number, bx: number, bz: number): SegmentPoint {
  const t = segmentFraction(x, z, ax, az, bx, bz);
  const nearX = ax + (bx - ax) * t;
  const nearZ = az + (bz - az) * t;
  return { x: nearX, z: nearZ, t, d2: (x - nearX) ** 2 + (z - nearZ) ** 2 };
}

/** The distance to the nearest point of a path. */
export function polylineDistance(x: number, z: number, points: Path): number {
  let least = Infinity;
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1];
    const to = points[i];
    least = Math.min(least, projectOnSegment(x, z, from[0], from[1], to[0], to[1]).d2);
  }
  return Math.sqrt(least);
}

/** The distance to a path's nearest point, and where that lies: the segment's index plus the fraction along it. */
export function nearestOnPolyline({ points }: { points: Path }, x: number, z: number): { d: number; at: number } {
  let least = Infinity;
  let at = 0;
  for (let i = 1; i < points.length; i++) {
    const { d2, t } = projectOnSegment(x, z, points[i - 1][0], points[i - 1][1], points[i][0], points[i][1]);
    if (d2 >= least) continue;
    least = d2;
    at = i - 1 + t;
  }
  return { d: Math.sqrt(least), at };
}

/** The smallest rectangle whose sides enclose a path. Its outermost points lie on x1 and z1. */
export function pathBounds(points: Path): Rect {
  const xs = points.map((point) => point[0]);
  const zs = points.map((point) => point[1]);
  return { x0: Math.min(...xs), z0: Math.min(...zs), x1: Math.max(...xs), z1: Math.max(...zs) };
}

export function pathLength(path: Path): number {
  let length = 0;
  for (let i = 1; i < path.length; i++) length += planeLength(path[i][0] - path[i - 1][0], path[i][1] - path[i - 1][1]);
  return length;
}

/** The point at a fraction of a path's length, with the heading of the segment it lies on. The path is not empty. */
export function pointAlongPath(path: Path, fraction: number): PathPose {
  let remaining = clamp(fraction, 0, 1) * pathLength(path);
  for (let i = 1; i < path.length; i++) {
    const from = path[i - 1];
    const dx = path[i][0] - from[0];
    const dz = path[i][1] - from[1];
    const length = planeLength(dx, dz);
    if (remaining <= length || i === path.length - 1) {
      const t = length === 0 ? 0 : Math.min(1, remaining / length);
      return [from[0] + dx * t, from[1] + dz * t, Math.atan2(dx, dz)];
    }
    remaining -= length;
  }
  return [path[0][0], path[0][1], 0];
}

/** One cell along an axis of the ground plane. */
export type Step = readonly [dx: number, dz: number];

/** Wherever a rule takes the first direction that qualifies, it tries them in this order. */
// biome-ignore format: table
export const cardinalSteps: readonly Step[] = [[1, 0], [-1, 0], [0, 1], [0, -1]];

/** The four steps between them. Generators pick by index, so this order is behaviour too. */
// biome-ignore format: table
export const diagonalSteps: readonly Step[] = [[1, 1], [-1, 1], [1, -1], [-1, -1]];

/** The yaw that turns a model's +z toward a direction. */
export function yawFromDir(dx: number, dz: number): number {
  return Math.atan2(dx, dz);
}

/** Metres to a rectangle's edges x0, z0, x1 and z1; 0 inside. `rectDistance` measures to its last cells instead. */
export function distanceToRect(rect: Rect, x: number, z: number): number {
  return planeLength(Math.max(rect.x0 - x, 0, x - rect.x1), Math.max(rect.z0 - z, 0, z - rect.z1));
}

/** The cell at a distance from a point. The angle turns from +x toward +z. */
export function cellToward([x, z]: Point, angle: number, distance: number): Point {
  return [Math.round(x + Math.cos(angle) * distance), Math.round(z + Math.sin(angle) * distance)];
}
