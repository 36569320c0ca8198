// The cells of industrial shapes: chimneys, towers, tanks and heaps. A shape claims the blocks that it was drawn
// with and the air that its smooth surface reaches into. Any write turns a claimed cell back into what the grid holds.

import type { Vec3 } from "../vec";
import { bumpChunk, emptyCellOverlay } from "./cell-overlay";
import { type PartHit, partsCollide, raycastParts } from "./convex-queries";
import type { IndustrialCell, IndustrialShapeState } from "./overlay-types";
import { roofCellAt } from "./roof-cells";
import { industrialClaim, type World } from "./world";

/** The World's record of shapes; the first call makes it and starts following the writes. */
export function industrialShapeState(world: World): IndustrialShapeState {
  if (world.industrialShapes) return world.industrialShapes;
  world.industrialShapes = emptyCellOverlay();
  const previous = world.beforeWrite;
  world.beforeWrite = (x, y, z, id, play) => {
    previous?.(x, y, z, id, play);
    overrideIndustrialCell(world, x, y, z, id);
  };
  return world.industrialShapes;
}

/** The claimed cell here, while it is not overridden and the grid holds what it held when claimed. */
export function industrialCellAt(world: World, x: number, y: number, z: number): IndustrialCell | null {
  const state = world.industrialShapes;
  if (!state || !world.inBounds(x, y, z) || !(world.claims[x + world.W * z] & industrialClaim)) return null;
  const index = world.idx(x, y, z);
  const cell = state.cells.get(index);
  return cell && world.data[index] === cell.originalId && !state.overrides.has(index) ? cell : null;
}

/** Whether a live roof or industrial cell is here. */
export function shapedCellAt(world: World, x: number, y: number, z: number): boolean {
  return roofCellAt(world, x, y, z) !== null || industrialCellAt(world, x, y, z) !== null;
}

/** Whether the box of half width `r` and height `h` that stands at (x, y, z) overlaps the cell's parts. */
export function industrialCellCollides(
  cell: IndustrialCell,
  x: number,
  y: number,
  z: number,
  r: number,
  h: number,
): boolean {
  return partsCollide(cell.parts, x, y, z, r, h);
}

export function raycastIndustrialCell(
  cell: IndustrialCell,
  origin: Vec3,
  dir: Vec3,
  tMin = 0,
  tMax = Infinity,
): PartHit | null {
  return raycastParts(cell.parts, origin, dir, tMin, tMax);
}

/** Ends a cell's smoothness, since `newId` is written there. Breaking a smooth air cell changes no block at all. */
export function overrideIndustrialCell(world: World, x: number, y: number, z: number, newId?: number): void {
  const state = world.industrialShapes;
  if (!state || !world.inBounds(x, y, z) || !(world.claims[x + world.W * z] & industrialClaim)) return;
  const index = world.idx(x, y, z);
  if (!state.cells.has(index) || state.overrides.has(index)) return;
  state.overrides.add(index);
  // The hole lays bare the cut faces of its neighbours, which may belong to other chunks.
  for (let cz = Math.max(0, (z >> 4) - 1); cz <= Math.min(world.CZ - 1, (z >> 4) + 1); cz++) {
    for (let cx = Math.max(0, (x >> 4) - 1); cx <= Math.min(world.CX - 1, (x >> 4) + 1); cx++) {
      bumpChunk(state.chunkRevs, cx + cz * world.CX);
    }
  }
  state.revision++;
  if (world.recordEdits) world.edits.set(index, newId ?? world.data[index]);
  world.markDirty(x, z);
}
