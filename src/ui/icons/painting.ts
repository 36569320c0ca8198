// The three ways to paint an icon of 16 x 16 pixels: a character grid, a list of rectangles, or a block's tile.

import type { Rgb } from "../../core/colour";
import { tileAtlas, tileLayerOf } from "../../core/tiles/atlas";

const iconSize = 16;

/** Sixteen rows of sixteen characters. A character with a colour in the palette paints its pixel. */
export interface GridArt {
  palette: Readonly<Record<string, string | undefined>>;
  rows: readonly string[];
}

export type Fill = (x: number, y: number, width: number, height: number, colour: string) => void;
/** Paints by calling `fill`, later rectangles over earlier ones. */
export type RectRecipe = (fill: Fill) => void;

/** The recipe that paints these rectangles. */
export function rects(...rectangles: Parameters<Fill>[]): RectRecipe {
  return (fill) => {
    for (const rectangle of rectangles) fill(...rectangle);
  };
}

function iconCanvas(size = iconSize): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = canvas.height = size;
  return canvas;
}

function contextOf(canvas: HTMLCanvasElement): CanvasRenderingContext2D {
  // Every icon is read back at once, which from a canvas on the GPU would wait for the frame being drawn.
  const context = canvas.getContext("2d", { willReadFrequently: true });
  if (!context) throw new Error("The page has no 2D canvas to draw item icons on.");
  return context;
}

/** Paints a recipe on a new canvas, or over what a given one holds. */
export function drawRects(recipe: RectRecipe, canvas = iconCanvas()): HTMLCanvasElement {
  const context = contextOf(canvas);
  recipe((x, y, width, height, colour) => {
    context.fillStyle = colour;
    context.fillRect(x, y, width, height);
  });
  return canvas;
}

export function drawGrid({ rows, palette }: GridArt): HTMLCanvasElement {
  return drawRects((fill) => {
    for (const [y, row] of rows.entries()) {
      for (const [x, character] of [...row].entries()) {
        const colour = palette[character];
        if (colour) fill(x, y, 1, 1, colour);
      }
    }
  });
}

export function blockIcon(tileName: string): HTMLCanvasElement {
  const layer = tileLayerOf(tileName);
  if (layer === undefined) throw new Error(`There is no tile "${tileName}" to make an icon of.`);
  const canvas = iconCanvas();
  const context = contextOf(canvas);
  const image = context.createImageData(iconSize, iconSize);
  image.data.set(tileAtlas[layer].px);
  context.putImageData(image, 0, 0);
  return canvas;
}

/** The brightness at which a tinted pixel takes exactly the tint. */
const tintMidpoint = 170;

/** A copy in which the pixels that pass the test take the tint and keep their shading. */
export function tintIcon(
  source: HTMLCanvasElement,
  test: (r: number, g: number, b: number) => boolean,
  tint: Rgb,
): HTMLCanvasElement {
  const image = contextOf(source).getImageData(0, 0, iconSize, iconSize);
  const { data } = image;
  for (let i = 0; i < data.length; i += 4) {
    if (data[i + 3] === 0 || !test(data[i], data[i + 1], data[i + 2])) continue;
    const brightness = (data[i] + data[i + 1] + data[i + 2]) / 3 / tintMidpoint;
    for (let channel = 0; channel < 3; channel++) data[i + channel] = Math.round(tint[channel] * brightness);
  }
  const canvas = iconCanvas();
  contextOf(canvas).putImageData(image, 0, 0);
  return canvas;
}

/** The address of a PNG of twice the size, each pixel a sharp block. */
export function iconDataUrl(icon: HTMLCanvasElement): string {
  const canvas = iconCanvas(2 * iconSize);
  const context = contextOf(canvas);
  context.imageSmoothingEnabled = false;
  context.drawImage(icon, 0, 0, canvas.width, canvas.height);
  return canvas.toDataURL("image/png");
}
