// The curves that a recipe draws with: outlines along the body, and paths in space.

import { lerp } from "../../../core/math";
import { type Vec3, vecLerp } from "../../../core/vec";
import { sampleAlong } from "../../kit/outlines";

/** With z rising. */
export type ControlPoints = readonly (readonly [z: number, value: number])[];

export type FishCurve = (at: number) => number;

/**
 * A smooth curve through the points that never leaves the range of two neighbours, so that a given peak is the peak
 * and a thin tail keeps its width. Beyond its ends it holds their values.
 */
export function profileCurve(points: ControlPoints): FishCurve {
  const stations = points.map(([z]) => z);
  const values = points.map(([, value]) => value);
  const slopes = points.map((_, index) => slopeAt(points, index));
  const last = points.length - 1;
  return (z) => {
    if (z <= stations[0]) return values[0];
    if (z >= stations[last]) return values[last];
    let at = 0;
    while (z > stations[at + 1]) at++;
    const length = stations[at + 1] - stations[at];
    const t = (z - stations[at]) / length;
    const rise = values[at + 1] - values[at];
    const bow = (1 - t) * (slopes[at] * length - rise) - t * (slopes[at + 1] * length - rise);
    return values[at] + t * rise + t * (1 - t) * bow;
  };
}

/** Level at a peak; elsewhere a harmonic mean of the two chords, which is never steep enough to overshoot. */
function slopeAt(points: ControlPoints, index: number): number {
  const run = (from: number) => points[from + 1][0] - points[from][0];
  const chord = (from: number) => (points[from + 1][1] - points[from][1]) / run(from);
  if (points.length < 2) return 0;
  if (index === 0) return chord(0);
  if (index === points.length - 1) return chord(index - 1);
  if (chord(index - 1) * chord(index) <= 0) return 0;
  const before = run(index - 1) + 2 * run(index);
  const after = 2 * run(index - 1) + run(index);
  return (before + after) / (before / chord(index - 1) + after / chord(index));
}

export function bezierPoints(controls: readonly Vec3[], segments = 10): Vec3[] {
  return sampleAlong(segments + 1, (t) => {
    const points = [...controls];
    for (let left = points.length - 1; left > 0; left--) {
      for (let index = 0; index < left; index++) points[index] = vecLerp(points[index], points[index + 1], t);
    }
    return points[0];
  });
}

/** A fin's height that runs straight from its first root to its last. */
export function sloping(first: number, last = first): FishCurve {
  return (t) => lerp(first, last, t);
}

/** Half a sine wave: 0 at 0 and at 1, and 1 midway. */
export function hump(t: number): number {
  return Math.sin(Math.PI * t);
}
