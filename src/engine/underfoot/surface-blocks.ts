// The blocks by what a foot feels of them. Each set is a table by block id.
import { blockSet } from "../../core/blocks/tables";

// biome-ignore format: table
export const woodSurfaceBlocks = blockSet(
  "planks", "red_planks", "white_planks", "blue_planks", "yellow_planks", "green_planks", "dark_planks",
  "drift_planks", "teal_planks", "pink_planks", "cedar", "log", "birch_log", "pine_log", "snag_log", "log_pile",
  "crate", "scaffold", "trough", "chest", "workbench", "table", "bookshelf", "counter", "desk", "pantry", "stand",
  "bed", "sign_board", "fence", "bench", "chair",
);

// biome-ignore format: table
export const stoneSurfaceBlocks = blockSet(
  "stone", "mossy_stone", "cobble", "brick", "stone_brick", "dark_brick", "concrete", "concrete_dark",
  "white_concrete", "red_concrete", "basalt", "headstone", "terra_red", "terra_orange", "terra_brown", "terra_tan",
  "terra_white", "coal_ore", "copper_ore", "rare_earth_ore", "coal", "furnace",
  "roof_dark", "roof_red", "roof_blue", "roof_green", "roof_teal", "glass", "window", "office_glass",
);

// biome-ignore format: table
export const metalSurfaceBlocks = blockSet(
  "metal", "metal_dark", "metal_rust", "solar", "tank", "turbine", "server", "machine", "stove", "fridge", "shelf",
  "lamp", "lamp_post", "buoy",
);

// biome-ignore format: table
export const dirtSurfaceBlocks = blockSet(
  "dirt", "coarse_dirt", "podzol", "farmland_dry", "farmland_wet", "clay", "ash", "sawdust", "beaver_dam",
);

// biome-ignore format: table
export const softSurfaceBlocks = blockSet(
  "wool_red", "wool_white", "wool_green", "wool_yellow", "wool_blue", "sofa", "bed",
);

export const roadSurfaceBlocks = blockSet("asphalt", "road_line", "sidewalk");
export const gravelSurfaceBlocks = blockSet("gravel", "shells");
export const sandSurfaceBlocks = blockSet("sand", "wet_sand");
export const mudSurfaceBlocks = blockSet("mud", "sludge");
export const grassSurfaceBlocks = blockSet("grass", "dry_grass");
export const leafSurfaceBlocks = blockSet("leaves", "birch_leaves", "pine_leaves", "hay");

/** The crowns that shed their leaves in autumn. */
export const canopyLeafBlocks = blockSet("leaves", "birch_leaves");

/** The plants that swish against the legs. */
// biome-ignore format: table
export const brushBlocks = blockSet(
  "tall_grass", "fern", "bush", "beach_grass", "reeds", "cattail", "marsh_orchid", "young_tree", "sapling",
  "wheat_2", "wheat_3", "crop",
);
