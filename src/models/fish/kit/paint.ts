// What a skin is painted with: a base colour, markings laid over it in order, and the masks that place them.
import type { Rgb } from "../../../core/colour";
import { smoothstep } from "../../../core/math";
import { type FishColour, mixPaint, toColour } from "./colours";

/** A colour, and how much of it covers what lies below. */
export type Marking = readonly [colour: FishColour, strength: number];

export function layered(base: FishColour, ...markings: readonly Marking[]): Rgb {
  let colour = toColour(base);
  for (const [over, strength] of markings) if (strength !== 0) colour = mixPaint(colour, over, strength);
  return colour;
}

/** 1 up to `edge0` and 0 from `edge1` on: where a marking ends, or the rim of a dot. */
export function fadeOut(edge0: number, edge1: number, x: number): number {
  return 1 - smoothstep(edge0, edge1, x);
}

/** Rises over the first two edges and falls over the last two. */
export function plateau(from0: number, from1: number, to0: number, to1: number, x: number): number {
  return smoothstep(from0, from1, x) * fadeOut(to0, to1, x);
}

/** A line: 1 within `edge0` of zero, and 0 from `edge1` on. */
export function band(x: number, edge0: number, edge1: number): number {
  return fadeOut(edge0, edge1, Math.abs(x));
}

/** A sine between 0 and 1, for bars. */
export function unitSine(angle: number): number {
  return 0.5 + 0.5 * Math.sin(angle);
}
