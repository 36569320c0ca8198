// The ground that the mill works through, cell by cell, and what that does to its vegetation.

import type { Rect } from "../../../core/geometry";
import { planeLength } from "../../../core/geometry";
import { loggingWoods, namedAreas } from "../../../core/valley/layout";
import type { SimContext } from "../../kernel/context";
import type { SimGeography } from "../../kernel/geography";
import { cellCentre, cellIndex, cellSize } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";

/** What is left where the loggers have been. */
const loggedVegFloor = 0.05;

let cellOrder: Record<"woods" | "withHills", readonly number[]> | undefined;

/** Its own woods, nearest to the mill first; under a lease the forestry hills follow. */
function loggingCells(leased: boolean): readonly number[] {
  if (!cellOrder) {
    const woods = cellsOf(loggingWoods).sort((a, b) => distanceFromMill(a) - distanceFromMill(b));
    cellOrder = { woods, withHills: [...new Set([...woods, ...cellsOf(namedAreas.forestry)])] };
  }
  return leased ? cellOrder.withHills : cellOrder.woods;
}

export function clearWoods(ctx: SimContext, trees: number): void {
  const { logging, grids, eco } = ctx.S;
  const cells = loggingCells(logging.leased === true);
  for (let left = trees; left > 0 && logging.cellIdx < cells.length; left -= 3) {
    const cell = cells[logging.cellIdx];
    const cut = 0.02 * Math.min(3, left);
    const before = grids.veg[cell];
    grids.veg[cell] = thinned(before, cut, loggedVegFloor);
    ctx.G.vegCap[cell] = thinned(ctx.G.vegCap[cell], cut, loggedVegFloor);
    logging.capCut ??= {};
    logging.capCut[cell] = (logging.capCut[cell] ?? 0) + cut;
    eco.landLost = (eco.landLost ?? 0) + before - grids.veg[cell];
    if (grids.veg[cell] <= 0.08) logging.cellIdx++;
  }
}

/** For a save without its vegetation caps. */
export function restoreLoggingVegCaps({ logging }: SimState, { vegCap }: SimGeography): void {
  for (const [key, cut] of Object.entries(logging.capCut ?? {})) {
    const cell = Number(key);
    vegCap[cell] = thinned(vegCap[cell], cut, loggedVegFloor);
  }
}

/** Vegetation after a cut that stops at `floor`. Ground that is barer than that already stays as it is. */
export function thinned(veg: number, cut: number, floor: number): number {
  return Math.max(Math.min(veg, floor), veg - cut);
}

function cellsOf({ x0, z0, x1, z1 }: Rect): number[] {
  const cells = new Set<number>();
  for (let x = x0; x < x1; x += cellSize) {
    for (let z = z0; z < z1; z += cellSize) cells.add(cellIndex(x + cellSize / 2, z + cellSize / 2));
  }
  return [...cells];
}

function distanceFromMill(cell: number): number {
  const [x, z] = cellCentre(cell);
  return planeLength(x - loggingWoods.mill[0], z - loggingWoods.mill[1]);
}
