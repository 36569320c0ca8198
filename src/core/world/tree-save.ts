// Natural trees in a save: those grown in play, which the generator does not make again, and the felled logs of all.

import { isCellIndex } from "./cell-overlay";
import type { NaturalTree, NaturalTreeKind } from "./overlay-types";
import { isLiveTreeCell, naturalTreeKinds, naturalTreeState, refreshNaturalTree, registerNaturalTree } from "./trees";
import type { World } from "./world";

/** The root, the kind, and every log as [x, y, z, block]. */
export type SavedTree = [x: number, y: number, z: number, kind: NaturalTreeKind, cells: number[][]];

const mostSavedTrees = 10000;
const mostSavedCells = 512;

export function serializeNaturalTrees(world: World): SavedTree[] {
  return [...(world.naturalTrees?.trees.values() ?? [])]
    .filter((tree) => tree.dynamic && tree.cells.some((cell) => isLiveTreeCell(world, cell)))
    .map((tree) => [tree.x, tree.y, tree.z, tree.kind, tree.cells.map(({ x, y, z, id }) => [x, y, z, id])]);
}

export function serializeNaturalTreeOverrides(world: World): number[] {
  return [...(world.naturalTrees?.overrides ?? [])];
}

/** Registers the saved trees, all their cells live; restore the overrides afterwards. Bad entries are skipped. */
export function restoreNaturalTrees(world: World, section: unknown): void {
  if (!Array.isArray(section)) return;
  for (const entry of section.slice(0, mostSavedTrees)) {
    if (!Array.isArray(entry) || entry.length !== 5) continue;
    const [x, y, z, kind, cells] = entry;
    if (!naturalTreeKinds.includes(kind) || !Array.isArray(cells) || cells.length > mostSavedCells) continue;
    registerNaturalTree(world, { x, y, z, kind, cells, dynamic: true });
  }
}

export function restoreNaturalTreeOverrides(world: World, section: unknown): void {
  if (!Array.isArray(section)) return;
  const state = naturalTreeState(world);
  const changed = new Set<NaturalTree>();
  for (const index of section) {
    const cell = isCellIndex(world, index) ? state.cells.get(index) : undefined;
    if (!cell) continue;
    state.overrides.add(cell.k);
    changed.add(cell.tree);
  }
  for (const tree of changed) refreshNaturalTree(world, tree);
}
