// The doorways that builders recorded on lots, in a save. A load builds the fixed town and the public works again,
// but a lot comes back as bare edits, in which a scan misses many doors, such as those in a corner or between
// two low ceilings.

import { lotById } from "../valley/lots";
import { isCellIndex, isWholeIn } from "./cell-overlay";
import { doorwayKey } from "./records";
import type { World } from "./world";

/** The lot, the index of the first cell, the size in cells, and the step to the outside. */
export type SavedDoorway = [lot: string, cell: number, width: number, height: number, ox: number, oz: number];

export function serializeLotDoorways(world: World): SavedDoorway[] {
  const saved: SavedDoorway[] = [];
  for (const { building = "", x, y, z, width, height, ox, oz } of world.doorOpenings.values()) {
    if (lotById.has(building)) saved.push([building, world.idx(x, y, z), width, height, ox, oz]);
  }
  return saved;
}

/** Bad entries are skipped. Whether a doorway still stands is for the doors to judge. */
export function restoreLotDoorways(world: World, section: unknown): void {
  if (!Array.isArray(section)) return;
  for (const entry of section) {
    if (!isSavedDoorway(world, entry)) continue;
    const [building, cell, width, height, ox, oz] = entry;
    const [x, y, z] = world.cellOf(cell);
    const frame = { x, y, z, width, height, alongX: oz !== 0 };
    const key = doorwayKey(frame);
    world.doorOpenings.set(key, { ...frame, key, building, ox, oz, generated: true });
  }
}

function isSavedDoorway(world: World, entry: unknown): entry is SavedDoorway {
  if (!Array.isArray(entry)) return false;
  const [lot, cell, width, height, ox, oz] = entry;
  const isUnitStep = isWholeIn(ox, -1, 2) && isWholeIn(oz, -1, 2) && Math.abs(ox) + Math.abs(oz) === 1;
  const hasSize = isWholeIn(width, 1, world.W) && isWholeIn(height, 1, world.H);
  return lotById.has(lot) && isCellIndex(world, cell) && hasSize && isUnitStep;
}
