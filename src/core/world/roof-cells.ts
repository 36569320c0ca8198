// The cells of smooth roofs. The grid keeps plain blocks under a roof; collision, aiming and drawing look a cell up
// here and use its parts instead of the cube. Any write from outside turns the cell into a plain block for good.

import type { Vec3 } from "../vec";
import { bumpChunk, emptyCellOverlay } from "./cell-overlay";
import { type PartHit, partsCollide, raycastParts } from "./convex-queries";
import type { RoofCell, RoofPlan, SmoothRoofState } from "./overlay-types";
import { roofClaim, type World } from "./world";

/** The World's roof record; the first call makes it and starts following the writes. */
export function smoothRoofState(world: World): SmoothRoofState {
  if (world.smoothRoofs) return world.smoothRoofs;
  const state: SmoothRoofState = { ...emptyCellOverlay<RoofCell, RoofPlan>(), writing: 0 };
  world.smoothRoofs = state;
  const previous = world.beforeWrite;
  world.beforeWrite = (x, y, z, id, play) => {
    previous?.(x, y, z, id, play);
    if (world.claims[x + world.W * z] & roofClaim) overrideRoofCell(world, state, x, y, z, id, play);
  };
  return state;
}

/** Runs `write` as the roof code's own writing, which overrides no roof cell. */
export function writeAsRoof(state: SmoothRoofState, write: () => void): void {
  state.writing++;
  try {
    write();
  } finally {
    state.writing--;
  }
}

/** Makes an overridden cell part of its roof again. The grid must hold the roof's block there. */
export function restoreRoofCell(world: World, index: number): void {
  const state = smoothRoofState(world);
  if (!state.overrides.delete(index)) return;
  const [x, , z] = world.cellOf(index);
  for (const chunk of chunksTouching(world, x, z)) bumpChunk(state.chunkRevs, chunk);
  state.revision++;
  world.markDirty(x, z);
}

/** The roof cell here, while it is not overridden and the grid still holds its block. */
export function roofCellAt(world: World, x: number, y: number, z: number): RoofCell | null {
  const state = world.smoothRoofs;
  if (!state || !world.inBounds(x, y, z) || !(world.claims[x + world.W * z] & roofClaim)) return null;
  const index = world.idx(x, y, z);
  const cell = state.cells.get(index);
  return cell && world.data[index] === cell.id && !state.overrides.has(index) ? cell : null;
}

/** Whether a wall part fills the whole cell, so that it can be meshed as a cube. */
export function roofCellHasCube(cell: RoofCell): boolean {
  for (const part of cell.parts) if (part.fullCube && !part.isRoof) return true;
  return false;
}

/** Whether the box of half width `r` and height `h` that stands at (x, y, z) overlaps the cell's parts. */
export function roofCellCollides(cell: RoofCell, x: number, y: number, z: number, r: number, h: number): boolean {
  return partsCollide(cell.parts, x, y, z, r, h);
}

export function raycastRoofCell(cell: RoofCell, origin: Vec3, dir: Vec3, tMin = 0, tMax = Infinity): PartHit | null {
  return raycastParts(cell.parts, origin, dir, tMin, tMax);
}

function overrideRoofCell(
  world: World,
  state: SmoothRoofState,
  x: number,
  y: number,
  z: number,
  id: number,
  play: boolean,
): void {
  const index = world.idx(x, y, z);
  if (state.writing > 0 || !state.cells.has(index)) return;
  state.overrides.add(index);
  for (const chunk of chunksTouching(world, x, z)) bumpChunk(state.chunkRevs, chunk);
  if (!play) return;
  // The World does none of this for a write of the same block, yet the cell has just become a cube.
  state.revision++;
  if (world.recordEdits) world.edits.set(index, id);
  world.markDirty(x, z);
}

/** A column's chunk and those across its sides: a hole lays bare the cut faces of the cells next to it. */
function chunksTouching(world: World, x: number, z: number): Set<number> {
  const chunks = new Set([world.chunkOf(x, z)]);
  for (const step of [-1, 1]) {
    if (world.hasColumn(x + step, z)) chunks.add(world.chunkOf(x + step, z));
    if (world.hasColumn(x, z + step)) chunks.add(world.chunkOf(x, z + step));
  }
  return chunks;
}
