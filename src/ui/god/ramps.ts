// The colour ramps of the map layers, for the overlay on the ground and for its legend alike.

import type { GridView } from "../../api/weather";
import type { Rgb } from "../../core/colour";
import { hexToRgb } from "../../core/colour";
import { ownValue } from "../../core/json";
import { clamp01, lerp, numOrZero } from "../../core/math";

/** Stops, evenly spaced from 0 to 1. */
// biome-ignore format: table
const colorRamps: Readonly<Record<string, readonly string[]>> = {
  heat: ["#1b2a3a", "#2f6e5a", "#c9b74a", "#e4833c", "#d2453c", "#7d1d4a"],
  cool: ["#1a1f2b", "#23405e", "#2f6fa0", "#5aa7d6", "#bfe3f5"],
  diverge: ["#2c5d9b", "#6fa8d6", "#e8e4d8", "#e59a5a", "#c2402e"],
  green: ["#2a2016", "#5b5a2a", "#6f8f3a", "#3f9f4e", "#1f6b3a"],
};

const overlayAlpha = 230;

export function rampGradient(name: string): string {
  const stops = rampNamed(name).map(
    (stop, index, { length }) => `${stop} ${Math.round((index / (length - 1)) * 100)}%`,
  );
  return `linear-gradient(90deg, ${stops.join(", ")})`;
}

/** Writes one RGBA texel for each cell of a grid. */
export function paintOverlay(
  { data, min, max, colorScale }: Pick<GridView, "data" | "min" | "max" | "colorScale">,
  texels: Uint8Array,
): void {
  const stops = rampNamed(colorScale).map(hexToRgb);
  const range = max - min || 1;
  for (let cell = 0; cell < data.length; cell++) {
    sampleRamp(stops, clamp01(numOrZero((data[cell] - min) / range)), texels, cell * 4);
    texels[cell * 4 + 3] = overlayAlpha;
  }
}

function rampNamed(name: string): readonly string[] {
  return ownValue(colorRamps, name) ?? colorRamps.heat;
}

function sampleRamp(stops: readonly Rgb[], t: number, out: Uint8Array, at: number): void {
  const position = t * (stops.length - 1);
  const segment = Math.min(stops.length - 2, Math.floor(position));
  for (let channel = 0; channel < 3; channel++) {
    out[at + channel] = lerp(stops[segment][channel], stops[segment + 1][channel], position - segment);
  }
}
