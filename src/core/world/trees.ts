// Natural trees. A tree stays ordinary blocks; once its logs are registered, they are drawn, hit and aimed at as a
// smooth trunk and its limbs. A log that is written over drops out of its tree.

import { naturalLogBlocks } from "../blocks/sets";
import { treeHash } from "../hash";
import { twoPi } from "../math";
import { bumpChunk, isWholeIn, joinChunk, leaveChunk } from "./cell-overlay";
import type { NaturalTree, NaturalTreeCell, NaturalTreeKind, NaturalTreeState } from "./overlay-types";
import { radialDistance } from "./tree-structure";
import { chunkSize, treeClaim, type World } from "./world";
import type { WorldWriter } from "./writer";

export const naturalTreeKinds: readonly NaturalTreeKind[] = [
  "oak",
  "birch",
  "pine",
  "willow",
  "alder",
  "snag",
  "fallen",
  "stump",
  "apple",
];

/** A tree whose blocks have been written. */
export interface TreeRegistration {
  /** The root cell. */
  x: number;
  y: number;
  z: number;
  /** An unknown kind counts as "oak". */
  kind?: string;
  /** Its logs, each as [x, y, z, block]. Any other entry is left out. */
  cells: readonly unknown[];
  /** Whether it is saved with the farm; by default, when the World records edits. */
  dynamic?: boolean;
}

/** No limb reaches farther than this many cells beyond its tree's logs. */
const limbMargin = 2;

/** The World's tree record; the first call makes it and starts following the writes. */
export function naturalTreeState(world: World): NaturalTreeState {
  if (world.naturalTrees) return world.naturalTrees;
  world.naturalTrees = {
    trees: new Map(),
    cells: new Map(),
    chunks: new Map(),
    chunkRevs: new Map(),
    renderDescriptors: new Map(),
    overrides: new Set(),
    partLRU: new Set(),
  };
  const previous = world.onNaturalTreeChange;
  world.onNaturalTreeChange = (x, y, z, oldId, newId) => {
    previous?.(x, y, z, oldId, newId);
    markTreeCellWritten(world, x, y, z);
  };
  return world.naturalTrees;
}

/** Registers a tree in place of any with the same root, taking over others' cells. Null without a valid log. */
export function registerNaturalTree(
  writer: Pick<WorldWriter, "roofWorld">,
  registration: TreeRegistration,
): NaturalTree | null {
  const world = writer.roofWorld;
  const tree = makeTree(world, registration);
  if (!tree) return null;
  const state = naturalTreeState(world);
  const earlier = state.trees.get(tree.id);
  if (earlier) retireTree(world, state, earlier);
  for (const cell of tree.cells) {
    const taken = state.cells.get(cell.k);
    state.cells.set(cell.k, cell);
    state.overrides.delete(cell.k);
    world.claims[cell.x + world.W * cell.z] |= treeClaim;
    if (taken) refreshNaturalTree(world, taken.tree);
  }
  for (const chunk of tree.chunks) joinChunk(state.chunks, chunk, tree);
  state.trees.set(tree.id, tree);
  refreshNaturalTree(world, tree);
  return tree;
}

/** The live tree cell here. Its `tree` leads to the root. */
export function naturalTreeCellAt(world: World, x: number, y: number, z: number): NaturalTreeCell | null {
  const state = world.naturalTrees;
  if (!state || !world.inBounds(x, y, z)) return null;
  const index = world.idx(x, y, z);
  const id = world.data[index];
  if (!naturalLogBlocks[id]) return null;
  const cell = state.cells.get(index);
  return cell && cell.id === id && !state.overrides.has(index) ? cell : null;
}

/** Whether a cell still belongs to its tree and still holds its log. */
export function isLiveTreeCell(world: World, cell: NaturalTreeCell): boolean {
  return naturalTreeCellAt(world, cell.x, cell.y, cell.z) === cell;
}

/** The trees listed in the chunks that a rectangle overlaps. */
export function naturalTreesNear(world: World, x0: number, z0: number, x1: number, z1: number): Set<NaturalTree> {
  const trees = new Set<NaturalTree>();
  forEachChunkOver(world, x0, z0, x1, z1, (chunk) => {
    for (const tree of world.naturalTrees?.chunks.get(chunk) ?? []) trees.add(tree);
  });
  return trees;
}

/** Drops all that was derived from a tree, so that it is built and drawn anew. */
export function refreshNaturalTree(world: World, tree: NaturalTree): void {
  const state = naturalTreeState(world);
  tree.parts = null;
  state.partLRU.delete(tree);
  for (const chunk of tree.chunks) {
    bumpChunk(state.chunkRevs, chunk);
    state.renderDescriptors.delete(chunk);
    world.markDirty((chunk % world.CX) * chunkSize, Math.floor(chunk / world.CX) * chunkSize);
  }
}

/** Any write takes a cell out of its tree, even one of the same log. */
function markTreeCellWritten(world: World, x: number, y: number, z: number): void {
  if (!(world.claims[x + world.W * z] & treeClaim)) return;
  const state = naturalTreeState(world);
  const cell = state.cells.get(world.idx(x, y, z));
  if (!cell) return;
  state.overrides.add(cell.k);
  refreshNaturalTree(world, cell.tree);
}

function retireTree(world: World, state: NaturalTreeState, tree: NaturalTree): void {
  refreshNaturalTree(world, tree);
  for (const cell of tree.cells) if (state.cells.get(cell.k) === cell) state.cells.delete(cell.k);
  for (const chunk of tree.chunks) leaveChunk(state.chunks, chunk, tree);
}

function makeTree(world: World, { x, y, z, kind, cells, dynamic }: TreeRegistration): NaturalTree | null {
  if (!isCell(world, x, y, z)) return null;
  const tree: NaturalTree = {
    id: `${x},${y},${z}`,
    x,
    y,
    z,
    kind: naturalTreeKinds.find((known) => known === kind) ?? "oak",
    cells: [],
    dynamic: dynamic ?? world.recordEdits,
    phase: treeHash(x, y, z) * twoPi,
    top: 0,
    height: 1,
    reach: 0,
    trunk: null,
    chunks: [],
    parts: null,
  };
  tree.cells = makeCells(world, tree, cells);
  if (tree.cells.length === 0) return null;
  const touch = (chunk: number) => {
    if (!tree.chunks.includes(chunk)) tree.chunks.push(chunk);
  };
  for (const cell of tree.cells) {
    tree.top = Math.max(tree.top, cell.y + 1);
    tree.reach = Math.max(tree.reach, Math.ceil(radialDistance(cell)) + limbMargin);
    forEachChunkOver(world, cell.x - limbMargin, cell.z - limbMargin, cell.x + limbMargin, cell.z + limbMargin, touch);
  }
  tree.height = Math.max(1, tree.top - y);
  return tree;
}

/** A cell that is given twice keeps its first place and its last block. */
function makeCells(world: World, tree: NaturalTree, entries: readonly unknown[]): NaturalTreeCell[] {
  const cells: NaturalTreeCell[] = [];
  for (const entry of entries) {
    if (!Array.isArray(entry)) continue;
    const [x, y, z, id] = entry;
    if (!isCell(world, x, y, z) || !Number.isInteger(id) || !naturalLogBlocks[id]) continue;
    const k = world.idx(x, y, z);
    const earlier = cells.find((cell) => cell.k === k);
    if (earlier) earlier.id = id;
    else cells.push({ x, y, z, id, k, tree });
  }
  return cells;
}

function isCell(world: World, x: unknown, y: unknown, z: unknown): boolean {
  return isWholeIn(x, 0, world.W) && isWholeIn(y, 0, world.H) && isWholeIn(z, 0, world.D);
}

function forEachChunkOver(
  world: World,
  x0: number,
  z0: number,
  x1: number,
  z1: number,
  visit: (chunk: number) => void,
): void {
  const lastX = Math.min(world.CX - 1, Math.floor(x1 / chunkSize));
  const lastZ = Math.min(world.CZ - 1, Math.floor(z1 / chunkSize));
  for (let cz = Math.max(0, Math.floor(z0 / chunkSize)); cz <= lastZ; cz++) {
    for (let cx = Math.max(0, Math.floor(x0 / chunkSize)); cx <= lastX; cx++) visit(cx + cz * world.CX);
  }
}
