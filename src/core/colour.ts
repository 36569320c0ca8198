// Colours are written as "#rrggbb". Tiles want them as bytes; models and tints as linear light.

export type Rgb = readonly [r: number, g: number, b: number];

/** The three bytes, 0 to 255. */
export function hexToRgb(hex: string): [r: number, g: number, b: number] {
  const packed = Number.parseInt(hex.slice(1), 16);
  return [(packed >> 16) & 255, (packed >> 8) & 255, packed & 255];
}

/** Linear light, 0 to 1. */
export function hexToLinear(hex: string): [r: number, g: number, b: number] {
  const [r, g, b] = hexToRgb(hex);
  return [(r / 255) ** 2.2, (g / 255) ** 2.2, (b / 255) ** 2.2];
}

/** A list of "#rrggbb" colours parted by spaces, in linear light. */
export function palette(colours: string): readonly Rgb[] {
  return colours.split(" ").map(hexToLinear);
}

/** From `from` at 0 to `to` at 1, channel by channel. */
export function mixRgb(from: Rgb, to: Rgb, t: number): [r: number, g: number, b: number] {
  return [from[0] + (to[0] - from[0]) * t, from[1] + (to[1] - from[1]) * t, from[2] + (to[2] - from[2]) * t];
}

export function scaleRgb(colour: Rgb, factor: number): [r: number, g: number, b: number] {
  return [colour[0] * factor, colour[1] * factor, colour[2] * factor];
}

/** How bright a linear colour looks. */
export function colourLuma(colour: Rgb): number {
  return 0.3 * colour[0] + 0.55 * colour[1] + 0.15 * colour[2];
}
