// The props that dress harbour, beach, campground, cemetery and streets, and how far away they are drawn.
import { blockModelNames, blockSet } from "../../core/blocks/tables";

// biome-ignore format: table
export const outdoorPropNames = [
  "headstone", "buoy", "awning", "parasol", "lounger", "beach_towel", "tent", "fire_ring", "picnic_table", "fishnet",
  "rope_coil", "bollard", "piling", "surfboard", "surf_sign", "cone_sign", "news_box", "wheelie_bin", "dumpster",
  "bbq", "propane", "ski_rack", "canoe", "flagpole", "rod_rack", "bait_cooler", "fuel_pump", "telescope",
  "rope_rail", "swing", "play_rider", "rolloff",
] as const;

export type OutdoorPropName = (typeof outdoorPropNames)[number];

const outdoorProps: ReadonlySet<string> = new Set(outdoorPropNames);

// biome-ignore format: table
const freeStandingProps: ReadonlySet<string> = new Set<OutdoorPropName>([
  "beach_towel", "fire_ring", "fishnet", "rope_coil", "bollard", "news_box", "wheelie_bin", "bbq", "propane",
  "ski_rack", "rod_rack", "bait_cooler", "telescope", "rope_rail", "lounger", "picnic_table", "swing", "play_rider",
]);

export function isOutdoorProp(name: string): name is OutdoorPropName {
  return outdoorProps.has(name);
}

/** By model index: 0 no outdoor prop, 1 one that is worth drawing from afar, 2 a small free-standing one. */
export const outdoorPropKind = Uint8Array.from(blockModelNames, (name) => {
  if (freeStandingProps.has(name)) return 2;
  return isOutdoorProp(name) ? 1 : 0;
});

/** While `far` is 1 (at long view distances), props of kind 1 are drawn farther out than the rest. */
export const propDrawDetail = { far: 0 };

/** An awning block's place here is its colour's place in `awningColours`. */
// biome-ignore format: table
export const awningBlockOrder = [
  "awning", "awning_red", "awning_blue", "awning_gold", "awning_cream", "awning_rust",
] as const;

export const awningBlocks = blockSet(...awningBlockOrder);

/** The variants of a parasol; 2 to 5 stand between two picnic tables, one for each direction of the second. */
export const parasolVariants = { table: 1, betweenTables: 2, beach: 10, stand: 11 } as const;

/** The variants of a buoy: 1 to 4 float, 5 to 7 hang on a wall. */
// biome-ignore format: table
export const buoyVariants = {
  can: 1, nun: 2, mooring: 3, lobster: 4, lifebuoy: 5, floatsHung: 6, lobstersHung: 7, ground: 8, post: 9,
} as const;

export const flagpoleVariants = { base: 1, middle: 2, top: 3 } as const;
