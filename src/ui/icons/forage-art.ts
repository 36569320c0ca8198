// Icons as rectangles: what is reeled in or picked up by the water, and the tackle made from it.

import { type Fill, type RectRecipe, rects } from "./painting";

const steel = "#b8c0c8";
const darkSteel = "#7d8790";
const shine = "#eef2f6";
const rust = "#a85a2c";

// biome-ignore format: table
export const forageItemDrawings: ReadonlyMap<string, RectRecipe> = new Map(Object.entries<RectRecipe>({
  tin_can: rects(
    [4, 4, 8, 10, steel], [10, 4, 2, 10, darkSteel], [4, 4, 8, 1, "#4a525a"], [4, 7, 8, 4, "#b84a3a"], [6, 8, 3, 2, "#e8dcc0"],
    [4, 13, 8, 1, darkSteel], [8, 11, 3, 2, rust], [4, 5, 2, 1, rust], [9, 3, 3, 1, shine], [7, 2, 3, 1, shine], [5, 1, 3, 1, shine],
  ),
  old_boot: rects(
    [3, 2, 6, 10, "#8a5e36"], [9, 8, 3, 4, "#8a5e36"], [12, 9, 2, 3, "#8a5e36"], [3, 2, 6, 1, "#b8864c"], [3, 3, 1, 9, "#6a4426"],
    [3, 12, 11, 1, "#5a5048"], [3, 13, 3, 1, "#5a5048"], [8, 13, 6, 1, "#5a5048"],
    [7, 4, 2, 1, "#e0cf98"], [7, 6, 2, 1, "#e0cf98"], [8, 8, 2, 1, "#e0cf98"], [4, 2, 1, 4, "#5aa040"], [12, 10, 2, 1, "#30241a"],
  ),
  glass_bottle: rects(
    [7, 2, 2, 4, "#6ab488"], [6, 1, 4, 1, "#9ad8b0"], [6, 6, 4, 1, "#6ab488"], [5, 7, 6, 8, "#6ab488"], [10, 7, 1, 8, "#3e8460"],
    [5, 14, 6, 1, "#3e8460"], [6, 8, 1, 5, "#d8f4e4"],
  ),
  weed_clump: rects(
    [3, 10, 10, 3, "#3e6a30"], [5, 13, 7, 1, "#5a4a2c"], [3, 6, 1, 4, "#5aa040"], [2, 4, 1, 3, "#5aa040"], [6, 6, 1, 6, "#7cb850"],
    [5, 3, 1, 4, "#7cb850"], [6, 2, 1, 2, "#7cb850"], [8, 7, 1, 5, "#4f8a36"], [9, 3, 1, 5, "#4f8a36"], [11, 7, 1, 5, "#7cb850"],
    [12, 5, 1, 3, "#7cb850"], [13, 4, 1, 2, "#7cb850"], [13, 11, 1, 4, "#4f8a36"], [2, 11, 1, 3, "#4f8a36"],
  ),
  old_spoon: (fill) => {
    // The handle climbs from (1, 14) to (9, 6). The bowl follows and covers its upper end, and the
    // rust falls on the handle's third step.
    diagonal(fill, 1, 14, 9, 2, steel);
    rects([10, 1, 4, 6, steel], [9, 2, 6, 4, steel], [11, 3, 3, 2, darkSteel], [11, 5, 2, 1, darkSteel], [10, 2, 2, 1, shine], [3, 12, 2, 1, rust])(fill);
  },
  feather: (fill) => {
    diagonal(fill, 3, 9, 8, 4, shine);
    diagonal(fill, 5, 11, 9, 3, "#c4ccd4");
    diagonal(fill, 4, 10, 9, 2, shine);
    // The shaft is painted last because it runs along the right edge of the pale vane. On row 8
    // the pale part is left with columns 4 to 6, the shaft takes 7 and the grey vane has 8 to 10.
    diagonal(fill, 1, 14, 12, 1, "#98a2ad");
    fill(12, 1, 3, 2, darkSteel);
  },
  cast_net: (fill) => {
    fill(7, 0, 2, 3, "#c9a068");
    for (let y = 3; y < 13; y++) {
      // Half the net's width on this row, rounded up so that even the first row has some: 1 at y =
      // 3, 4 at y = 7 and 7 at y = 12, where the net spans columns 1 to 14.
      const half = Math.ceil((y - 2) * 0.7);
      // Two sets of diagonals, four pixels apart, cross to make the mesh, and the holes stay
      // transparent. Low in the net x - y is negative, but the test still holds: -8 % 4 is -0,
      // which equals 0.
      for (let x = 8 - half; x < 8 + half; x++) if ((x + y) % 4 === 0 || (x - y) % 4 === 0) fill(x, y, 1, 1, "#dfe8d8");
      // The mesh meets the edge only on some rows, so both edge pixels are painted on every row to
      // keep the outline closed.
      rects([8 - half, y, 1, 1, "#dfe8d8"], [7 + half, y, 1, 1, "#dfe8d8"])(fill);
    }
    // The weights hang on the two rows below the net, and the outer ones line up with the ends of
    // its last row.
    for (const x of [1, 5, 9, 13]) fill(x, 13, 2, 2, darkSteel);
  },
  bottle_trap: rects(
    [1, 5, 11, 7, "#6ab488"], [12, 6, 1, 5, "#6ab488"], [13, 7, 2, 3, "#6ab488"], [1, 11, 11, 1, "#3e8460"], [2, 5, 9, 1, "#d8f4e4"],
    [1, 6, 1, 5, "#24503c"], [2, 7, 1, 3, "#24503c"], [3, 8, 1, 1, "#24503c"], [7, 8, 4, 2, shine], [6, 7, 1, 1, shine], [6, 10, 1, 1, shine],
    [10, 8, 1, 1, "#24303c"], [13, 2, 1, 8, "#e0cf98"], [10, 1, 3, 1, "#e0cf98"],
  ),
  "tackle:scraps": (fill) => {
    rects([2, 5, 3, 6, "#8cbcd8"], [1, 7, 1, 3, "#8cbcd8"], [3, 6, 1, 1, "#14202a"], [5, 5, 1, 6, "#e8907a"], [6, 7, 7, 1, shine])(fill);
    // The ribs shorten from 7 pixels to 6 and then 3 towards the tail, which begins in column 13,
    // where the spine painted above ends.
    rects([7, 4, 1, 7, shine], [9, 5, 1, 6, shine], [11, 6, 1, 3, shine], [13, 6, 1, 3, "#5a8cb0"], [14, 4, 1, 7, "#5a8cb0"])(fill);
  },
  "tackle:stinkbait": (fill) => {
    rects([3, 8, 10, 7, "#d8e4ea"], [4, 9, 8, 5, "#8a7a30"], [2, 7, 12, 1, darkSteel], [5, 10, 2, 1, "#c0b048"], [9, 12, 2, 1, "#5a4e20"])(fill);
    // Each wisp steps one pixel right and back again as it rises through rows 5 to 1, clear of the
    // lid on row 7.
    for (const x of [4, 7, 10]) rects([x, 4, 1, 2, "#a0d050"], [x + 1, 2, 1, 2, "#a0d050"], [x, 1, 1, 1, "#a0d050"])(fill);
  },
  "tackle:chum": rects(
    [5, 1, 6, 1, darkSteel], [4, 2, 1, 1, darkSteel], [11, 2, 1, 1, darkSteel], [3, 3, 1, 3, darkSteel], [12, 3, 1, 3, darkSteel],
    [4, 5, 8, 2, "#b8403c"], [8, 3, 1, 3, "#8cbcd8"], [7, 3, 3, 1, "#8cbcd8"], [2, 7, 12, 1, shine], [3, 8, 10, 3, steel], [4, 11, 8, 4, steel],
    [11, 8, 2, 3, darkSteel], [10, 11, 2, 4, darkSteel], [5, 7, 2, 2, "#b8403c"], [5, 9, 1, 2, "#b8403c"],
  ),
  "tackle:fly": (fill) => {
    diagonal(fill, 4, 6, 5, 4, "#f0e4c8");
    rects([0, 7, 2, 2, steel], [2, 7, 9, 2, "#d8482a"], [5, 7, 1, 2, "#f4d04c"], [8, 7, 1, 2, "#f4d04c"], [3, 5, 1, 6, "#b8864c"])(fill);
    // The hook leaves the body at its right end, drops through column 12 and turns back along row
    // 12 to its point at (7, 11).
    rects([11, 6, 4, 1, "#b8864c"], [11, 8, 1, 1, steel], [12, 9, 1, 3, steel], [8, 12, 4, 1, steel], [7, 11, 1, 1, steel])(fill);
  },
  "tackle:spinner": rects(
    [5, 0, 3, 2, darkSteel], [6, 2, 1, 12, steel], [5, 5, 3, 2, "#d8382a"], [5, 8, 3, 2, "#e6c33a"], [7, 3, 2, 1, steel],
    [9, 3, 3, 7, steel], [10, 4, 3, 7, steel], [10, 4, 1, 4, shine], [12, 8, 1, 3, darkSteel],
    [4, 14, 2, 1, steel], [7, 14, 2, 1, steel], [3, 12, 1, 2, steel], [9, 12, 1, 2, steel],
  ),
  "tackle:potato": (fill) => {
    for (const [x, y] of [[2, 9], [9, 9], [5, 3]]) {
      // The order settles the corners: the bottom edge comes last and takes the lower right one.
      // For the potato at (2, 9) that is pixel (6, 13).
      rects([x, y, 5, 5, "#ecd890"], [x, y, 5, 1, "#fcf4c8"], [x + 4, y + 1, 1, 4, "#c8ac60"], [x, y + 4, 5, 1, "#a07c44"])(fill);
    }
  },
}));

/** A line that rises to the right from (x, y), one pixel a step. */
function diagonal(fill: Fill, x: number, y: number, steps: number, width: number, colour: string): void {
  // Canvas rows count downwards, so subtracting the step makes the line rise. Nine steps from (1,
  // 14) end at (9, 6). The width extends to the right of each point, and a width of 1 joins its
  // pixels only at their corners.
  for (let step = 0; step < steps; step++) fill(x + step, y - step, width, 1, colour);
}
