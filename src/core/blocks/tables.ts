// The registry as flat tables of 256 bytes by block id, for inner loops: the mesher, physics and the light volume
// test a cell with one indexed read. Air and unassigned ids read 0 everywhere.
import { type ModelName, propModelNames } from "./model-names";
import { type BlockDef, type BlockName, blockDefs, blockIds } from "./registry";

/** A table that holds, for each block, what `read` says of it (1 for true). */
export function blockTable(read: (def: Readonly<BlockDef>) => number | boolean | undefined): Uint8Array {
  const table = new Uint8Array(256);
  for (const def of blockDefs) table[def.id] = Number(read(def) ?? 0);
  return table;
}

/** A set of blocks as a table: `set[id]` is 1 for the named blocks and 0 for all others. */
export function blockSet(...names: BlockName[]): Uint8Array {
  const table = new Uint8Array(256);
  for (const name of names) table[blockIds[name]] = 1;
  return table;
}

export const blockOpaque = blockTable((def) => def.opaque);
export const blockSolid = blockTable((def) => def.solid);
export const blockCross = blockTable((def) => def.cross);
export const blockCutout = blockTable((def) => def.cutout);
export const blockLiquid = blockTable((def) => def.liquid);
export const blockHidden = blockTable((def) => def.hidden);

/** The names of the prop models by index; index 0, the empty name, means no model. */
export const blockModelNames: readonly ModelName[] = propModelNames;

/** The index in `blockModelNames` of the model that draws a block. */
export const blockModelIndex = blockTable((def) => blockModelNames.indexOf(def.model ?? ""));

/** Inside a room the tops of these are drawn as rugs. */
export const woolBlocks = blockSet("wool_red", "wool_white", "wool_green", "wool_yellow", "wool_blue");

/** Faces of these that look into a room take that room's style. */
// biome-ignore format: table
export const buildingMaterial = blockSet(
  "planks", "red_planks", "white_planks", "blue_planks", "yellow_planks", "green_planks", "dark_planks",
  "drift_planks", "teal_planks", "pink_planks", "cedar",
  "cobble", "brick", "stone_brick", "dark_brick", "concrete", "concrete_dark", "white_concrete", "red_concrete",
  "stone", "mossy_stone", "basalt", "clay", "terra_red", "terra_orange", "terra_brown", "terra_tan", "terra_white",
  "log", "birch_log", "pine_log", "metal", "metal_dark", "metal_rust",
  "roof_dark", "roof_red", "roof_blue", "roof_green", "roof_teal", "asphalt", "sidewalk", "sign_board",
  "wool_red", "wool_white", "wool_green", "wool_yellow", "wool_blue",
);
