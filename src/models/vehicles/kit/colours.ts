// The colours that all vehicles share, in linear light. A component above 1 reads brighter than white.
import { hexToLinear, mixRgb, type Rgb } from "../../../core/colour";
import { smoothstep } from "../../../core/math";
import { modelParts } from "../../kit/parts";
import { type Colour, grey, shadeColour } from "../../kit/shading";

/** What takes an instance's tint is painted with this. */
export const paintBase = grey(0.93);
export const underbody = "#1d1e20";
export const blackTrim = "#26272a";
export const tyreBlack = "#1c1c1e";
/** Tread bars, mud flaps, grips. */
export const rubber = "#1a1a1c";
export const glassDark = hexToLinear("#1e2833");
export const glassLight = hexToLinear("#6f8496");
export const chrome: Rgb = [1, 1.02, 1.06];
export const silver: Rgb = [0.86, 0.88, 0.9];
export const headlight: Rgb = [1.8, 1.72, 1.45];
export const tailLight: Rgb = [1.25, 0.1, 0.08];
export const amber: Rgb = [1.5, 0.62, 0.08];
export const warningRed: Rgb = [1.6, 0.12, 0.1];

/** Bare steel, darker below 1 and brighter above. */
export function steel(brightness = 1): Rgb {
  return shadeColour("#9ea3a8", brightness);
}

/** A colour that changes with a vertex's height. */
export type Gradient = (y: number) => Rgb;

/** What a surface is covered with: its colour and its part id. */
export type Finish = readonly [colour: Colour | Gradient, part: number];

export const tintedPaint: Finish = [paintBase, modelParts.tinted];

/** A finish that no tint changes. */
export function fixedFinish(colour: Colour | Gradient): Finish {
  return [colour, modelParts.still];
}

/** Glass is dark at `y0` and lighter toward `y1`, where it mirrors the sky. */
export function glassGradient(y0: number, y1: number): Gradient {
  return (y) => mixRgb(glassDark, glassLight, 0.55 * smoothstep(y0, y1, y));
}
