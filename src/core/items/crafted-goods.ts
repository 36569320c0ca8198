// Everything else that the town buys from the player, and who buys it. Saves hold the keys.

import { type CropItem, cropSeeds } from "./crops";
import type { BuyerToken } from "./good-def";
import type { InputKey, ProduceKey } from "./imported-goods";

/**
 * A token is either the bare "builder" or a name behind "lot:" or "firm:". The array is readonly
 * because one list object is shared by many rows below: a push through one row would change the
 * buyers of all the others, and the type forbids it. An empty list is allowed and means that no
 * buyer is named, as for old_boot, whose base is 0 as well. The shared lists must stay above the
 * tables, since the tables read them while the module loads and a const can't be read before its
 * own line has run.
 */
type Buyers = readonly BuyerToken[];
/** The harvest that the region sets no price for. */
type UnpricedCropItem = Exclude<CropItem, ProduceKey>;
// biome-ignore format: table
export type CraftedRow = readonly [
  label: string, unit: string, base: number, absorb: number, buyers: Buyers, food?: boolean, trash?: number,
];

/**
 * The widest of the shared lists: stone bricks, concrete, the coloured planks, terracotta, roof
 * tiles and windows all point at this one array, so a token added here reaches all of them at
 * once. Cobblestone, mossy stone and basalt spread it into a new array and append
 * "firm:westridge", which gives them five buyers instead of four; they follow changes here too,
 * but adding "firm:westridge" to this list would name it twice for them. Plain planks, bricks and
 * glass write out lists of their own in workshopGoodRows and don't follow.
 */
const buildingMaterialBuyers: Buyers = ["builder", "firm:crestline", "lot:hardware", "firm:landlord"];
/**
 * Serves two tables: leaves and weed clumps in craftedGoodRows, and through seedResale every crop
 * seed that is sold back. A change meant for one of them therefore moves the other as well; give a
 * row its own list when they should differ. Hay, feed and fertilizer also name "lot:feedstore",
 * but in lists of their own that don't change with this one.
 */
const farmSupplyBuyers: Buyers = ["lot:feedstore", "firm:supermarket"];
/**
 * Shared by the lantern, the chest, the pantry shelf and the household pieces from table to desk.
 * The furniture row in workshopGoodRows spells out the same three tokens by hand, so an edit here
 * doesn't reach it, and the two must be changed together if they are to stay alike. Workbench and
 * furnace have a shorter list without "lot:stripmall", and the potted plant has its own with the
 * florist in it.
 */
const furnishingBuyers: Buyers = ["firm:landlord", "lot:stripmall", "lot:hardware"];
/**
 * Used on both sides of the file: for the hoe, the watering cans and the copper-banded tools,
 * which have full rows with a price, and for the plain axe and pickaxe, which appear only in
 * inputResaleBuyers. That map holds buyers and nothing else, so the base and absorb numbers of
 * those two can't be found or changed in this file.
 */
const toolBuyers: Buyers = ["lot:hardware", "firm:westridge"];
/**
 * Held by the five flower_ rows and by the sunflower, whose base of 6 is far above their 0.8 or
 * 0.9: sharing a list ties the buyers together, not the prices. The marsh orchid, reeds, cattails
 * and water lily also name the florist, but through separate lists, so a new flower buyer has to
 * be added to those rows one by one.
 */
const flowerBuyers: Buyers = ["lot:florist", "firm:supermarket", "lot:cafe", "firm:restaurant"];
/**
 * Lets the sixth place of a row read as a word instead of a bare true. The rows are tuples, so
 * position alone gives a value its meaning: bread ends in food and has true at index 5, while hide
 * stops after its buyers and has undefined there. The trash number comes seventh, so a row that
 * sets it must fill the sixth place first: tin_can ends in false, 0.1 and old_boot in false, 0.5.
 * Leaving out that false would put the number where the flag belongs, which the row type rejects.
 */
const food = true;

/** What the town also orders by contract. */
// biome-ignore format: table
export const workshopGoodRows = {
  bread: ["Bread", "loaf", 14, 25, ["lot:bakery", "firm:restaurant", "firm:diner", "firm:supermarket"], food],
  pumpkin_pie: ["Pumpkin pie", "pie", 40, 6, ["lot:cafe", "firm:diner", "firm:restaurant", "firm:supermarket"], food],
  carrot_cake: ["Carrot cake", "cake", 34, 6, ["lot:cafe", "lot:bakery", "firm:diner", "firm:restaurant"], food],
  cheese: ["Cheese", "wheel", 30, 10, ["lot:grocery", "firm:supermarket", "firm:restaurant"], food],
  furniture: ["Furniture", "set", 55, 3, ["firm:landlord", "lot:stripmall", "lot:hardware"]],
  planks: ["Planks", "plank", 1.6, 80, ["lot:hardware", "firm:lumbermill"]],
  brick: ["Bricks", "brick", 2.5, 120, ["builder", "lot:hardware", "firm:westridge"]],
  glass: ["Glass", "pane", 3.2, 60, ["lot:installer", "firm:lumen", "firm:electronics", "firm:factory"]],
  copper_ingot: ["Copper ingots", "ingot", 22, 10, ["firm:electronics", "lot:battery", "firm:lumen", "firm:factory"]],
  charcoal: ["Charcoal", "bag", 3, 30, ["firm:restaurant", "lot:bar", "lot:hardware", "firm:diner"]],
} satisfies Record<string, CraftedRow>;

/** What hunting brings. */
// biome-ignore format: table
export const huntGoodRows = {
  venison: ["Venison", "cut", 9, 30, ["firm:diner", "lot:grocery", "firm:restaurant", "firm:supermarket"], food],
  rabbit_meat: ["Rabbit meat", "rabbit", 6, 20, ["firm:restaurant", "firm:diner", "lot:grocery", "firm:supermarket"], food],
  turkey_meat: ["Wild turkey", "bird", 18, 8, ["firm:restaurant", "firm:diner", "lot:grocery", "firm:supermarket"], food],
  hide: ["Deer hide", "hide", 12, 10, ["lot:huntstore", "firm:park_lodge", "lot:hardware"]],
  rabbit_hide: ["Rabbit pelt", "pelt", 3, 20, ["lot:huntstore", "firm:park_lodge", "lot:surfshop"]],
  antlers: ["Antlers", "rack", 24, 4, ["lot:huntstore", "firm:park_lodge", "lot:bar"]],
  feathers: ["Turkey feathers", "bunch", 2.5, 20, ["lot:baittackle", "lot:huntstore", "firm:park_lodge"]],
  goat_meat: ["Goat meat", "cut", 11, 16, ["firm:restaurant", "firm:diner", "lot:grocery", "firm:supermarket"], food],
  goat_hide: ["Goat hide", "hide", 18, 6, ["lot:huntstore", "firm:park_lodge", "lot:hardware"]],
  gator_meat: ["Gator tail meat", "cut", 13, 14, ["lot:seafood", "firm:restaurant", "firm:diner", "firm:supermarket"], food],
  gator_hide: ["Gator hide", "hide", 45, 4, ["lot:huntstore", "lot:stripmall", "firm:park_lodge"]],
  beaver_pelt: ["Beaver pelt", "pelt", 16, 8, ["lot:huntstore", "firm:park_lodge", "lot:stripmall"]],
  cougar_pelt: ["Cougar pelt", "pelt", 60, 2, ["lot:huntstore", "firm:park_lodge", "lot:bar"]],
  bear_meat: ["Bear meat", "cut", 10, 16, ["firm:restaurant", "firm:diner", "lot:grocery", "firm:supermarket"], food],
  bear_hide: ["Bear hide", "hide", 70, 3, ["lot:huntstore", "firm:park_lodge", "lot:stripmall"]],
  trophy_rack: ["Trophy rack", "rack", 90, 3, ["lot:huntstore", "lot:bar", "firm:park_lodge"]],
  rack_mount: ["Mounted rack", "mount", 160, 2, ["lot:bar", "firm:park_lodge", "lot:huntstore"]],
} satisfies Record<string, CraftedRow>;

/** Plants, blocks, furniture, gear, finds and dishes. */
// biome-ignore format: table
export const craftedGoodRows: Readonly<Record<string, CraftedRow> & Record<UnpricedCropItem, CraftedRow>> = {
  leaves: ["Leaves", "armful", 0.05, 400, farmSupplyBuyers],
  weed_clump: ["Weed clump", "clump", 0.08, 200, farmSupplyBuyers],
  hay: ["Hay bale", "bale", 3, 40, ["lot:feedstore", "lot:orchard", "firm:park_lodge"]],
  flower_red: ["Red flower", "stem", 0.8, 60, flowerBuyers],
  flower_yellow: ["Yellow flower", "stem", 0.8, 60, flowerBuyers],
  flower_blue: ["Blue flower", "stem", 0.9, 60, flowerBuyers],
  flower_white: ["White flower", "stem", 0.8, 60, flowerBuyers],
  flower_purple: ["Purple flower", "stem", 0.9, 60, flowerBuyers],
  dirt: ["Dirt", "block", 0.05, 400, ["builder", "firm:crestline", "lot:feedstore", "firm:landlord"]],
  sand: ["Sand", "block", 0.1, 400, ["builder", "firm:crestline", "lot:hardware", "firm:westridge"]],
  gravel: ["Gravel", "block", 0.1, 400, ["builder", "firm:crestline", "lot:hardware", "firm:westridge"]],
  clay: ["Clay", "block", 0.3, 200, ["builder", "firm:crestline", "firm:factory"]],
  snow: ["Snow", "block", 0.05, 200, ["firm:hb_ice", "firm:supermarket"]],
  cobble: ["Cobblestone", "block", 0.4, 300, [...buildingMaterialBuyers, "firm:westridge"]],
  mossy_stone: ["Mossy stone", "block", 0.5, 200, [...buildingMaterialBuyers, "firm:westridge"]],
  stone_brick: ["Stone bricks", "block", 1.2, 200, buildingMaterialBuyers],
  basalt: ["Basalt", "block", 0.6, 200, [...buildingMaterialBuyers, "firm:westridge"]],
  concrete: ["Concrete", "block", 1.5, 200, buildingMaterialBuyers],
  white_concrete: ["White concrete", "block", 1.6, 200, buildingMaterialBuyers],
  metal: ["Sheet metal", "sheet", 4, 60, ["lot:hardware", "firm:factory"]],
  red_planks: ["Red planks", "plank", 1.9, 80, buildingMaterialBuyers],
  white_planks: ["White planks", "plank", 1.9, 80, buildingMaterialBuyers],
  blue_planks: ["Blue planks", "plank", 1.9, 80, buildingMaterialBuyers],
  yellow_planks: ["Yellow planks", "plank", 1.9, 80, buildingMaterialBuyers],
  green_planks: ["Green planks", "plank", 1.9, 80, buildingMaterialBuyers],
  dark_planks: ["Dark planks", "plank", 1.9, 80, buildingMaterialBuyers],
  teal_planks: ["Teal planks", "plank", 1.9, 80, buildingMaterialBuyers],
  pink_planks: ["Pink planks", "plank", 1.9, 80, buildingMaterialBuyers],
  drift_planks: ["Driftwood planks", "plank", 2.2, 40, buildingMaterialBuyers],
  terra_red: ["Red terracotta", "block", 2.4, 80, buildingMaterialBuyers],
  terra_orange: ["Orange terracotta", "block", 2.4, 80, buildingMaterialBuyers],
  terra_brown: ["Brown terracotta", "block", 2.4, 80, buildingMaterialBuyers],
  terra_tan: ["Tan terracotta", "block", 2.4, 80, buildingMaterialBuyers],
  terra_white: ["White terracotta", "block", 2.4, 80, buildingMaterialBuyers],
  roof_red: ["Red roof tiles", "block", 2.6, 80, buildingMaterialBuyers],
  roof_dark: ["Slate roof tiles", "block", 2.6, 80, buildingMaterialBuyers],
  roof_blue: ["Blue roof tiles", "block", 2.6, 80, buildingMaterialBuyers],
  window: ["Window", "window", 9, 20, buildingMaterialBuyers],
  lamp: ["Lantern", "lantern", 8, 20, furnishingBuyers],
  crate: ["Crate", "crate", 5, 30, ["lot:hardware", "firm:hb_fish", "firm:supermarket"]],
  wool_red: ["Red wool", "block", 3, 40, ["lot:stripmall", "firm:landlord"]],
  table: ["Table", "table", 30, 6, furnishingBuyers],
  chair: ["Chair", "chair", 14, 12, furnishingBuyers],
  bookshelf: ["Bookshelf", "shelf", 34, 6, furnishingBuyers],
  sofa: ["Sofa", "sofa", 48, 4, furnishingBuyers],
  counter: ["Kitchen counter", "counter", 36, 6, furnishingBuyers],
  stove: ["Stove", "stove", 60, 4, furnishingBuyers],
  shelf: ["Shelves", "unit", 22, 6, furnishingBuyers],
  desk: ["Desk", "desk", 32, 6, furnishingBuyers],
  potted_plant: ["Potted plant", "pot", 9, 12, ["lot:florist", "firm:supermarket", "lot:cafe", "firm:landlord"]],
  workbench: ["Workbench", "bench", 18, 4, ["lot:hardware", "firm:landlord"]],
  furnace: ["Furnace", "furnace", 12, 4, ["lot:hardware", "firm:landlord"]],
  chest: ["Chest", "chest", 16, 6, furnishingBuyers],
  pantry: ["Pantry shelf", "shelf", 20, 6, furnishingBuyers],
  sticks: ["Sticks", "bundle", 0.2, 200, ["lot:hardware", "firm:lumbermill"]],
  twine: ["Twine", "ball", 1.2, 60, ["lot:baittackle", "lot:feedstore", "lot:hardware"]],
  flour: ["Flour", "bag", 3.5, 60, ["lot:bakery", "firm:restaurant", "firm:diner", "firm:supermarket"], food],
  dye_red: ["Red dye", "jar", 1.5, 60, ["lot:hardware", "firm:supermarket"]],
  dye_yellow: ["Yellow dye", "jar", 1.5, 60, ["lot:hardware", "firm:supermarket"]],
  dye_blue: ["Blue dye", "jar", 1.5, 60, ["lot:hardware", "firm:supermarket"]],
  dye_white: ["White dye", "jar", 1.5, 60, ["lot:hardware", "firm:supermarket"]],
  dye_purple: ["Purple dye", "jar", 1.5, 60, ["lot:hardware", "firm:supermarket"]],
  dye_green: ["Green dye", "jar", 1.5, 60, ["lot:hardware", "firm:supermarket"]],
  leather: ["Leather", "piece", 16, 10, ["lot:huntstore", "firm:park_lodge", "lot:hardware"]],
  cooked_venison: ["Venison steak", "steak", 12, 20, ["firm:diner", "firm:restaurant", "lot:cafe"], food],
  cooked_rabbit: ["Roast rabbit", "plate", 9, 20, ["firm:diner", "firm:restaurant", "lot:cafe"], food],
  cooked_turkey: ["Roast turkey", "plate", 22, 10, ["firm:restaurant", "firm:diner", "lot:cafe"], food],
  tin_can: ["Rusty tin can", "can", 0.1, 200, ["lot:recycling"], false, 0.1],
  glass_bottle: ["Glass bottle", "bottle", 0.1, 200, ["lot:recycling", "firm:supermarket"]],
  old_boot: ["Old boot", "boot", 0, 20, [], false, 0.5],
  old_spoon: ["Old spoon", "spoon", 0.6, 20, ["lot:baittackle", "lot:recycling"]],
  feather: ["Feathers", "bunch", 1, 40, ["lot:baittackle", "lot:huntstore"]],
  hoe: ["Hoe", "hoe", 9, 6, toolBuyers],
  can: ["Watering can", "can", 7, 6, toolBuyers],
  pick_copper: ["Copper-banded pickaxe", "pick", 30, 4, toolBuyers],
  axe_copper: ["Copper-banded axe", "axe", 24, 4, toolBuyers],
  can_big: ["Big watering can", "can", 14, 4, toolBuyers],
  pack_frame: ["Pack frame", "frame", 12, 4, ["lot:hardware", "lot:huntstore", "firm:park_lodge"]],
  rucksack: ["Canvas rucksack", "rucksack", 14, 4, ["lot:hardware", "lot:huntstore", "firm:park_lodge"]],
  rifle: ["Scoped rifle", "rifle", 190, 2, ["lot:huntstore", "lot:hardware", "firm:park_lodge"]],
  ammo: ["Rifle rounds", "round", 0.4, 400, ["lot:huntstore", "lot:hardware", "firm:park_lodge"]],
  cast_net: ["Cast net", "net", 14, 4, ["lot:baittackle"]],
  bottle_trap: ["Bottle trap", "trap", 3, 10, ["lot:baittackle"]],
  reeds: ["Reeds", "bundle", 0.4, 80, ["lot:florist", "lot:feedstore", "firm:supermarket"]],
  cattail: ["Cattails", "bundle", 0.6, 60, ["lot:florist", "lot:feedstore", "firm:supermarket"]],
  lily_pad: ["Water lily", "pad", 1.2, 40, ["lot:florist", "lot:baittackle", "firm:supermarket"]],
  marsh_orchid: ["Marsh orchid", "stem", 7, 10, ["lot:florist", "firm:supermarket"]],
  tomato: ["Tomatoes", "lb", 3.2, 30, ["firm:diner", "lot:grocery", "firm:restaurant"], food],
  strawberry: ["Strawberries", "basket", 3.6, 25, ["lot:bakery", "lot:cafe", "lot:grocery"], food],
  sunflower: ["Sunflowers", "stem", 6, 20, flowerBuyers],
  giant_pumpkin: ["Giant pumpkin", "pumpkin", 140, 2, ["lot:cafe", "firm:restaurant", "firm:diner"]],
  apple_pie: ["Apple pie", "pie", 36, 6, ["lot:bakery", "lot:cafe", "firm:diner", "firm:restaurant"], food],
  strawberry_tart: ["Strawberry tart", "tart", 28, 6, ["lot:bakery", "lot:cafe", "firm:restaurant"], food],
  succotash: ["Succotash", "pot", 14, 10, ["firm:diner", "firm:restaurant", "lot:cafe"], food],
  pan_fish: ["Pan-fried fish", "plate", 15, 16, ["lot:seafood", "firm:diner", "firm:restaurant"], food],
  fish_chowder: ["Fish chowder", "pot", 22, 10, ["firm:restaurant", "lot:seafood", "firm:diner"], food],
  fish_tacos: ["Fish tacos", "plate", 17, 12, ["firm:diner", "lot:seafood", "lot:cafe"], food],
  venison_stew: ["Venison stew", "pot", 26, 10, ["firm:diner", "firm:restaurant", "firm:park_lodge"], food],
  tomato_soup: ["Tomato soup", "pot", 11, 14, ["firm:diner", "lot:cafe", "firm:restaurant"], food],
  corn_chowder: ["Corn chowder", "pot", 13, 12, ["firm:diner", "lot:cafe", "firm:restaurant"], food],
  silver_dollar: ["Silver King silver dollar", "coin", 38, 30, ["firm:office", "lot:baittackle"]],
  pumpkin_soup: ["Pumpkin soup", "pot", 13, 12, ["lot:cafe", "firm:restaurant", "firm:diner"], food],
  pancakes: ["Strawberry pancakes", "stack", 12, 14, ["firm:diner", "lot:cafe", "lot:bakery"], food],
};

/**
 * Turns each crop seed into a key and value pair for the map below, so a seed added to cropSeeds
 * gets its buyers without an edit here. The return type does two jobs: it keeps the pair a tuple,
 * where a bare array literal would be inferred as a mixed array that the Map constructor refuses,
 * and it makes the compiler check that each seed is an InputKey. The pairs are spread into the
 * middle of the map's list, and a Map keeps the last value for a repeated key, so an entry written
 * after the spread would override a seed's buyers, while one written before it would be
 * overridden.
 */
const seedResale = cropSeeds.map((seed): [InputKey, Buyers] => [seed, farmSupplyBuyers]);

/** Who takes the shop's goods back. */
// biome-ignore format: table
export const inputResaleBuyers: ReadonlyMap<InputKey, Buyers> = new Map<InputKey, Buyers>([
  ["axe", toolBuyers],
  ["pickaxe", toolBuyers],
  ...seedResale,
  ["apple_sapling", ["lot:feedstore", "lot:orchard", "firm:landlord"]],
  ["sapling", ["lot:feedstore", "lot:orchard", "firm:landlord"]],
  ["feed", ["lot:feedstore", "lot:orchard", "firm:supermarket"]],
  ["fertilizer", ["lot:feedstore", "lot:orchard", "firm:landlord"]],
  ["sprinkler", ["lot:hardware", "lot:feedstore", "firm:landlord"]],
  ["fence", ["lot:hardware", "lot:feedstore", "firm:landlord"]],
]);
