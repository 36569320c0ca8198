// What decay has changed on shut buildings, in a save: for each building four numbers a cell.

import { isBlockId, isCellIndex } from "./cell-overlay";
import type { DecayedCell } from "./records";
import type { World } from "./world";

/** A building's id, then cell index, block before, block after, and 1 for a smooth roof cell, again and again. */
export type SavedDecay = [building: string, cells: number[]][];

export function serializeDecay(world: World): SavedDecay {
  return [...world.decayed].map(([building, cells]) => [
    building,
    [...cells].flatMap(([index, { before, after, smooth }]) => [index, before, after, Number(smooth)]),
  ]);
}

/** Bad entries are skipped. */
export function restoreDecay(world: World, section: unknown): void {
  if (!Array.isArray(section)) return;
  for (const entry of section) {
    if (Array.isArray(entry) && typeof entry[0] === "string" && Array.isArray(entry[1])) {
      world.decayed.set(entry[0], readCells(world, entry[1]));
    }
  }
}

function readCells(world: World, numbers: unknown[]): Map<number, DecayedCell> {
  const cells = new Map<number, DecayedCell>();
  for (let start = 0; start + 4 <= numbers.length; start += 4) {
    const [index, before, after, smooth] = numbers.slice(start, start + 4);
    if (isCellIndex(world, index) && isBlockId(before) && isBlockId(after)) {
      cells.set(index, { before, after, smooth: smooth === 1 });
    }
  }
  return cells;
}
