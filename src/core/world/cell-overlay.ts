// The bookkeeping that the overlays share: members listed by chunk, a counter a chunk, and checks of saved numbers.

import { blockDefs } from "../blocks/registry";
import type { CellOverlay } from "./overlay-types";
import type { World } from "./world";

export function emptyCellOverlay<Cell, Plan>(): CellOverlay<Cell, Plan> {
  return {
    cells: new Map(),
    plans: new Map(),
    chunks: new Map(),
    chunkRevs: new Map(),
    overrides: new Set(),
    revision: 0,
  };
}

/** Tells the drawing that a chunk has changed. */
export function bumpChunk(chunkRevs: Map<number, number>, chunk: number): void {
  chunkRevs.set(chunk, (chunkRevs.get(chunk) ?? 0) + 1);
}

/** How often an overlay has changed in a chunk. What was built from an earlier count is out of date. */
export function chunkRevision({ chunkRevs }: { chunkRevs: ReadonlyMap<number, number> }, chunk: number): number {
  return chunkRevs.get(chunk) ?? 0;
}

export function joinChunk<Member>(chunks: Map<number, Set<Member>>, chunk: number, member: Member): void {
  const members = chunks.get(chunk);
  if (members) members.add(member);
  else chunks.set(chunk, new Set([member]));
}

/** Takes a member out of its chunk; the chunk's entry goes with its last member. */
export function leaveChunk<Member>(chunks: Map<number, Set<Member>>, chunk: number, member: Member): void {
  const members = chunks.get(chunk);
  if (members?.delete(member) && members.size === 0) chunks.delete(chunk);
}

/** Whether a value is a whole number from `low` up to, but not including, `end`. */
export function isWholeIn(value: unknown, low: number, end: number): value is number {
  return typeof value === "number" && Number.isInteger(value) && value >= low && value < end;
}

/** Whether a value is a number from `low` to `high`, both included. */
export function isBetween(value: unknown, low: number, high: number): value is number {
  return typeof value === "number" && value >= low && value <= high;
}

/** Whether a value is a number above 0 and at most `limit`. */
export function isPositiveUpTo(value: unknown, limit: number): value is number {
  return typeof value === "number" && value > 0 && value <= limit;
}

export function isCellIndex(world: World, value: unknown): value is number {
  return isWholeIn(value, 0, world.data.length);
}

/** Whether a value is the id of a registered block, air included. */
export function isBlockId(value: unknown): value is number {
  return isWholeIn(value, 0, blockDefs.length);
}
