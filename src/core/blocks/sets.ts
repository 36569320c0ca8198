// Sets of blocks that several rooms share. Each is a table by block id: `leafBlocks[id]` is 1 for a member.
// Sets that look alike differ by a block or two on purpose.
import { blockSet } from "./tables";

export const leafBlocks = blockSet("leaves", "birch_leaves", "pine_leaves");

/** The logs of living trees; a snag is no trunk. */
export const trunkBlocks = blockSet("log", "birch_log", "pine_log");

/** Leaves and trunks. They make no ceiling: a cell under a tree is not inside. */
export const treeBlocks = blockSet("leaves", "birch_leaves", "pine_leaves", "log", "birch_log", "pine_log");

/** Trees with the dead ones: what may stand right on smooth ground, and what distant terrain looks through. */
// biome-ignore format: table
export const treeCoverBlocks = blockSet("log", "birch_log", "pine_log", "snag_log", "leaves", "birch_leaves", "pine_leaves");

/** Drawn as small three-dimensional flowers. */
// biome-ignore format: table
export const roundedFlowerBlocks = blockSet(
  "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple", "flower_wilted",
);

/** The plants of which a low plant-card density draws only a share. */
export const thinnedPlants = blockSet("tall_grass", "fern", "reeds", "cattail", "beach_grass");

/** The ground that the shore builder may reshape. */
export const softGroundBlocks = blockSet("grass", "dirt", "sand", "podzol", "coarse_dirt", "gravel");

/** The small plants that builders look through, lift with the ground or clear. */
// biome-ignore format: table
export const groundPlantBlocks = blockSet(
  "tall_grass", "fern", "flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple",
  "bush", "beach_grass", "flower_wilted",
);

/** The work surfaces that chairs and sofas turn toward. */
export const tableBlocks = blockSet("table", "desk", "counter", "workbench");

export const glassBlocks = blockSet("window", "office_glass", "glass");

/** A fence line runs on into one of these. */
export const fenceJoinBlocks = blockSet("fence", "lamp_post");

/** The logs of any tree, dead ones included. */
export const naturalLogBlocks = blockSet("log", "birch_log", "pine_log", "snag_log");

/** The ground that the smooth surface covers. */
// biome-ignore format: table
export const naturalGroundBlocks = blockSet(
  "grass", "dirt", "coarse_dirt", "podzol", "mud", "sand", "wet_sand", "shells", "gravel", "stone", "mossy_stone",
  "snow", "terra_red", "terra_orange", "terra_tan", "terra_brown", "terra_white", "clay", "basalt", "dry_grass",
  "coal_ore", "copper_ore", "rare_earth_ore",
);

/** What the smooth surface covers at the base of a road column. */
export const surfaceRoadBlocks = blockSet("asphalt", "sidewalk", "road_line", "gravel");
