// The limbs of the trees in one chunk, as triangles: which cells there are, what they will cost, and one cell's faces.

import { blockDefs } from "../../core/blocks/registry";
import { tileSlot } from "../../core/model-mesh";
import { emptyBounds, widenBounds } from "../../core/world/convex";
import type { NaturalTreeCell, NaturalTreeState, TreeChunkDescriptor } from "../../core/world/overlay-types";
import { treeLogFaces } from "../../core/world/tree-pieces";
import { isTrunkCell } from "../../core/world/tree-structure";
import { isLiveTreeCell } from "../../core/world/trees";
import type { World } from "../../core/world/world";
import type { ChunkModel } from "./chunk-model";

/** The sides of a limb's rings. */
export type RingSides = 10 | 6 | 4;

/** How far a limb may reach out of its cell. */
const limbReach = 3;

/** The sides for a chunk at a distance. The bands overlap, so that a chunk at a boundary is not built again and again. */
export function treeLodSides(distance: number, previous?: RingSides): RingSides {
  if (previous === 10 && distance < 56) return 10;
  if (previous === 6 && distance >= 40 && distance < 124) return 6;
  if (previous === 4 && distance >= 100) return 4;
  return distance < 48 ? 10 : distance < 112 ? 6 : 4;
}

/** The tree cells inside a chunk, live or not. */
export function chunkTreeCells(world: World, state: NaturalTreeState, chunk: number): NaturalTreeCell[] {
  const cells: NaturalTreeCell[] = [];
  for (const tree of state.chunks.get(chunk) ?? []) {
    for (const cell of tree.cells) if (world.chunkOf(cell.x, cell.z) === chunk) cells.push(cell);
  }
  return cells;
}

export function treeChunkDescriptor(world: World, state: NaturalTreeState, chunk: number): TreeChunkDescriptor {
  let descriptor = state.renderDescriptors.get(chunk);
  if (descriptor) return descriptor;
  descriptor = { cells: 0, pieces: 0, bounds: emptyBounds() };
  for (const cell of chunkTreeCells(world, state, chunk)) {
    if (!isLiveTreeCell(world, cell)) continue;
    const { x, y, z } = cell;
    descriptor.cells++;
    descriptor.pieces += y > cell.tree.y && isTrunkCell(cell) ? 1 : 2;
    widenBounds(descriptor.bounds, x - limbReach, y - limbReach, z - limbReach);
    widenBounds(descriptor.bounds, x + 1 + limbReach, y + 1 + limbReach, z + 1 + limbReach);
  }
  state.renderDescriptors.set(chunk, descriptor);
  return descriptor;
}

/** The most vertices that a chunk's mesh can have: every side of every piece, and two caps a cell. */
export function estimateTreeVertices({ cells, pieces }: TreeChunkDescriptor, sides: number): number {
  return 6 * sides * pieces + 6 * (sides - 2) * cells;
}

/** Of the face in hand. */
const colour = new Float64Array(3);

/** Appends the limbs of one cell. */
export function emitTreeCell(model: ChunkModel, world: World, cell: NaturalTreeCell, sides: RingSides): void {
  const { tTop, tSide } = blockDefs[cell.id];
  const log = treeLogFaces(world, cell, sides);
  for (let face = 0; face < log.count; face++) {
    if (!log.visible[face]) continue;
    const normal = 3 * face;
    const slant = 3 * log.normals[normal] + log.normals[normal + 1] + 5 * log.normals[normal + 2];
    colour.fill(log.cap[face] ? 0.97 : 0.96 + 0.035 * Math.sin(slant + cell.tree.phase));
    model.addLogFace(log, face, colour, tileSlot(log.cap[face] && !log.bark[face] ? tTop : tSide));
  }
}
