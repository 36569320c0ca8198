// Icons that come in families (seed packets, soups, dyes, plates, copper tools) or are built on a tile.

import type { Rgb } from "../../core/colour";
import { blockIcon, drawGrid, drawRects, type Fill, type RectRecipe, rects, tintIcon } from "./painting";
import { toolArt } from "./tool-art";

/**
 * A drawing is a function, so building the table paints nothing. Each call makes a new canvas, and
 * the caller does the caching.
 */
type Drawing = () => HTMLCanvasElement;
/**
 * One pixel of garnish, placed in the coordinates of the whole icon. The soup's surface is columns
 * 3 to 12 of rows 7 and 8.
 */
type Topping = [x: number, y: number, colour: string];

/**
 * The tints are scaled by each pixel's brightness against 170: a grey of 170 becomes exactly this
 * copper, and a grey of 85 becomes half of it, 118, 75, 40.
 */
const copper: Rgb = [236, 150, 80];
const darkCopper: Rgb = [220, 140, 80];
const leafGreen = "#4f8a36";

// biome-ignore format: table
export const iconDrawings: ReadonlyMap<string, Drawing> = new Map(Object.entries<Drawing>({
  stairs: () => drawRects(rects([2, 10, 12, 4, "#a87943"], [7, 6, 7, 4, "#ba8a50"], [2, 9, 5, 1, "#e1bb82"], [7, 5, 7, 1, "#e1bb82"], [2, 13, 12, 1, "#72502e"])),
  leaves: () => blockIcon("leaves"),
  // The apples go straight onto the sapling's canvas. That is harmless to the tile, because
  // blockIcon copies its pixels to a new canvas each time.
  apple_sapling: () => drawRects(rects([9, 4, 2, 2, "#c8282a"], [5, 6, 2, 2, "#c8282a"]), blockIcon("sapling")),

  // Seed pictures use icon coordinates, not the packet's. The pale panel behind them covers
  // columns 4 to 11 and rows 5 to 12, so the leaf on row 12 is on its last row.
  seed_corn: () => seedPacketIcon(rects([7, 5, 2, 7, "#e8c040"], [6, 6, 1, 5, "#6a9a3a"], [9, 6, 1, 5, "#6a9a3a"], [7, 12, 2, 1, leafGreen])),
  seed_tomato: () => seedPacketIcon(rects([5, 8, 6, 3, "#d8382a"], [6, 7, 4, 5, "#d8382a"], [6, 8, 1, 1, "#f8a090"], [7, 6, 2, 2, leafGreen])),
  seed_strawberry: () => seedPacketIcon(rects(
    [5, 7, 6, 2, "#e0303a"], [6, 9, 4, 2, "#e0303a"], [7, 11, 2, 1, "#e0303a"], [5, 6, 6, 1, leafGreen], [7, 5, 2, 1, leafGreen],
    [6, 8, 1, 1, "#fce888"], [9, 8, 1, 1, "#fce888"], [7, 10, 1, 1, "#fce888"],
  )),
  seed_bean: () => seedPacketIcon(rects([6, 5, 1, 2, leafGreen], [5, 7, 2, 4, "#5aa040"], [6, 11, 1, 1, leafGreen], [10, 6, 1, 2, leafGreen], [9, 8, 2, 3, "#5aa040"], [8, 11, 2, 1, leafGreen])),
  seed_sunflower: () => seedPacketIcon(rects([7, 11, 2, 2, leafGreen], [5, 6, 6, 4, "#f0b820"], [6, 5, 4, 6, "#f0b820"], [7, 7, 2, 2, "#6a4020"])),
  seed_flower: () => seedPacketIcon(rects([7, 11, 1, 2, leafGreen], [8, 11, 2, 1, leafGreen], [5, 7, 6, 2, "#b060d0"], [7, 5, 2, 6, "#b060d0"], [7, 7, 2, 2, "#fcdc58"])),

  tomato_soup: () => soupBowlIcon("#c8321e", [[5, 7, "#f4efe2"], [6, 7, "#f4efe2"], [9, 8, "#f4efe2"], [10, 7, "#5a9a3a"]]),
  corn_chowder: () => soupBowlIcon("#f0dc8a", [[4, 7, "#e0a010"], [6, 8, "#e0a010"], [8, 7, "#e0a010"], [11, 8, "#e0a010"], [10, 7, "#5a9a3a"]]),
  pumpkin_soup: () => soupBowlIcon("#e0782a", [[6, 7, "#f4efe2"], [7, 8, "#f4efe2"], [8, 7, "#f4efe2"], [11, 8, "#4f6a2a"]]),
  fish_chowder: () => soupBowlIcon("#efe8d8", [[4, 8, "#e8907a"], [5, 8, "#e8907a"], [9, 7, "#e8907a"], [10, 7, "#e8907a"], [7, 7, "#5a9a3a"]]),
  venison_stew: () => soupBowlIcon("#6a3a22", [[4, 7, "#e8802a"], [9, 8, "#e8802a"], [6, 8, "#e0c890"], [11, 7, "#e0c890"], [8, 7, "#5a9a3a"]]),

  pan_fish: () => plateIcon(rects(
    [3, 6, 8, 5, "#d89a40"], [2, 7, 10, 3, "#d89a40"], [12, 6, 2, 5, "#a86a28"], [14, 5, 1, 2, "#a86a28"], [14, 10, 1, 1, "#a86a28"], [4, 6, 6, 1, "#f0c470"],
    [6, 7, 1, 3, "#96582a"], [8, 7, 1, 3, "#96582a"], [3, 8, 1, 1, "#3a2414"], [9, 10, 3, 2, "#f4e04c"],
  )),
  fish_tacos: () => plateIcon((fill) => {
    // Each taco is seven pixels wide, so they fill columns 1 to 7 and 8 to 14 without overlapping.
    for (const x of [1, 8]) {
      rects([x + 1, 4, 5, 3, "#6ab448"], [x, 6, 7, 3, "#6ab448"], [x + 2, 4, 1, 2, "#d8382a"], [x + 4, 4, 1, 2, "#faf2e0"], [x + 6, 6, 1, 2, "#d8382a"])(fill);
      // The shell comes after the filling and widens from three pixels to seven over rows 6 to 8,
      // which leaves the filling showing at its upper corners.
      rects([x + 2, 6, 3, 1, "#f0c860"], [x + 1, 7, 5, 1, "#f0c860"], [x, 8, 7, 3, "#f0c860"], [x + 6, 8, 1, 3, "#c8963a"], [x + 2, 9, 1, 1, "#c8963a"])(fill);
    }
  }),
  pancakes: () => plateIcon((fill) => {
    // Each pancake is a light row over a brown one. Three of them fill rows 5 to 10 and end just
    // above the plate, which begins at row 11.
    for (const y of [5, 7, 9]) rects([3, y, 10, 1, "#f0cc84"], [3, y + 1, 10, 1, "#b87838"])(fill);
    rects([5, 5, 6, 1, "#8a4420"], [10, 6, 1, 3, "#8a4420"], [5, 3, 3, 2, "#e0303a"], [9, 3, 2, 2, "#e0303a"], [6, 2, 1, 1, "#5aa040"])(fill);
  }),

  dye_red: () => dyeJarIcon("#c8322a"),
  dye_yellow: () => dyeJarIcon("#e6c33a"),
  dye_blue: () => dyeJarIcon("#3f6fd6"),
  dye_white: () => dyeJarIcon("#f4f2ea"),
  dye_purple: () => dyeJarIcon("#8a54c4"),
  dye_green: () => dyeJarIcon("#4f8a34"),

  // The whole tool is drawn first and then only its metal is recoloured, so a change to the shared
  // grid changes the copper tool too.
  pick_copper: () => tintIcon(drawGrid(toolArt.pickaxe), isGreyish, copper),
  axe_copper: () => tintIcon(drawGrid(toolArt.axe), isGreyish, copper),
  can_big: () => tintIcon(drawGrid(toolArt.can), isGreen, darkCopper),
}));

function seedPacketIcon(picture: RectRecipe): HTMLCanvasElement {
  return drawRects((fill) => {
    fill(3, 2, 10, 13, "#e8dcc0");
    fill(3, 2, 10, 2, "#c9b27a");
    fill(3, 14, 10, 1, "#b8a070");
    fill(4, 5, 8, 8, "#f6f0e0");
    // The picture comes last, or the panel would cover it.
    picture(fill);
  });
}

function soupBowlIcon(soup: string, toppings: Topping[]): HTMLCanvasElement {
  const steam = "#e6e6e6";
  const rim = "#f2eee6";
  return drawRects((fill) => {
    fill(6, 2, 1, 2, steam);
    fill(7, 1, 1, 1, steam);
    fill(9, 3, 1, 2, steam);
    fill(2, 6, 12, 1, rim);
    fill(3, 7, 10, 2, soup);
    // Toppings must follow the soup, which would hide them, and precede the sides of the rim,
    // which would cover any topping in column 2 or 13.
    for (const [x, y, colour] of toppings) fill(x, y, 1, 1, colour);
    fill(2, 7, 1, 2, rim);
    fill(13, 7, 1, 2, rim);
    fill(3, 9, 10, 2, "#e4ddd0");
    fill(4, 11, 8, 1, "#cfc6b4");
    fill(5, 12, 6, 1, "#b4aa94");
    // The blue band replaces the top row of the bowl filled above, so it has to come after it.
    fill(3, 9, 10, 1, "#7aa0c8");
  });
}

function dyeJarIcon(colour: string): HTMLCanvasElement {
  const glass = "#d8e4ea";
  return drawRects((fill) => {
    fill(6, 2, 4, 2, "#8a6a40");
    fill(7, 4, 2, 2, glass);
    fill(4, 6, 8, 8, glass);
    // The dye is inset by one pixel on each side, which leaves a wall of glass around it.
    fill(5, 7, 6, 6, colour);
    // The last two digits are an alpha of 0.4, so the glint mixes with the dye below and must be
    // painted after it: #3f6fd6 becomes about 140, 169, 230.
    fill(5, 7, 2, 2, "#ffffff66");
  });
}

function plateIcon(food: RectRecipe): HTMLCanvasElement {
  return drawRects((fill) => {
    drawPlate(fill);
    // Food may hang over the plate's edge, as the lemon-coloured piece of pan_fish does on row 11,
    // so the plate has to be there first.
    food(fill);
  });
}

function drawPlate(fill: Fill): void {
  fill(1, 11, 14, 2, "#f2eee6");
  fill(2, 13, 12, 1, "#cfc6b4");
  fill(1, 11, 14, 1, "#dde8f2");
}

/** The metal of a tool, and not its handle. */
function isGreyish(r: number, g: number, b: number): boolean {
  // Neighbouring channels may differ by at most 21: 184, 192, 200 passes, while the brown 138, 94,
  // 54 fails with a gap of 44. Dark pixels with a red of 70 or less keep their colour.
  return Math.abs(r - g) < 22 && Math.abs(g - b) < 22 && r > 70;
}

function isGreen(r: number, g: number, b: number): boolean {
  // Both comparisons are strict, so greys and white, whose channels are equal, are left alone.
  return g > r && g > b;
}
