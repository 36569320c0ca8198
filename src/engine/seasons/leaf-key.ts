// Finds the tree of one leaf block, so that a leaf that falls from it has the colour of its crown.

import { blockIds } from "../../core/blocks/registry";
import type { World } from "../../core/world/world";
import { TreeIndex } from "./tree-index";

/** Wide enough for every trunk that can own the leaf. */
const searchRadius = 6;

/** The leaf key with which the mesher draws the block at this cell. */
export function leafKeyAt(world: World, x: number, y: number, z: number): number {
  const trees = new TreeIndex();
  trees.reset(world, x - searchRadius, z - searchRadius, 2 * searchRadius, 0);
  return trees.leafKey(x, y, z, world.get(x, y, z) === blockIds.birch_leaves);
}
