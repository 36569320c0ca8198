// Lines and fin patterns that many species share.
import { smoothstep } from "../../../core/math";
import { valueNoiseOctave } from "../../../core/noise";
import type { SkinPoint } from "../kit/body";
import { type FishColour, mixPaint } from "../kit/colours";
import { cellNoise, fractalNoise, sineHash } from "../kit/noise";
import { band, fadeOut } from "../kit/paint";
import type { FinPainter } from "../parts/fin";

type Flank = Pick<SkinPoint, "z" | "h">;

/** The edge of a gill cover: at `zg` on the centre line, bowing back by `bend` toward the back and the belly. */
export function gillArc({ z, h }: Flank, zg: number, bend: number, inner = 0.003, outer = 0.007): number {
  return band(z - (zg - bend * h * h), inner, outer);
}

/** A `gillArc` that fades toward the back and the belly, from the profile height `fadeFrom` on. */
export function gillEdge(point: Flank, zg: number, bend = 0.03, outer = 0.007, fadeFrom = 0.5, inner = 0.003): number {
  return gillArc(point, zg, bend, inner, outer) * band(point.h, fadeFrom, 0.9);
}

/** The gill cover of the bass and perch. */
export function gillLine(point: Flank, zg: number, bend = 0.03): number {
  return gillEdge(point, zg, bend, 0.007, 0.55);
}

export function troutGillLine(point: Flank, zg: number): number {
  return gillEdge(point, zg, 0.03, 0.006);
}

/** The gape: from the height `ys` at the snout's `zs` back to `za`, falling by `slope`, and up by `hook` at its end. */
export function mouthLine(
  { y, z }: Pick<SkinPoint, "y" | "z">,
  ys: number,
  slope: number,
  za: number,
  zs = 0.46,
  hook = 0,
): number {
  const gape = ys - slope * (zs - z) + hook * smoothstep(za + 0.03, za, z) ** 2;
  return band(y - gape, 0.0022, 0.0048) * smoothstep(za, za + 0.01, z);
}

/** Clouds on the skin, alike on both flanks: where the noise of that frequency passes from `from` to `to`. */
export function mottling({ ax, y, z }: SkinPoint, frequency: number, from: number, to: number): number {
  return smoothstep(from, to, fractalNoise(frequency * z, frequency * y, frequency * ax, 2));
}

/** Round dots, alike on both flanks, in the given share of the cells. Their rims run from `inner` to `outer`. */
export function dots({ ax, y, z }: SkinPoint, cell: number, seed: number, inner: number, outer: number, share = 1) {
  const [distance, , value] = cellNoise(z, y, ax, cell, seed);
  return value < share ? fadeOut(inner, outer, distance) : 0;
}

/** A factor on a fin's height that tears some of its rays short. */
export function raggedRay(t: number, rays: number, seed: number, depth = 0.38): number {
  return 1 - depth * smoothstep(0.45, 0.95, sineHash(Math.round(t * (rays - 1)), seed));
}

/** Lays a colour over a fin as strongly as a mask says. */
export function finMarking(
  marking: FishColour,
  mask: (point: { x: number; y: number; z: number; r: number; s: number }) => number,
): FinPainter {
  return ([x, y, z], r, s, colour) => mixPaint(colour, marking, mask({ x, y, z, r, s }));
}

/** Where the noise of that frequency and seed passes from `from` to `to`: blotches on a fin. */
export function blotches(y: number, z: number, frequency: number, seed: number, from: number, to: number): number {
  return smoothstep(from, to, valueNoiseOctave(frequency * z, frequency * y, seed));
}

/** Round spots, none at the root. */
export function finSpots(colour: FishColour, cell: number, radius: number, seed: number, strength = 0.9): FinPainter {
  return finMarking(colour, ({ x, y, z, r }) => {
    const [distance] = cellNoise(z, y, x, cell, seed);
    return strength * fadeOut(radius, 1.35 * radius, distance) * smoothstep(0.08, 0.2, r);
  });
}

/** One or two stripes along a fin's first ray. */
export function finLeadingEdge(first: FishColour, second?: FishColour): FinPainter {
  return (_point, _r, s, colour) => {
    if (s < 0.11) return mixPaint(first, colour, smoothstep(0.07, 0.11, s));
    return second && s < 0.2 ? mixPaint(second, colour, smoothstep(0.15, 0.2, s)) : colour;
  };
}
