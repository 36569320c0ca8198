// The flat-roofed blocks of the town centre. All six are one box with a palette; each type adds what makes it known
// from the street: a portico and tower, ribbons of glass, an awning, a red cross.

import { type BlockName, blockIds } from "../../core/blocks/registry";
import { addGableRoof } from "../../core/world/roofs";
import type { WorldWriter } from "../../core/world/writer";
import { cutEntry } from "../parts/doors";
import { fillBox, fillColumn, levelSite } from "../parts/kit";
import {
  type BuildingSite,
  centreOf,
  drawRibbon,
  drawSlab,
  drawWalls,
  drawWindows,
  floorOf,
  inset,
  type Outline,
  outlineOf,
} from "../parts/outline";
import { awningBlockFor } from "../parts/trim";

/**
 * The design table is a record over this union, so a new type does not compile until it has a row
 * there.
 */
export type CivicType = "townhall" | "office" | "supermarket" | "electronics" | "diner" | "clinic";

/** A standing box: its outline, its first open layer and its top wall layer. */
interface Block extends Outline {
  /**
   * The foundation slab lies one layer below this.
   */
  floor: number;
  /**
   * The coloured trim replaces the wall here, and the roof slab lies one layer higher.
   */
  top: number;
}

interface CivicDesign {
  wall: BlockName;
  window: BlockName;
  roof: BlockName;
  /** The coloured course under the roof's edge. */
  trim: BlockName;
  /**
   * The awning takes its colour from the trim. The rows that set this all have a wool trim.
   */
  awning?: true;
  /** What the type adds once its roof is on. */
  finish?: (writer: WorldWriter, block: Block) => void;
}

// biome-ignore format: table
const civicDesigns: Record<CivicType, CivicDesign> = {
  townhall: { wall: "stone_brick", window: "window", roof: "roof_dark", trim: "white_concrete", finish: dressTownHall },
  office: { wall: "concrete", window: "office_glass", roof: "concrete_dark", trim: "concrete_dark" },
  supermarket: { wall: "white_concrete", window: "office_glass", roof: "concrete_dark", trim: "wool_green", awning: true, finish: hangMarketLamps },
  electronics: { wall: "concrete_dark", window: "office_glass", roof: "concrete_dark", trim: "wool_blue", awning: true },
  diner: { wall: "blue_planks", window: "window", roof: "roof_red", trim: "wool_red", awning: true },
  clinic: { wall: "white_concrete", window: "window", roof: "concrete", trim: "wool_red", finish: raiseRedCross },
};

export function isCivicType(type: string): type is CivicType {
  // Only the table's own keys count, so an inherited name such as "toString" is refused.
  return Object.hasOwn(civicDesigns, type);
}

/**
 * Works from the shell outwards: walls, glass, roof and trim, then the type's extras and the
 * entry. Later steps overwrite cells of earlier ones, so the order matters.
 */
export function buildCivicBlock(writer: WorldWriter, building: BuildingSite, type: CivicType): void {
  const design = civicDesigns[type];
  const floor = floorOf(building);
  // The height counts wall layers: floor 10 and height 6 give walls from 10 to 15 and a roof at
  // 16.
  const top = floor + building.height - 1;
  const block = { ...outlineOf(building), floor, top };
  levelSite(writer, building, floor, 2);

  drawWalls(writer, block, floor, top, blockIds[design.wall]);
  drawSlab(writer, block, floor - 1, blockIds.stone_brick);
  const window = blockIds[design.window];
  if (type === "office") {
    drawOfficeStoreys(writer, block, window);
  } else {
    // The cap at top - 1 keeps the windows under the trim. A block of height 3 gets a single row
    // of them, at floor + 1.
    drawWindows(writer, block, floor + 1, Math.min(top - 1, floor + 2), window, 3, 2);
    // From height 10 on there is room for a second storey's windows, with one plain wall layer
    // left between them and the trim.
    if (building.height > 9) drawWindows(writer, block, floor + 6, floor + 7, window, 3, 2);
  }
  drawSlab(writer, block, top + 1, blockIds[design.roof]);
  // Follows the glass, so the trim also covers a ribbon that an office has in its top layer.
  drawWalls(writer, block, top, top, blockIds[design.trim]);

  design.finish?.(writer, block);
  if (design.awning) drawNorthAwning(writer, block, floor + 3, awningBlockFor(blockIds[design.trim]));
  // Comes last, so that no wall, window or extra can fill the doorway again.
  cutEntry(writer, building, floor, 3);
}

/** An awning along the whole north face and one cell past each corner. */
export function drawNorthAwning(writer: WorldWriter, { west, east, north }: Outline, y: number, awning: number): void {
  // Hangs in the row just outside the wall and replaces none of it. An outline from x = 10 to 20
  // gets an awning from 9 to 21.
  fillBox(writer, west - 1, y, north - 1, east + 1, y, north - 1, awning);
}

/** The ribbons follow the world's heights, not the floors behind them. */
function drawOfficeStoreys(writer: WorldWriter, block: Block, glass: number): void {
  for (let y = block.floor; y <= block.top; y++) {
    // Heights that divide by 3 keep their wall, so the bands of offices with different floors line
    // up. With floor 5 and top 12, glass goes to 5, 7, 8, 10 and 11.
    if (y % 3 !== 0) drawRibbon(writer, block, y, glass);
  }
  // Inset, so that the storeys' floors do not cut into the ribbons. The bound leaves out the layer
  // right under the roof.
  for (let y = block.floor + 3; y < block.top; y += 3) drawSlab(writer, inset(block), y, blockIds.concrete);
}

function dressTownHall(writer: WorldWriter, block: Block): void {
  const { west, east, north, floor, top } = block;
  const portico = { west: west + 1, east: east - 1, north: north - 3, south: north - 1 };
  // The columns stand in the portico's middle row and fill the height between its floor and its
  // roof, which continue the main block's slabs.
  for (let x = west + 2; x <= east - 2; x += 3) fillColumn(writer, x, floor, top, north - 2, blockIds.white_concrete);
  drawSlab(writer, portico, top + 1, blockIds.white_concrete);
  drawSlab(writer, portico, floor - 1, blockIds.stone_brick);

  const [towerX, towerZ] = centreOf(block);
  const { roof_dark: slate } = blockIds;
  // The tower's lowest layer replaces part of the roof slab, so the roof has to be there first.
  fillBox(writer, towerX - 2, top + 1, towerZ - 2, towerX + 2, top + 7, towerZ + 2, blockIds.stone_brick);
  // A white panel, 3 wide and 2 high, one cell in front of the tower's north face.
  fillBox(writer, towerX - 1, top + 5, towerZ - 3, towerX + 1, top + 6, towerZ - 3, blockIds.white_concrete);
  // The rectangle is already one cell wider than the tower on each side and covers the panel,
  // hence the overhang of 0.
  addGableRoof(writer, towerX - 3, towerZ - 3, towerX + 3, towerZ + 3, top + 8, slate, slate, "x", 0.55, 0);

  // The pole's 16 layers do not depend on the building's height.
  fillColumn(writer, west - 2, floor, floor + 15, north + 2, blockIds.flagpole);
}

function hangMarketLamps(writer: WorldWriter, { west, east, north, top }: Block): void {
  // The lamps hang directly under the roof. With west = 0 and east = 20 they fall on x = 3, 8 and
  // 13. The building has to be deeper than six rows for this row to lie inside.
  for (let x = west + 3; x < east - 2; x += 5) writer.gset(x, top, north + 6, blockIds.lamp);
}

function raiseRedCross(writer: WorldWriter, block: Block): void {
  const [x] = centreOf(block);
  const z = block.north + 1;
  fillBox(writer, x - 1, block.top + 2, z, x + 1, block.top + 2, z, blockIds.wool_red);
  // The upright crosses the bar at top + 2. Its foot replaces a cell of the roof slab, so the
  // cross has to follow the roof.
  fillColumn(writer, x, block.top + 1, block.top + 3, z, blockIds.wool_red);
}
