// The prop models that stand for blocks, with the variants that the neighbourhood of a block can choose instead.

/** Prop records and `blockModelIndex` hold positions in this list; position 0 means "no model". */
// biome-ignore format: table
export const propModelNames = [
  "", "chair", "sofa", "bed", "potted_plant", "fence", "lamp_post", "sprinkler", "bench", "lily_pad", "bed2", "stove",
  "table", "fridge", "fridge_small", "pantry", "bookshelf", "bookcase1", "bookcase2", "bookcase3", "bookstack1",
  "bookstack2", "bookstack3", "counter", "counter_shop", "counter_k", "counter_up", "chest", "workbench", "furnace",
  "lamp_drum", "lamp_school", "lamp_globe", "lamp_panel", "lamp_shop", "lamp_chand", "lamp_iron", "lamp_wall",
  "crate", "armchair", "sofa2", "coffee_table", "coffee_table2", "stand", "desk", "desk2", "shelf", "lamp_street",
  "lamp_post_base", "lamp_post_top", "hay", "trough", "log_pile", "beehive", "apple_crate", "headstone", "buoy",
  "awning", "parasol", "lounger", "beach_towel", "tent", "fire_ring", "picnic_table", "fishnet", "rope_coil",
  "bollard", "piling", "surfboard", "surf_sign", "cone_sign", "news_box", "wheelie_bin", "dumpster", "bbq", "propane",
  "ski_rack", "canoe", "flagpole", "rod_rack", "bait_cooler", "fuel_pump", "telescope", "rope_rail", "swing",
  "play_rider", "rolloff", "sink", "toilet", "stairs", "lamp_cord",
] as const;

export type ModelName = (typeof propModelNames)[number];
