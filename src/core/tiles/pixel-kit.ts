// The kit that tiles are painted with. No texture is stored anywhere: a painter draws its 16 x 16 pixels at start-up
// from the generator that it is handed, so the order of its draws is part of the picture.
import { hexToRgb, type Rgb } from "../colour";
import type { Rng } from "../rng";

export const tileSize = 16;
const lastPixel = tileSize - 1;

/** RGBA, row by row from the top left. The array clamps and rounds, so painters store unclamped products. */
export type TilePixels = Uint8ClampedArray<ArrayBuffer>;

export type Painter = (px: TilePixels, rng: Rng) => void;

export type PainterTable = Record<string, Painter>;

/** "#rrggbb", or three channels from 0 to 255. */
export type Colour = string | Rgb;

/** Both ends are included. */
export type Span = readonly [first: number, last: number];

export const wholeTile: Span = [0, lastPixel];

const parsedColours = new Map<string, Rgb>();

function toRgb(colour: Colour): Rgb {
  if (typeof colour !== "string") return colour;
  let rgb = parsedColours.get(colour);
  if (!rgb) {
    rgb = hexToRgb(colour);
    parsedColours.set(colour, rgb);
  }
  return rgb;
}

/** A transparent black tile. */
export function newTilePixels(): TilePixels {
  return new Uint8ClampedArray(tileSize * tileSize * 4);
}

/** Pixels outside the tile are dropped. */
export function setPixel(px: TilePixels, x: number, y: number, colour: Colour, alpha = 255): void {
  setShade(px, x, y, colour, 1, alpha);
}

/** Writes the colour times `factor`. Pixels outside the tile are dropped. */
export function setShade(px: TilePixels, x: number, y: number, colour: Colour, factor: number, alpha = 255): void {
  if (x < 0 || x > lastPixel || y < 0 || y > lastPixel) return;
  const rgb = toRgb(colour);
  const at = (y * tileSize + x) * 4;
  px[at] = rgb[0] * factor;
  px[at + 1] = rgb[1] * factor;
  px[at + 2] = rgb[2] * factor;
  px[at + 3] = alpha;
}

/** `setShade` for materials, which repeat: a pixel beyond one edge comes in at the other. */
export function setWrapped(px: TilePixels, x: number, y: number, colour: Colour, factor: number, alpha = 255): void {
  setShade(px, x & lastPixel, y & lastPixel, colour, factor, alpha);
}

export function getPixel(px: TilePixels, x: number, y: number): [r: number, g: number, b: number, a: number] {
  const at = (y * tileSize + x) * 4;
  return [px[at], px[at + 1], px[at + 2], px[at + 3]];
}

/** A pixel's colour without its alpha. */
export function colourAt(px: TilePixels, x: number, y: number): Rgb {
  const [r, g, b] = getPixel(px, x, y);
  return [r, g, b];
}

export function scaleColor(colour: Colour, factor: number): Rgb {
  const [r, g, b] = toRgb(colour);
  return [r * factor, g * factor, b * factor];
}

export function mixColor(from: Colour, to: Colour, t: number): Rgb {
  const a = toRgb(from);
  const b = toRgb(to);
  return [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t, a[2] + (b[2] - a[2]) * t];
}

/** A factor from `least` up to `least + spread`; takes one draw. */
export function shade(rng: Rng, least: number, spread: number): number {
  return least + rng() * spread;
}

/** Visits a rectangle row by row. */
export function forArea(columns: Span, rows: Span, visit: (x: number, y: number) => void): void {
  for (let y = rows[0]; y <= rows[1]; y++) {
    for (let x = columns[0]; x <= columns[1]; x++) visit(x, y);
  }
}

/** Visits every pixel row by row. */
export function forTile(visit: (x: number, y: number) => void): void {
  forArea(wholeTile, wholeTile, visit);
}

/** Fills a rectangle, or with a plain number for a span one row or column, in one flat colour. */
export function fillArea(px: TilePixels, columns: Span | number, rows: Span | number, colour: Colour): void {
  forArea(toSpan(columns), toSpan(rows), (x, y) => setPixel(px, x, y, colour));
}

/** `fillArea` with a `shade` drawn for each pixel. */
export function fillShaded(
  px: TilePixels,
  rng: Rng,
  columns: Span | number,
  rows: Span | number,
  colour: Colour,
  least: number,
  spread: number,
): void {
  forArea(toSpan(columns), toSpan(rows), (x, y) => setShade(px, x, y, colour, shade(rng, least, spread)));
}

function toSpan(span: Span | number): Span {
  return typeof span === "number" ? [span, span] : span;
}

/** Fills the tile, each pixel up to `amplitude` lighter or darker. */
export function fillNoisy(px: TilePixels, colour: Colour, rng: Rng, amplitude: number): void {
  forTile((x, y) => setShade(px, x, y, colour, 1 + (rng() - 0.5) * 2 * amplitude));
}

export function speckle(px: TilePixels, rng: Rng, colours: readonly Colour[], chance: number): void {
  forTile((x, y) => {
    if (rng() < chance) setShade(px, x, y, rng.pick(colours), shade(rng, 0.95, 0.1));
  });
}

function clearPixels(px: TilePixels): void {
  px.fill(0);
}

/** Paints on a transparent tile. */
export function paintCleared(px: TilePixels, rng: Rng, paint: Painter): void {
  clearPixels(px);
  paint(px, rng);
}

/** A line upward from (x, yFoot) whose top is about `lean` pixels to the side. */
export function drawStalk(
  px: TilePixels,
  x: number,
  yFoot: number,
  height: number,
  colour: Colour,
  rng: Rng,
  lean = 0,
): void {
  for (let i = 0; i < height; i++) {
    setShade(px, Math.round(x + (lean * i) / height), yFoot - i, colour, shade(rng, 0.8, 0.35));
  }
}

/** Whether a pixel lies within `width` pixels of the tile's edge. */
export function inBorder(x: number, y: number, width = 1): boolean {
  return x < width || y < width || x > lastPixel - width || y > lastPixel - width;
}

/** The outermost ring of pixels. */
export function drawFrame(px: TilePixels, colour: Colour): void {
  forTile((x, y) => {
    if (inBorder(x, y)) setPixel(px, x, y, colour);
  });
}
