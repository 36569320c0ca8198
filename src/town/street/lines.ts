// Lines on the ground, as lanes and foot paths use them: thinning, measuring, moving sideways, and finding the way
// along them. The right-hand side of a direction (x, z) is `perp2` of it, (-z, x).

import type { MeasuredLine } from "../../api/street";
import type { Path, Point } from "../../core/geometry";
import { planeLength, segmentFraction } from "../../core/geometry";
import { clamp, lerp } from "../../core/math";

/** Shared by every call of `headingAt`. */
const behind: LinePoint = [0, 0, 0];
const before: LinePoint = [0, 0, 0];

/** A point of a line, with the index of the segment that it lies on. */
export type LinePoint = [x: number, z: number, segment: number];

type Spot = Path[number];

export function perp2([x, z]: Point): Point {
  return [-z, x];
}

export function dot2(a: Spot, b: Spot): number {
  return a[0] * b[0] + a[1] * b[1];
}

export function distance2(a: Spot, b: Spot): number {
  return planeLength(b[0] - a[0], b[1] - a[1]);
}

/** The direction from one point to another; (0, 0) when they are the same. */
export function unitDir2(from: Spot, to: Spot): Point {
  const length = distance2(from, to) || 1;
  return [(to[0] - from[0]) / length, (to[1] - from[1]) / length];
}

export function moved2(point: Spot, direction: Point, metres: number): Point {
  return [point[0] + direction[0] * metres, point[1] + direction[1] * metres];
}

/** A copy without the points that lie within `spacing` of the last one kept. */
export function dropClosePoints(points: Path, spacing = 0.3): Point[] {
  const kept: Point[] = [];
  for (const point of points) {
    if (kept.length === 0 || distance2(kept[kept.length - 1], point) > spacing) kept.push([point[0], point[1]]);
  }
  return kept;
}

/** A line needs two points: a lone one gets a second, a centimetre away. */
export function atLeastASegment(points: Path): Point[] {
  if (points.length > 1) return points.map((point) => [point[0], point[1]]);
  const [x, z] = points[0] ?? [0, 0];
  // biome-ignore format: table
  return [[x, z], [x + 0.01, z]];
}

export function cumulativeLengths(points: Path): number[] {
  const lengths = [0];
  for (let i = 1; i < points.length; i++) lengths.push(lengths[i - 1] + distance2(points[i - 1], points[i]));
  return lengths;
}

export function measureLine(pts: Point[]): MeasuredLine {
  const cum = cumulativeLengths(pts);
  return { pts, cum, len: cum[cum.length - 1] };
}

/** In a rising list, the last entry that is at most `value`, but never the very last. */
export function bracketOf(rising: ArrayLike<number>, value: number): number {
  let low = 0;
  let high = rising.length - 1;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (rising[middle] <= value) low = middle;
    else high = middle;
  }
  return low;
}

/** The point `s` metres along a line, written into `out`. */
export function lanePointAt({ pts, cum, len }: MeasuredLine, s: number, out: LinePoint = [0, 0, 0]): LinePoint {
  const along = clamp(s, 0, len);
  const i = bracketOf(cum, along);
  const length = cum[i + 1] - cum[i];
  const t = length < 1e-6 ? 0 : (along - cum[i]) / length;
  out[0] = lerp(pts[i][0], pts[i + 1][0], t);
  out[1] = lerp(pts[i][1], pts[i + 1][1], t);
  out[2] = i;
  return out;
}

/** The unit direction of the chord between two places on a line, written into `out`. */
export function headingAt(line: MeasuredLine, from: number, to: number, out: Point): Point {
  lanePointAt(line, from, behind);
  lanePointAt(line, to, before);
  const length = distance2(behind, before) || 1;
  out[0] = (before[0] - behind[0]) / length;
  out[1] = (before[1] - behind[1]) / length;
  return out;
}

/** The line moved to its right, with mitred corners. */
export function offsetPolyline(points: Path, distance: number): Point[] {
  const last = points.length - 1;
  const normalOf = (segment: number) => perp2(unitDir2(points[segment], points[segment + 1]));
  return points.map((point, i) => {
    const incoming = normalOf(Math.max(0, i - 1));
    const outgoing = normalOf(Math.min(last - 1, i));
    const sum = moved2(incoming, outgoing, 1);
    const length = planeLength(sum[0], sum[1]);
    const normal: Point = length < 0.001 ? incoming : [sum[0] / length, sum[1] / length];
    return moved2(point, normal, distance / Math.max(0.4, dot2(normal, incoming)));
  });
}

/** The first place in the `window` metres after `from` where a line passes within `radius` of a point; else Infinity. */
export function lanePassesNear(
  { pts, cum }: MeasuredLine,
  from: number,
  window: number,
  x: number,
  z: number,
  radius: number,
): number {
  const to = from + window;
  for (let i = bracketOf(cum, from); i < pts.length - 1 && cum[i] <= to; i++) {
    const a = pts[i];
    const b = pts[i + 1];
    const t = segmentFraction(x, z, a[0], a[1], b[0], b[1]);
    const s = lerp(cum[i], cum[i + 1], t);
    if (s >= from && s <= to && planeLength(lerp(a[0], b[0], t) - x, lerp(a[1], b[1], t) - z) <= radius) return s;
  }
  return Infinity;
}
