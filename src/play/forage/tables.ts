// What can be foraged: how much of it in a day, what it is called, and the blocks in which it is looked for.
import { type BlockName, blockIds } from "../../core/blocks/registry";

/** The singular and the plural. */
// biome-ignore format: table
export const baitNames = {
  worm: ["worm", "worms"], nightcrawler: ["nightcrawler", "nightcrawlers"], grub: ["grub", "grubs"],
  cricket: ["cricket", "crickets"], crayfish: ["crayfish", "crayfish"], minnow: ["minnow", "minnows"],
  leech: ["leech", "leeches"], frog: ["frog", "frogs"], sandflea: ["sand flea", "sand fleas"], clam: ["clam", "clams"],
  greencrab: ["green crab", "green crabs"], bloodworm: ["bloodworm", "bloodworms"], mussel: ["mussel", "mussels"],
  bunker: ["bunker", "bunker"], hotdog: ["hot dog end", "hot dog ends"],
  dough: ["piece of stale bread", "pieces of stale bread"], shrimp: ["shrimp", "shrimp"],
  scraps: ["fish scrap", "fish scraps"], maggot: ["maggot", "maggots"], feather: ["feather", "feathers"],
} as const;

export type NamedFind = keyof typeof baitNames;
export type FoundBait = Exclude<NamedFind, "feather">;
/** All lures that wash up share one cap. */
export type CappedFind = NamedFind | "lure";

// biome-ignore format: table
export const dailyBaitCaps: Readonly<Record<CappedFind, number>> = {
  worm: 30, nightcrawler: 24, grub: 20, cricket: 24, crayfish: 16, scraps: 16, bloodworm: 20,
  minnow: 40, leech: 8, frog: 6, sandflea: 24, clam: 12, greencrab: 10, feather: 6,
  mussel: 16, bunker: 24, hotdog: 12, dough: 12, shrimp: 12, maggot: 20, lure: 2,
};

export type BinLoot = "diner" | "market" | "fish" | "dump";

/** In the order in which they are tried. With a `use` it is a lot, which has bins only while that stands on it. */
export const binLootSources: readonly { id: string; use?: string; loot: BinLoot }[] = [
  { id: "diner", loot: "diner" },
  { id: "restaurant", loot: "diner" },
  { id: "supermarket", loot: "market" },
  { id: "hb_fish", use: "fishmarket", loot: "fish" },
  { id: "sh_can", use: "cannery", loot: "fish" },
];

const blockSet = (...names: BlockName[]): ReadonlySet<number> => new Set(names.map((name) => blockIds[name]));

// biome-ignore format: table
export const forageBlocks = {
  stone: blockSet("stone", "mossy_stone", "cobble", "basalt", "gravel", "clay", "stone_brick"),
  shore: blockSet("planks", "drift_planks", "dark_planks", "log", "stone_brick", "basalt", "stone", "cobble", "concrete"),
  grass: blockSet("grass", "tall_grass", "podzol", "farmland_dry", "farmland_wet"),
  hay: blockSet("hay", "dry_grass", "wheat_2", "wheat_3"),
  sand: blockSet("sand", "wet_sand", "shells"),
  digging: blockSet("mud", "gravel", "sand", "wet_sand", "shells", "dirt", "clay", "coarse_dirt"),
  log: blockSet("log", "birch_log", "pine_log"),
};
