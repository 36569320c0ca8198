// From any log to the tree that it is part of.
import type { Cell } from "../../api/farm";
import { leafBlocks } from "../../core/blocks/sets";
import { naturalTreeCellAt } from "../../core/world/trees";
import type { World } from "../../core/world/world";
import { isLogBlock, trunkBase } from "../../worldgen/terrain/felling";

const tallestTrunk = 24;

/** The lowest log of the tree. A branch leads to its own trunk; a log that lies on the ground stands for itself. */
export function treeFoot(world: World, log: Cell): Cell {
  const tree = naturalTreeCellAt(world, log.x, log.y, log.z)?.tree;
  const rooted =
    tree && tree.kind !== "fallen" && tree.kind !== "stump" && isLogBlock(world.get(tree.x, tree.y, tree.z));
  const { x, y, z } = rooted ? tree : log;
  return { x, y: trunkBase(world, x, y, z), z };
}

/** Whether leaves surround the top of the trunk that rises from this cell: whether the tree lives. */
export function hasCanopy(world: World, x: number, y: number, z: number): boolean {
  let top = y;
  while (top - y < tallestTrunk && isLogBlock(world.get(x, top + 1, z))) top++;
  for (let level = top - 1; level <= top + 2; level++) {
    for (let dz = -2; dz <= 2; dz++) {
      for (let dx = -2; dx <= 2; dx++) if (leafBlocks[world.get(x + dx, level, z + dz)]) return true;
    }
  }
  return false;
}
