// What is laid in courses: bricks, cobbles, roof shingles and paving slabs.
import { cellHash } from "../hash";
import { wrapIndex } from "../math";
import type { Rng } from "../rng";
import { forTile, type Painter, type PainterTable, setPixel, setShade, type TilePixels } from "./pixel-kit";
import { drawSeed, signedNoise } from "./tile-noise";

/** Stones eight pixels long, every other course shifted by half. Cobbles are twice as high, with chipped corners. */
function paintMasonry(px: TilePixels, seed: number, stone: string, mortar: string, cobble = false): void {
  const height = cobble ? 8 : 4;
  forTile((x, y) => {
    const course = Math.floor(y / height);
    const row = y % height;
    // Odd courses move by half a stone. The wrap gives both parts of a stone cut by the tile's
    // edge the same index, and with it the same tone.
    const shifted = wrapIndex(x + (course % 2) * 4);
    const column = shifted % 8;
    // The face of a cobble is seven pixels square. Its top left and bottom right corners turn to
    // mortar.
    const chipped = cobble && ((column === 0 && row === 0) || (column === 6 && row === height - 2));
    if (row === height - 1 || column === 7 || chipped) {
      setShade(px, x, y, mortar, 0.985 + signedNoise(x, y, seed) * 0.055);
      return;
    }
    // One hash for the whole stone, from 0.96 to 1.03, so neighbours differ while each stone keeps
    // an even tone.
    let factor = 0.96 + cellHash(Math.floor(shifted / 8), course, seed) * 0.07;
    // Lit from the top left. The first test wins, so the top right and bottom left corners count
    // as lit.
    if (row === 0 || column === 0) factor += 0.045;
    else if (row === height - 2 || column === 6) factor -= 0.055;
    setShade(px, x, y, stone, factor + signedNoise(x, y, seed + 8) * 0.055);
  });
}

/**
 * The dark first column draws the gap between two shingles.
 */
const shingleColumnLight = [-0.1, 0.035, 0.045, -0.015];
/**
 * Three entries suffice: row 3 takes the factor 0.77 in `paintShingles` and never looks here.
 */
const shingleRowLight = [0.025, 0, -0.03];

/** Shingles four pixels square; the last row of a course is the shadow on the next. */
function paintShingles(px: TilePixels, seed: number, colour: string): void {
  forTile((x, y) => {
    const course = Math.floor(y / 4);
    const row = y % 4;
    const shifted = wrapIndex(x + (course % 2) * 2);
    const tone = 0.97 + cellHash(Math.floor(shifted / 4), course, seed) * 0.045;
    setShade(px, x, y, colour, row === 3 ? tone * 0.77 : tone + shingleColumnLight[shifted % 4] + shingleRowLight[row]);
  });
}

function paintSlabs(px: TilePixels, seed: number): void {
  forTile((x, y) => {
    // One slab fills the tile, with joints only at the right and the bottom; the neighbouring
    // tiles supply the other two sides.
    if (x === 15 || y === 15) setPixel(px, x, y, "#96938b");
    else setShade(px, x, y, "#a9a69e", 1 + signedNoise(x, y, seed) * 0.045 + (x === 0 || y === 0 ? 0.012 : 0));
  });
}

/**
 * Takes just a seed from the generator, so callers such as the furnace tiles can go on drawing
 * from it for their own details.
 */
export function paintCobble(px: TilePixels, rng: Rng): void {
  paintMasonry(px, drawSeed(rng), "#858580", "#696963", true);
}

function bricks(stone: string, mortar: string): Painter {
  return (px, rng) => paintMasonry(px, drawSeed(rng), stone, mortar);
}

function shingles(colour: string): Painter {
  return (px, rng) => paintShingles(px, drawSeed(rng), colour);
}

export const masonryPainters: PainterTable = {
  brick: bricks("#9a4a3a", "#b0a89a"),
  stone_brick: bricks("#8d8d8a", "#6c6c6a"),
  dark_brick: bricks("#523a34", "#8c847c"),
  cobble: paintCobble,
  roof_dark: shingles("#44484f"),
  roof_red: shingles("#8e3c2e"),
  roof_blue: shingles("#3e5f86"),
  roof_green: shingles("#4c6b45"),
  roof_teal: shingles("#3f7f7c"),
  sidewalk: (px, rng) => paintSlabs(px, drawSeed(rng)),
};
