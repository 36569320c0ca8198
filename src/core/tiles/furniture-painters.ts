// The faces of furniture. In the world most of these blocks are drawn as models; their tiles serve icons and drops.
import { twoPi } from "../math";
import type { Rng } from "../rng";
import { paintCobble } from "./masonry-painters";
import {
  drawFrame,
  fillArea,
  fillNoisy,
  fillShaded,
  forArea,
  forTile,
  type Painter,
  type PainterTable,
  scaleColor,
  setPixel,
  setShade,
  shade,
  type TilePixels,
  tileSize,
  wholeTile,
} from "./pixel-kit";
import { drawSeed } from "./tile-noise";
import { paintPlanks } from "./wood-painters";

const darkWood = "#6e5232";
const brass = "#d8c070";
const steel = "#9aa3ad";
const darkSteel = "#6c747d";

/** The top rows of the three shelves of a pantry or a shop rack; each is four rows high, over a board. */
const shelfTops = [1, 6, 11];

const bookColours = ["#a33b3b", "#3b5aa0", "#5f8a3a", "#d8b04a", "#6a4a8a", "#e8e6df", "#3f7f7c", "#8a3a24"];
const goodsColours = ["#c8463a", "#e8c43c", "#3b7ac0", "#5f9a3a", "#e07b2a", "#8a4ab0", "#f2f0e8", "#6a4a2a"];

/**
 * The planks get a seed and not the generator itself, so `drawOver` starts from the same point in
 * the draws whatever the planks do with that seed. What it sets replaces the wood, since pixels
 * are written and not blended.
 */
function onPlanks(colour: string, drawOver: Painter): Painter {
  return (px, rng) => {
    paintPlanks(px, drawSeed(rng), colour);
    drawOver(px, rng);
  };
}

/**
 * A box is six pixels square, so one at column 9 ends at column 14. Pixels that fail the chance
 * keep the planks behind them.
 */
function drawProduceBox(px: TilePixels, rng: Rng, left: number, top: number, colour: string): void {
  forArea([left, left + 5], [top, top + 5], (x, y) => {
    // A skipped pixel takes no draw for its shade, so the boxes drawn later depend on the gaps in
    // the earlier ones.
    if (rng.chance(0.8)) setShade(px, x, y, colour, shade(rng, 0.8, 0.3));
  });
}

/**
 * A jar is five columns by four rows. Its top row is the lid, and the two outer columns are
 * darkened to make it look round.
 */
function drawJar(px: TilePixels, rng: Rng, left: number, top: number): void {
  forArea([left, left + 4], [top, top + 3], (x, y) => {
    const outer = x === left || x === left + 4;
    // The corners of the lid stay as they were, which leaves a lid three pixels wide on a body of
    // five.
    if (y === top && outer) return;
    setShade(px, x, y, scaleColor(y === top ? "#e8d9a8" : "#b99b6a", outer ? 0.82 : 1), shade(rng, 0.9, 0.15));
  });
}

/**
 * The boards land on rows 5, 10 and 15, four below each shelf top. The two sides come last and run
 * the full height.
 */
function drawShelfFrame(px: TilePixels, colour: string): void {
  for (const top of shelfTops) fillArea(px, [1, 14], top + 4, colour);
  fillArea(px, 0, wholeTile, colour);
  fillArea(px, 15, wholeTile, colour);
}

/**
 * Books stand side by side from column 1 to 14, with uneven tops and a common bottom row,
 * `shelfTop + 5`.
 */
function drawBooks(px: TilePixels, rng: Rng, shelfTop: number): void {
  for (let x = 1; x <= 14; ) {
    const width = rng.chance(0.4) ? 2 : 1;
    const top = shelfTop + rng.int(0, 2);
    // A book two wide that starts at column 14 is cut to one, so it stays off the side of the
    // case.
    fillShaded(px, rng, [x, Math.min(14, x + width - 1)], [top, shelfTop + 5], rng.pick(bookColours), 0.85, 0.2);
    // Now and then one more column is skipped and the planks show as a gap: a book two wide at
    // column 3 is followed by one at 5, or at 6 after a gap.
    x += rng.chance(0.12) ? width + 1 : width;
  }
}

/**
 * Goods fill the shelf without gaps. The darker first column of each item is what parts it from a
 * neighbour of the same colour.
 */
function drawGoods(px: TilePixels, rng: Rng, shelfTop: number): void {
  for (let left = 1; left <= 14; ) {
    const width = rng.int(2, 3);
    const colour = rng.pick(goodsColours);
    // The top row is drawn once, before the visits begin, so an item has a level top. An item of
    // three at column 13 is cut to columns 13 and 14.
    forArea([left, Math.min(14, left + width - 1)], [shelfTop + rng.int(0, 1), shelfTop + 3], (x, y) => {
      setShade(px, x, y, scaleColor(colour, x === left ? 0.8 : 1), shade(rng, 0.9, 0.15));
    });
    left += width;
  }
}

/**
 * Twenty-four points lie about 0.65 pixels apart on a circle of radius 2.5, close enough to leave
 * no holes. Several round to the same pixel, which does no harm in a flat colour. Halves round up,
 * so a centre at 4 gives a ring from column 2 (1.5) to column 7 (6.5).
 */
function drawBurner(px: TilePixels, centreX: number, centreY: number): void {
  for (let point = 0; point < 24; point++) {
    const angle = (point / 24) * twoPi;
    setPixel(px, Math.round(centreX + Math.cos(angle) * 2.5), Math.round(centreY + Math.sin(angle) * 2.5), "#8a8a8e");
  }
}

const woodenPainters: PainterTable = {
  stand_side: onPlanks("#a07a48", (px) => {
    fillArea(px, [1, 14], 1, "#e8e6df");
    fillArea(px, [1, 14], 2, "#b23a34");
  }),
  stand_top: onPlanks("#8a6a40", (px, rng) => {
    // Starts at 1 and 9 put the boxes on columns 1 to 6 and 9 to 14, which leaves two pixels of
    // wood between them and one around the rim.
    drawProduceBox(px, rng, 1, 1, "#e07b2a");
    drawProduceBox(px, rng, 9, 1, "#d9b64a");
    drawProduceBox(px, rng, 1, 9, "#b8453a");
    drawProduceBox(px, rng, 9, 9, "#6ea34a");
  }),
  crate: onPlanks("#a88455", (px) => {
    drawFrame(px, darkWood);
    // The diagonal runs from the top left to the bottom right and joins the frame at both corners.
    for (let i = 0; i < tileSize; i++) setPixel(px, i, i, darkWood);
  }),
  sign_board: onPlanks("#7a5a38", (px) => {
    for (const y of [5, 9]) fillArea(px, [3, 12], y, "#e8e0c8");
  }),
  workbench_top: onPlanks("#a47c4a", (px) => {
    drawFrame(px, darkWood);
    fillArea(px, [3, 12], 7, "#5a4028");
    fillArea(px, 7, [3, 12], "#5a4028");
    // The strip ends on row 6, one above the groove across the bench, so the two don't overlap.
    fillArea(px, 11, [3, 6], steel);
    for (const x of [10, 12]) setPixel(px, x, 3, darkSteel);
  }),
  workbench_side: onPlanks("#8f6a3e", (px, rng) => {
    // The strip has the base colour of `workbench_top`, so the edge of the top seems to go on down
    // the side.
    fillShaded(px, rng, wholeTile, [0, 2], "#a47c4a", 0.9, 0.15);
    fillArea(px, 4, [5, 10], steel);
    fillArea(px, 11, [5, 10], "#8a6a40");
    for (const x of [3, 5]) setPixel(px, x, 5, darkSteel);
    for (const x of [10, 12]) setPixel(px, x, 5, steel);
  }),
  chest_top: onPlanks("#9c6b35", (px) => drawFrame(px, "#5e3e1e")),
  chest_side: onPlanks("#9c6b35", (px) => {
    drawFrame(px, "#5e3e1e");
    fillArea(px, wholeTile, 6, "#5e3e1e");
    // The brass comes after the seam on row 6; the other way round, the seam would cut through it.
    fillArea(px, [7, 8], [5, 8], brass);
  }),
  table_top: onPlanks("#9a7446", (px) => drawFrame(px, darkWood)),
  counter_side: onPlanks("#b08a5c", (px) => {
    fillArea(px, wholeTile, 0, "#cfcbc1");
    fillArea(px, wholeTile, 1, "#a9a498");
    // Columns 1 to 7 and 8 to 14 form two doors whose inner uprights touch. The knobs at 5 and 10
    // mirror each other.
    for (const x of [1, 7, 8, 14]) fillArea(px, x, [3, 14], "#7a5a36");
    for (const y of [3, 14]) fillArea(px, [1, 14], y, "#7a5a36");
    for (const x of [5, 10]) setPixel(px, x, 8, brass);
  }),
  desk_top: onPlanks("#8f6a3e", (px, rng) => {
    drawFrame(px, darkWood);
    fillArea(px, [4, 11], [2, 7], "#2a2a2e");
    // The blue leaves one dark pixel at the left, at the right and above, and reaches the dark
    // area's last row.
    fillShaded(px, rng, [5, 10], [3, 7], "#4a7ab0", 0.85, 0.3);
    forArea([4, 11], [9, 11], (x, y) => setPixel(px, x, y, (x + y) % 2 === 1 ? "#3a3a3e" : "#56565a"));
    fillArea(px, [12, 14], [10, 13], "#eeeae0");
  }),
  desk_side: onPlanks("#8f6a3e", (px) => {
    // The drawers begin on rows 0, 5 and 10, with knobs on 3, 8 and 13. Sixteen rows don't divide
    // by five, so the lowest is one row taller.
    for (const drawerTop of [0, 5, 10]) {
      fillArea(px, wholeTile, drawerTop, darkWood);
      setPixel(px, 8, drawerTop + 3, brass);
    }
  }),
  pantry: onPlanks("#6e4e30", (px, rng) => {
    for (const top of shelfTops) {
      drawJar(px, rng, 2, top);
      drawJar(px, rng, 9, top);
    }
    drawShelfFrame(px, "#9a7446");
  }),
  bookshelf: onPlanks("#7a5a36", (px, rng) => {
    // The books take rows 1 to 6 and 9 to 14. The board on row 7 and the frame on rows 0 and 15
    // fit around them, so a change to these starts must keep clear of both.
    drawBooks(px, rng, 1);
    drawBooks(px, rng, 9);
    fillArea(px, wholeTile, 7, "#5e4428");
    drawFrame(px, "#5e4428");
  }),
};

/**
 * The spread comes first, so a painter below with the name of a wooden one would replace it
 * without a warning.
 */
export const furniturePainters: PainterTable = {
  ...woodenPainters,
  bed_top(px, rng) {
    // The two bands together cover all sixteen rows, so the tile needs no base coat. A gap between
    // them would keep whatever the tile held before.
    fillShaded(px, rng, wholeTile, [0, 4], "#eeeeee", 0.95, 0.05);
    fillShaded(px, rng, wholeTile, [5, 15], "#a33b3b", 0.9, 0.12);
  },
  bed_side(px, rng) {
    fillShaded(px, rng, wholeTile, [0, 6], "#a33b3b", 0.9, 0.1);
    fillShaded(px, rng, wholeTile, [7, 15], "#8a6a40", 0.9, 0.1);
  },
  sofa_top(px, rng) {
    forTile((x, y) => setShade(px, x, y, scaleColor("#4f6e8f", x === 7 || x === 8 ? 0.8 : 1), shade(rng, 0.9, 0.12)));
  },
  sofa_side(px, rng) {
    fillShaded(px, rng, wholeTile, [0, 5], "#5d7fa3", 0.9, 0.12);
    // One dark row parts the two blues. The four bands must stay adjacent, because nothing is
    // painted under them.
    fillShaded(px, rng, wholeTile, 6, scaleColor("#4f6e8f", 0.75), 0.9, 0.12);
    fillShaded(px, rng, wholeTile, [7, 13], "#4f6e8f", 0.9, 0.12);
    fillShaded(px, rng, wholeTile, [14, 15], "#5e4428", 0.9, 0.15);
  },
  furnace_top(px, rng) {
    paintCobble(px, rng);
    fillShaded(px, rng, [5, 10], [5, 10], "#2a2522", 0.8, 0.3);
  },
  furnace_side(px, rng) {
    paintCobble(px, rng);
    fillShaded(px, rng, [4, 11], [8, 11], "#1e1a18", 0.8, 0.35);
    fillShaded(px, rng, [4, 11], [12, 13], "#c8641e", 0.8, 0.35);
    fillArea(px, [4, 11], 7, "#55504a");
    // These bright pixels lie on the first row of the glow, so they have to follow it.
    for (const x of [5, 7, 9]) setPixel(px, x, 12, "#f0a040");
  },
  stove_top(px, rng) {
    fillNoisy(px, "#2c2c2e", rng, 0.06);
    // With centres at 4 and 11 the rings span 2 to 7 and 9 to 14, which leaves one column and one
    // row free between them.
    for (const y of [4, 11]) {
      for (const x of [4, 11]) drawBurner(px, x, y);
    }
  },
  stove_side(px, rng) {
    fillNoisy(px, "#e4e4e0", rng, 0.03);
    fillArea(px, wholeTile, [0, 2], "#3a3a3c");
    for (const x of [3, 6, 9, 12]) setPixel(px, x, 1, "#c8c8c8");
    fillShaded(px, rng, [3, 12], [6, 12], "#2a2a30", 0.9, 0.2);
    fillArea(px, [4, 11], 4, "#9a9a9e");
  },
  fridge_side(px, rng) {
    fillNoisy(px, "#ece3cc", rng, 0.02);
    fillArea(px, 12, [2, 12], "#9a9ea4");
    setPixel(px, 12, 1, "#bfc3c8");
    fillArea(px, wholeTile, 15, "#c4c4c0");
  },
  shelf(px, rng) {
    fillNoisy(px, "#d8d8d4", rng, 0.03);
    // Goods end three rows below the shelf top and the board lies on the fourth, so the frame
    // drawn afterwards covers none of them.
    for (const top of shelfTops) drawGoods(px, rng, top);
    drawShelfFrame(px, "#8a8e94");
  },
};
