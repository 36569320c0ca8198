// The goods that the town imports a price for: produce, the shop's inputs, and raw resources.
// Saves hold the keys, and the order of the rows is the order of the market's draws.

import type { CropSeed } from "./crops";
import type { InputCategory, InputGood, ProduceGood, ResourceGood } from "./good-def";

// biome-ignore format: table
export const produceGoods = {
  wheat: produce("Wheat", "bundle", 3, 60, 0.24),
  carrot: produce("Carrots", "bunch", 4, 40, 0.14),
  potato: produce("Potatoes", "sack", 3.5, 45, 0.16),
  pumpkin: produce("Pumpkins", "each", 12, 8, 0.08),
  corn: produce("Sweet corn", "dozen", 4.5, 30, 0.06),
  bean: produce("Green beans", "lb", 3, 25, 0.04),
  apple: produce("Apples", "bag", 4, 35, 0.06),
  milk: produce("Milk", "bucket", 6, 30, 0.18),
  beef: produce("Beef", "side", 45, 3, 0.2),
  fish: produce("Fish", "fish", 8, 12, 0.05),
};

// biome-ignore format: table
export const inputGoods = {
  seed_wheat: input("Wheat seeds", "seed", 0.8,
    "A hardy staple. Tolerates cool weather, suffers in heat and drought."),
  seed_carrot: input("Carrot seeds", "seed", 1.2, "A quick root crop. Needs steady soil moisture."),
  seed_potato: input("Seed potatoes", "seed", 1.4, "Reliable, drought-tolerant tubers."),
  seed_pumpkin: input("Pumpkin seeds", "seed", 3.5, "Slow and thirsty, but pumpkins fetch a premium."),
  seed_corn: input("Seed corn", "seed", 1.6, "Sweet corn loves heat and sun. Two or three ears a stalk."),
  seed_tomato: input("Tomato seeds", "seed", 2, "Warm-weather vines that fruit again after each picking."),
  seed_strawberry: input("Strawberry runners", "seed", 2.4,
    "Low plants that bear again after each picking. Hardy in the cool."),
  seed_bean: input("Bean seeds", "seed", 1.2, "Pole beans on a cane. They keep bearing."),
  seed_sunflower: input("Sunflower seeds", "seed", 1.5, "Taller than you by summer. The florist buys the heads."),
  seed_flower: input("Flower seeds", "seed", 1,
    "Cut flowers in mixed colours that bloom again. The florist buys the stems."),
  sapling: input("Tree sapling", "seed", 5,
    "Trees take up CO2, add O2, and cool and shelter fields. They count for tree contracts."),
  apple_sapling: input("Apple tree sapling", "seed", 18,
    "An apple tree in about a week. Blossom in spring, apples every autumn."),
  calf: input("Calf", "animal", 140, "Grows into a dairy cow. Cows give milk, and methane."),
  feed: input("Cattle feed", "supply", 1.5,
    "One day of feed for one cow. The price follows the regional grain harvest."),
  fertilizer: input("Fertilizer", "supply", 6,
    "Boosts crop growth, but runoff feeds lake algae. The price tracks energy costs."),
  mask: input("Filter mask", "equipment", 18, "Cuts the harm of polluted air by 70%. Prices jump on smog days."),
  sprinkler: input("Sprinkler", "equipment", 70, "Waters nearby crops. Uses water, which is restricted in droughts."),
  filter: input("Air filter", "equipment", 40, "Cleans the air inside the farmhouse."),
  truck: input("Used pickup truck", "equipment", 1900,
    "Fast travel, but it burns gas and adds to the smog. Cheaper once Dazediraz Motors opens."),
  skiff: input("Used skiff", "equipment", 1400,
    "A 14-foot outboard boat at the Dazediraz Shores slipway, for the open sea, the bay and the outflow."),
  gas: input("Gasoline (litre)", "supply", 1.45,
    "Fuel for the truck. Tracks oil and energy prices, plus any carbon tax."),
  fishing_rod: input("Fishing rod", "equipment", 25,
    "For the lake and the farm pond. Catches depend on the fish population."),
  fence: input("Fence (per block)", "supply", 1.2, "Keeps cows in and deer out. Cheaper once the feed store opens."),
  axe: input("Axe", "equipment", 28, "Fells trees for logs. Every tree you cut is forest the valley loses."),
  pickaxe: input("Pickaxe", "equipment", 36, "Digs stone, coal, copper and rare-earth ore."),
} satisfies Record<string, InputGood> & Record<CropSeed, InputGood>;

// biome-ignore format: table
export const resourceGoods = {
  logs: resource("Logs", "log", 4.5, 60, "lumbermill", "Timberline Lumber"),
  stone: resource("Stone", "block", 0.6, 200, "westridge", "Westridge Minerals (crushed for aggregate)"),
  coal: resource("Coal", "lump", 2.2, 150, "powerplant", "Halvorsen Coal & Power"),
  copper_ore: resource("Copper ore", "chunk", 7, 40, "westridge", "Westridge Minerals"),
  rare_earth: resource("Rare-earth ore", "chunk", 16, 20, "lumen", "Lumen Computing"),
};

/**
 * The three key types are read off the tables, so a new row widens its type by itself. That works
 * because no table is declared as a plain `Record<string, …>`, which would turn the keys into any
 * string.
 */
export type ProduceKey = keyof typeof produceGoods;
/**
 * The `satisfies` on the table checks that each row is an `InputGood` and that each `CropSeed` has
 * one, yet keeps the exact keys for this type. A crop added to `cropLabels` without a seed row
 * here fails to compile.
 */
export type InputKey = keyof typeof inputGoods;
export type ResourceKey = keyof typeof resourceGoods;

/**
 * The three row builders must stay function declarations. The tables above call them while the
 * module loads, and only a declaration is hoisted with its body; a `const` arrow function down
 * here would throw at the first row. The last three arguments are bare numbers, so the compiler
 * can't catch a swap: wheat's 3, 60, 0.24 are the price, the daily demand and the food weight.
 */
function produce(label: string, unit: string, base: number, localDemand: number, foodWeight: number): ProduceGood {
  return { kind: "produce", label, unit, base, localDemand, foodWeight };
}

/**
 * The category stands second, where `produce` and `resource` take the unit, and a misspelt one
 * fails to compile. No `resell` is set here: `buildCatalog` in goods.ts puts it on a copy of the
 * row, so code that asks who takes an input back must read `goodsCatalog`, not `inputGoods`.
 */
function input(label: string, category: InputCategory, base: number, desc: string): InputGood {
  return { kind: "input", label, category, base, desc };
}

/**
 * `buyer` is the bare firm id, without the "firm:" that a `BuyerToken` carries, and being a plain
 * string it compiles even when misspelt. Compare firms by it and not by `buyerName`: stone and
 * copper ore both go to "westridge", but stone's name has a remark added. Each row has its own
 * `absorb`, 200 for stone and 40 for copper ore, though the firm is the same.
 */
function resource(
  label: string,
  unit: string,
  base: number,
  absorb: number,
  buyer: string,
  buyerName: string,
): ResourceGood {
  return { kind: "resource", label, unit, base, absorb, buyer, buyerName };
}
