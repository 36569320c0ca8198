// Looking up items: anything the player can carry, count, sell, eat, craft or place. Ids may come from a save,
// so every look-up takes any text and has an answer for an unknown one.

import { blockIds } from "../blocks/registry";
import { type CropSeed, cropSeeds } from "./crops";
import { type ItemCategory, type ItemDef, type ItemId, itemTable } from "./item-table";

/** Every item by id, in the table's order. Without a prototype, so that no id finds "constructor". */
export const itemDefs: Readonly<Record<string, ItemDef | undefined>> = Object.assign(Object.create(null), itemTable);

/** The headings of the pack window. */
export const categoryLabels: Readonly<Record<ItemCategory, string>> = {
  tool: "Tools",
  seed: "Seeds",
  supply: "Supplies",
  upgrade: "Upgrades",
  produce: "Produce",
  food: "Food",
  game: "From the hunt",
  good: "Goods",
  resource: "Raw materials",
  material: "Materials",
  station: "Stations",
  block: "Building blocks",
  deco: "Decoration",
};

// biome-ignore format: table
export const categoryOrder: readonly ItemCategory[] = [
  "tool", "seed", "supply", "upgrade", "produce", "food", "game", "good", "resource", "material", "station", "block", "deco",
];

/** What the farm keeps in its weightless inventory; all else goes into the pack. "mask" and "filter" are market goods. */
// biome-ignore format: table
export const invItems: ReadonlySet<string> = new Set<ItemId | CropSeed | "mask" | "filter">([
  ...cropSeeds, "hoe", "can", "axe", "pickaxe", "sapling", "apple_sapling", "feed", "fertilizer", "sprinkler", "fence",
  "pick_copper", "axe_copper", "can_big", "pack_frame", "rucksack", "mask", "filter", "rifle", "ammo",
]);

/** Shown without a count. */
export const handTools: ReadonlySet<string> = new Set<ItemId>(["hoe", "can", "axe", "pickaxe", "rifle"]);

/** Each farmer has one from the first day. Nobody sells or makes another, so nobody may buy it either. */
export const onlyTools: readonly ItemId[] = ["hoe", "can"];

/** The produce that can be of prize quality, and makes a prize dish. */
// biome-ignore format: table
export const prizeCrops: readonly ItemId[] = [
  "carrot", "potato", "pumpkin", "corn", "tomato", "strawberry", "bean", "apple", "wheat", "sunflower",
];

/** What counts as a cooked meal, for a gift or a supper. */
// biome-ignore format: table
export const cookedDishes: ReadonlySet<string> = new Set<ItemId>([
  "pan_fish", "fish_chowder", "fish_tacos", "venison_stew", "tomato_soup", "corn_chowder", "pumpkin_soup", "succotash",
  "pancakes", "bread", "pumpkin_pie", "carrot_cake", "apple_pie", "strawberry_tart", "cooked_venison", "cooked_rabbit",
  "cooked_turkey",
]);

/** A new farm's hotbar. "seeds" and "sapling" stand for the kind that the player has chosen. */
// biome-ignore format: table
export const farmHotbar: readonly string[] = [
  "hoe", "can", "seeds", "sapling", "feed", "fertilizer", "sprinkler", "axe", "pickaxe", "fence",
];

/** The pack weight of one unit. */
export function itemWeight(id: string): number {
  return itemDefs[id]?.w ?? 0;
}

/** The registry's name of an item, or the id itself. */
export function labelOfItem(id: string): string {
  return itemDefs[id]?.label ?? id;
}

/** The id of the block that an item places; 0 (air) when it places none. */
export function itemBlock(id: string): number {
  const block = itemDefs[id]?.place;
  return block ? blockIds[block] : 0;
}

export function isPlaceable(id: string): boolean {
  return itemDefs[id]?.place !== undefined;
}
