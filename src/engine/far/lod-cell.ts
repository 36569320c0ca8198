// Sums up 4 x 4 columns as one cell of distant ground: a height, a colour and perhaps a tree's crown.
import { blockLiquid } from "../../core/blocks/tables";
import type { Rgb } from "../../core/colour";
import type { Rect } from "../../core/geometry";
import type { World } from "../../core/world/world";
import { farWaterColour, topInBlock } from "./far-mesh-writer";
import { lodTopColors } from "./lod-colours";
import { emptyLodColumn, type LodColumn, readLodColumn } from "./lod-column";
import { type LodCrown, lodCrown } from "./lod-crown";
import { type CornerHeights, smoothCorners } from "./lod-surface";

/** A cell's edge in metres. */
export const lodCellSize = 4;

export interface LodCell extends Rect {
  /** At least half of its columns are water. */
  water: boolean;
  /** The y of its highest water block, or the mean y of its land's top blocks. */
  h: number;
  /** The height at which it is drawn without `heights`. */
  flatHeight: number;
  /** Set where it follows the smooth ground or water. */
  heights: CornerHeights | null;
  /** Its columns row by row, where it must be drawn column by column: on a shore, or at the edge of smooth ground. */
  detail: LodColumn[] | null;
  color: Rgb;
  crown: LodCrown | null;
}

/** Finds a summary by its cell coordinates; null outside the world. */
export type CellAt = (cx: number, cz: number) => LodCell | null;

interface Census {
  surface: number;
  /** Columns of smooth ground onto which water laps. */
  shore: number;
  water: number;
  smoothWater: number;
  lowestWater: number;
  highestWater: number;
  leafy: number;
  /** Sums over the land columns. */
  landY: number;
  landColour: [number, number, number];
}

const scratchColumns = Array.from({ length: lodCellSize * lodCellSize }, emptyLodColumn);

/** Null for a cell outside the world. */
export function lodCell(world: World, cx: number, cz: number): LodCell | null {
  const x0 = cx * lodCellSize;
  const z0 = cz * lodCellSize;
  if (!world.hasColumn(x0, z0)) return null;
  const rect = { x0, z0, x1: Math.min(world.W, x0 + lodCellSize), z1: Math.min(world.D, z0 + lodCellSize) };
  const columns = readColumns(world, rect);
  const census = takeCensus(columns);

  const all = columns.length;
  const land = all - census.water;
  const water = 2 * census.water >= all;
  const h = water ? census.highestWater : Math.round(census.landY / land);
  const smooth = (water ? census.smoothWater : census.surface) === all;
  const mixed =
    (census.surface > 0 && census.surface < all) ||
    (census.water > 0 && census.water < all) ||
    census.shore > 0 ||
    census.highestWater > census.lowestWater;
  const [red, green, blue] = census.landColour;
  return {
    x0,
    z0,
    x1: rect.x1,
    z1: rect.z1,
    water,
    h,
    // Without smooth ground, water sinks as far under its chunk's as land does.
    flatHeight: h + topInBlock - (water && !world.naturalSurface ? 0.12 : 0),
    heights: smooth ? smoothCorners(world, rect, water) : null,
    detail: mixed && world.naturalSurface ? columns.map((column) => ({ ...column })) : null,
    color: water ? farWaterColour : [Math.fround(red / land), Math.fround(green / land), Math.fround(blue / land)],
    crown: census.leafy > 0 ? lodCrown(columns) : null,
  };
}

/** The records are overwritten by the next call. */
function readColumns(world: World, { x0, z0, x1, z1 }: Rect): LodColumn[] {
  let count = 0;
  for (let z = z0; z < z1; z++) {
    for (let x = x0; x < x1; x++) readLodColumn(world, x, z, scratchColumns[count++]);
  }
  return count === scratchColumns.length ? scratchColumns : scratchColumns.slice(0, count);
}

function takeCensus(columns: readonly LodColumn[]): Census {
  const colours = lodTopColors();
  const census: Census = {
    surface: 0,
    shore: 0,
    water: 0,
    smoothWater: 0,
    lowestWater: 256,
    highestWater: -1,
    leafy: 0,
    landY: 0,
    landColour: [0, 0, 0],
  };
  for (const { id, y, leafTop, onSurface, hasWaterLevel } of columns) {
    if (leafTop >= 0) census.leafy++;
    if (onSurface) census.surface++;
    if (onSurface && hasWaterLevel) census.shore++;
    if (blockLiquid[id]) {
      census.water++;
      if (hasWaterLevel) census.smoothWater++;
      census.lowestWater = Math.min(census.lowestWater, y);
      census.highestWater = Math.max(census.highestWater, y);
    } else {
      census.landY += y;
      for (let channel = 0; channel < 3; channel++) census.landColour[channel] += colours[id][channel];
    }
  }
  return census;
}
