// Finds the trunk among a tree's logs, and for every other log the one that it grows from.

import type { NaturalTree, NaturalTreeCell } from "./overlay-types";

/** Shared by all cells without children, of which a valley has tens of thousands. */
export const noChildren: readonly NaturalTreeCell[] = [];

/** How far the trunk may step sideways from one level to the next. */
const trunkStep = 1.5;
/** How far a limb may lie from its parent. */
const limbStep = 2.05;

/** Sets the `trunk` of a new tree, and its cells' `trunk`, `parent` and `children`. */
export function buildTreeStructure(tree: NaturalTree): void {
  if (tree.kind !== "fallen") findTrunk(tree);
  for (const cell of tree.cells) {
    cell.parent = cell.trunk ? (trunkCellAt(tree, cell.y - 1) ?? null) : limbParent(tree, cell);
    if (cell.parent) cell.parent.children = cell.parent.children.concat(cell);
  }
}

export function trunkCellAt(tree: NaturalTree, y: number): NaturalTreeCell | undefined {
  return y >= tree.y && y < tree.top ? tree.trunk[y - tree.y] : undefined;
}

/** Climbs from the root, on each level to the log nearest the one below. */
function findTrunk(tree: NaturalTree): void {
  let below: { x: number; z: number } = tree;
  tree.trunk = new Array(tree.height);
  for (let y = tree.y; y < tree.top; y++) {
    let nearest: NaturalTreeCell | undefined;
    let least = trunkStep ** 2;
    for (const cell of tree.cells) {
      if (cell.y !== y) continue;
      const distance = (cell.x - below.x) ** 2 + (cell.z - below.z) ** 2;
      if (distance > least || (nearest && distance === least && cell.k > nearest.k)) continue;
      nearest = cell;
      least = distance;
    }
    if (!nearest) continue;
    nearest.trunk = true;
    tree.trunk[y - tree.y] = nearest;
    below = nearest;
  }
}

/** The nearest log that lies closer to the root; among equals the most level one, then the lowest index. */
function limbParent(tree: NaturalTree, limb: NaturalTreeCell): NaturalTreeCell | null {
  let parent: NaturalTreeCell | null = null;
  for (const other of tree.cells) {
    if (other === limb || distanceSquared(other, limb) > limbStep ** 2) continue;
    const inward =
      tree.kind === "fallen"
        ? distanceSquared(other, tree) < distanceSquared(limb, tree)
        : other.trunk || other.radial < limb.radial - 0.01;
    if (inward && (!parent || compareParents(limb, other, parent) < 0)) parent = other;
  }
  return parent;
}

function compareParents(limb: NaturalTreeCell, a: NaturalTreeCell, b: NaturalTreeCell): number {
  return (
    distanceSquared(a, limb) - distanceSquared(b, limb) || Math.abs(a.y - limb.y) - Math.abs(b.y - limb.y) || a.k - b.k
  );
}

function distanceSquared(a: NaturalTreeCell, b: { x: number; y: number; z: number }): number {
  return (a.x - b.x) ** 2 + (a.y - b.y) ** 2 + (a.z - b.z) ** 2;
}
