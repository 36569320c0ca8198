// The earthworks of a new lot, a row at a time. Felling and cutting a wooded hillside takes too long for one frame, so
// in play it is done ahead of the lot's first building, which then finds its ground as it wants it.

import { grownRect, type Rect } from "../../core/geometry";
import { lotById } from "../../core/valley/lots";
import { logSurfaceEdits } from "../../core/world/surface-build";
import type { World } from "../../core/world/world";
import { forEachWorldColumn } from "../parts/earthworks";
import { lotLevel } from "../parts/lot-level";
import { gradeShelf, padColumn, slopeColumn, wasLevelled } from "../parts/site-pad";
import { lotWriter } from "./lot-writer";

export const padMargin = 2;
/** A new site is cut far into the hill behind it. Later banks keep to what may have grown there since. */
export const firstBankReach = 44;
/** How far from its pad a lot on a shelf in the hills has slopes. */
export const shelfReach = 24;

/** Each step is to run within `sweepingLeaves`. */
export function* breakGround(world: World, id: string): Generator<void, void> {
  const lot = lotById.get(id);
  if (!lot || wasLevelled(world, lot)) return;
  const writer = lotWriter(world, lot);
  const shaper = logSurfaceEdits(world, writer);
  const level = lotLevel(world, id);
  const pad = grownRect(lot, padMargin);
  // The pad comes last: a farm that is saved in between must not take the site for finished.
  if (lot.level !== undefined) {
    yield* gradeShelf(world, writer, pad, level, shelfReach);
  } else {
    for (const row of rowsOf(grownRect(pad, firstBankReach))) {
      forEachWorldColumn(world, row, 0, (x, z) => slopeColumn(world, shaper, pad, level, x, z));
      yield;
    }
  }
  for (const row of rowsOf(pad)) {
    forEachWorldColumn(world, row, 0, (x, z) => padColumn(world, shaper, lot, level, x, z));
    yield;
  }
}

function rowsOf({ x0, x1, z0, z1 }: Rect): Rect[] {
  return Array.from({ length: z1 - z0 }, (_, row) => ({ x0, x1, z0: z0 + row, z1: z0 + row + 1 }));
}
