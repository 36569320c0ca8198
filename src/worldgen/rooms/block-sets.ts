// The kinds of block that room detection and the furnisher tell apart. The sets are tables by block id.

import { blockIds } from "../../core/blocks/registry";
import { blockSet } from "../../core/blocks/tables";

/** Things that are used from the cell beside them, which therefore stays clear. */
export const fixtureBlocks = blockSet("bed", "chest", "workbench", "furnace", "stand", "trough", "sink", "toilet");

/** Counted as open floor when styles are marked, so that a furnished building yields the same rooms again. */
// biome-ignore format: table
export const furnitureBlocks = blockSet(
  "bed", "table", "chair", "sofa", "counter", "stove", "fridge", "pantry", "bookshelf", "shelf", "desk", "machine",
  "potted_plant", "crate", "hay", "server", "tank", "chest", "workbench", "furnace", "fence", "bench", "sink", "toilet",
);

/** The wools that a rug is laid in. */
export const rugWools = [blockIds.wool_red, blockIds.wool_blue, blockIds.wool_green, blockIds.wool_yellow];
