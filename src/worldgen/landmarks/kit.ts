// What the landmarks share: clearing what grew where they stand, their footings in the sea, and their lamp posts.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";
import type { World } from "../../core/world/world";
import { fillColumn } from "../parts/kit";

// biome-ignore format: table
export const clearableGrowth = blockSet(
  "leaves", "birch_leaves", "pine_leaves", "log", "birch_log", "pine_log", "tall_grass", "bush", "fern", "sapling",
  "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple", "flower_wilted", "beach_grass",
  "young_tree", "dry_grass", "dead_crop",
);

/** A post of `height` cells from `y` up, with a lamp on top. */
export function raiseLamp(world: World, x: number, y: number, z: number, height = 3): void {
  fillColumn(world, x, y, y + height - 1, z, blockIds.lamp_post);
  world.gset(x, y + height, z, blockIds.lamp);
}

/**
 * Fills the water under a cell down to the sea bed. Sealed in, the smooth ground would take it for the column's water,
 * and draw the sea down to its level.
 */
export function underpin(world: World, x: number, y: number, z: number, block: number): void {
  for (let below = y - 1; world.get(x, below, z) === blockIds.water; below--) world.gset(x, below, z, block);
}
