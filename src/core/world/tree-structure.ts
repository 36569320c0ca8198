// How a tree's logs hang together: which are its trunk, and from which log each limb grows. Growing a valley's ten
// thousand trees takes none of this, so it is worked out when it is asked for.

import { planeLength } from "../geometry";
import type { NaturalTree, NaturalTreeCell } from "./overlay-types";

/** How far the trunk may step sideways from one level to the next. */
const trunkStep = 1.5;
/** How far a limb may lie from its parent. */
const limbStep = 2.05;

export function trunkCellAt(tree: NaturalTree, y: number): NaturalTreeCell | undefined {
  tree.trunk ??= findTrunk(tree);
  return y >= tree.y ? tree.trunk[y - tree.y] : undefined;
}

/** Whether a cell is part of the trunk. All others are limbs. */
export function isTrunkCell(cell: NaturalTreeCell): boolean {
  return trunkCellAt(cell.tree, cell.y) === cell;
}

/** A cell's horizontal distance from the root. */
export function radialDistance({ x, z, tree }: NaturalTreeCell): number {
  return planeLength(x - tree.x, z - tree.z);
}

/**
 * The log that a limb grows from: the nearest one that lies closer to the root; among equals the most level one, then
 * the lowest index.
 */
export function limbParent(limb: NaturalTreeCell): NaturalTreeCell | null {
  const { tree } = limb;
  let parent: NaturalTreeCell | null = null;
  for (const other of tree.cells) {
    if (other === limb || distanceSquared(other, limb) > limbStep ** 2) continue;
    const inward =
      tree.kind === "fallen"
        ? distanceSquared(other, tree) < distanceSquared(limb, tree)
        : isTrunkCell(other) || radialDistance(other) < radialDistance(limb) - 0.01;
    if (inward && (!parent || compareParents(limb, other, parent) < 0)) parent = other;
  }
  return parent;
}

/** Whether nothing grows from a limb. */
export function isLimbTip(limb: NaturalTreeCell): boolean {
  return !limb.tree.cells.some(
    (other) => distanceSquared(other, limb) <= limbStep ** 2 && !isTrunkCell(other) && limbParent(other) === limb,
  );
}

/** Climbs from the root, on each level to the log nearest the one below. A fallen tree has no trunk. */
function findTrunk(tree: NaturalTree): (NaturalTreeCell | undefined)[] {
  const trunk: (NaturalTreeCell | undefined)[] = [];
  if (tree.kind === "fallen") return trunk;
  let below: { x: number; z: number } = tree;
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
    trunk.push(nearest);
    below = nearest ?? below;
  }
  return trunk;
}

function compareParents(limb: NaturalTreeCell, a: NaturalTreeCell, b: NaturalTreeCell): number {
  return (
    distanceSquared(a, limb) - distanceSquared(b, limb) || Math.abs(a.y - limb.y) - Math.abs(b.y - limb.y) || a.k - b.k
  );
}

function distanceSquared(a: NaturalTreeCell, b: { x: number; y: number; z: number }): number {
  return (a.x - b.x) ** 2 + (a.y - b.y) ** 2 + (a.z - b.z) ** 2;
}
