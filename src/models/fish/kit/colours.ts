// A fish is painted and recoloured in display values, as its colours are written. Only a finished vertex is linear.
import { colourLuma, hexToRgb, mixRgb, type Rgb } from "../../../core/colour";
import type { FishVariant } from "../../../core/fish/species-types";
import { smoothstep } from "../../../core/math";

/** "#rrggbb", or three fractions. */
export type FishColour = string | Rgb;

const parsedColours = new Map<string, Rgb>();

export function hexToUnit(hex: string): Rgb {
  const [r, g, b] = hexToRgb(hex);
  return [r / 255, g / 255, b / 255];
}

/** A text is parsed once; all callers share the answer. */
export function toColour(colour: FishColour): Rgb {
  if (typeof colour !== "string") return colour;
  let parsed = parsedColours.get(colour);
  if (!parsed) {
    parsed = hexToUnit(colour);
    parsedColours.set(colour, parsed);
  }
  return parsed;
}

export function gammaToLinear(colour: Rgb): Rgb {
  return [colour[0] ** 2.2, colour[1] ** 2.2, colour[2] ** 2.2];
}

export function mixPaint(from: FishColour, to: FishColour, t: number): Rgb {
  return mixRgb(toColour(from), toColour(to), t);
}

/** Three of them map brightness to a ramp of their own, so that a species keeps its pattern and loses its hues. */
export const fishVariants: ReadonlyMap<string, (colour: Rgb) => Rgb> = new Map<FishVariant, (colour: Rgb) => Rgb>([
  ["albino", albino],
  ["golden", golden],
  ["blue", (colour) => mixPaint("#12324f", "#aed4ea", smoothstep(0.03, 0.75, colourLuma(colour)))],
  ["tiger", (colour) => mixPaint(colour, "#c8c08a", 0.35)],
]);

export const variantEyes: ReadonlyMap<string, { iris: string; pupil: string }> = new Map([
  ["albino", { iris: "#d02838", pupil: "#6a0a14" }],
]);

function albino(colour: Rgb): Rgb {
  const luma = colourLuma(colour);
  return mixPaint(mixPaint("#c77a70", "#eab2a4", smoothstep(0, 0.12, luma)), "#fcf3ec", smoothstep(0.1, 0.55, luma));
}

function golden(colour: Rgb): Rgb {
  const luma = colourLuma(colour);
  return mixPaint(mixPaint("#6e2a06", "#e88a14", smoothstep(0, 0.16, luma)), "#ffe07a", smoothstep(0.2, 0.75, luma));
}
