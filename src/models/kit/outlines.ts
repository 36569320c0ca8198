// Closed loops in the plane, and the rings in space that lofts are made of.
import { lerp, twoPi } from "../../core/math";
import { valueNoise3 } from "../../core/noise";
import type { Vec3 } from "../../core/vec";
import type { Axis, Vec2 } from "./frames";

/** A closed loop: the last point joins the first. */
export type Outline = readonly Vec2[];

/** A closed loop in space. */
export type Ring = readonly Vec3[];

/** A factor on a ring's radius, by the angle round it and its place along the axis. */
export type RingShape = (angle: number, along: number) => number;

/** The list of `make`(0) to `make`(count - 1). */
export function listOf<T>(count: number, make: (index: number) => T): T[] {
  const list: T[] = [];
  for (let index = 0; index < count; index++) list.push(make(index));
  return list;
}

/** Lays an outline across an axis. Its (u, v) is (x, y) on "z", (x, z) on "y" and (z, y) on "x". */
export function polygonOnAxis(outline: Outline, axis: Axis, at: number): Vec3[] {
  if (axis === "z") return outline.map((point) => [point[0], point[1], at]);
  if (axis === "y") return outline.map((point) => [point[0], at, point[1]]);
  return outline.map((point) => [at, point[1], point[0]]);
}

export function horizontalRing(
  cx: number,
  cz: number,
  radius: number,
  y: number,
  count: number,
  shape?: RingShape,
): Vec3[] {
  return listOf(count, (k): Vec3 => {
    const angle = (twoPi * k) / count;
    const reach = shape ? radius * shape(angle, y) : radius;
    return [cx + reach * Math.cos(angle), y, cz + reach * Math.sin(angle)];
  });
}

/** Counter-clockwise from the (u1, v0) corner. `r0` rounds the two corners on the v0 side, `r1` the others. */
export function roundedRectOutline(
  u0: number,
  v0: number,
  u1: number,
  v1: number,
  r0: number,
  r1 = r0,
  steps = 4,
): Vec2[] {
  const outline: Vec2[] = [];
  const addCorner = (u: number, v: number, radius: number, startAngle: number) => {
    if (radius === 0) outline.push([u, v]);
    for (let k = 0; radius > 0 && k <= steps; k++) {
      const angle = startAngle + (k / steps) * (Math.PI / 2);
      outline.push([u + radius * Math.cos(angle), v + radius * Math.sin(angle)]);
    }
  };
  const low = Math.max(0, r0);
  const high = Math.max(0, r1);
  addCorner(u1 - low, v0 + low, low, -Math.PI / 2);
  addCorner(u1 - high, v1 - high, high, 0);
  addCorner(u0 + high, v1 - high, high, Math.PI / 2);
  addCorner(u0 + low, v0 + low, low, Math.PI);
  return outline;
}

/** 1 when the outline runs counter-clockwise, else -1. */
export function outlineWinding(outline: Outline): number {
  let doubleArea = 0;
  for (let k = 0; k < outline.length; k++) {
    const next = outline[(k + 1) % outline.length];
    doubleArea += outline[k][0] * next[1] - next[0] * outline[k][1];
  }
  return doubleArea < 0 ? -1 : 1;
}

/** The outward unit normal of the chord from one point to another, for an outline of this winding. */
export function chordNormal(from: Vec2, to: Vec2, winding: number): Vec2 {
  const du = to[0] - from[0];
  const dv = to[1] - from[1];
  const scale = winding / (Math.sqrt(du * du + dv * dv) || 1);
  return [dv * scale, -du * scale];
}

/** The outward unit normal at each point. */
export function outlineNormals(outline: Outline): Vec2[] {
  const count = outline.length;
  const winding = outlineWinding(outline);
  return outline.map((_, k) => chordNormal(outline[(k + count - 1) % count], outline[(k + 1) % count], winding));
}

/** Each point moved outward; inward for a negative distance. */
export function offsetOutline(outline: Outline, distance: number): Vec2[] {
  const normals = outlineNormals(outline);
  return outline.map(([u, v], k) => [u + normals[k][0] * distance, v + normals[k][1] * distance]);
}

/** The outline scaled about the origin. */
export function scaleOutline(outline: Outline, scaleU: number, scaleV = scaleU): Vec2[] {
  return outline.map(([u, v]) => [u * scaleU, v * scaleV]);
}

/** Each edge split into equal pieces of about `step`; the corners stay. */
export function resampleOutline(outline: Outline, step: number): Vec2[] {
  return outline.flatMap(([u0, v0], k) => {
    const [u1, v1] = outline[(k + 1) % outline.length];
    const pieces = Math.max(1, Math.round(Math.hypot(u1 - u0, v1 - v0) / step));
    return listOf(pieces, (piece): Vec2 => [lerp(u0, u1, piece / pieces), lerp(v0, v1, piece / pieces)]);
  });
}

/** A circle whose radius wobbles by up to half of `amount` either way. */
export function noisyCircle(
  cx: number,
  cz: number,
  radius: number,
  count: number,
  phase = 0,
  amount = 0,
  seed = 0,
): Vec2[] {
  return listOf(count, (k): Vec2 => {
    const angle = phase + (twoPi * k) / count;
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const reach = radius * (1 + amount * (valueNoise3(2 * cos + seed, 2 * sin, seed) - 0.5));
    return [cx + reach * cos, cz + reach * sin];
  });
}

/** `count` values of `make` at even steps from 0 to 1, both included. */
export function sampleAlong<T>(count: number, make: (t: number) => T): T[] {
  return listOf(count, (index) => make(index / (count - 1)));
}
