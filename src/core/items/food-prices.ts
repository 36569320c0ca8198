// What the market pays for each food in ordinary times. The food bar reads it to eat the cheapest first.
import type { ItemId } from "./item-table";

/** Dollars a unit. */
// biome-ignore format: table
export const foodBasePrices: ReadonlyMap<string, number> = new Map<ItemId, number>([
  ["carrot", 4], ["potato", 3.5], ["corn", 4.5], ["tomato", 3.2], ["strawberry", 3.6], ["apple", 4],
  ["bread", 14], ["cheese", 30], ["pumpkin_pie", 40], ["carrot_cake", 34], ["apple_pie", 36], ["strawberry_tart", 28],
  ["succotash", 14], ["pan_fish", 15], ["fish_chowder", 22], ["fish_tacos", 17], ["venison_stew", 26],
  ["tomato_soup", 11], ["corn_chowder", 13], ["pumpkin_soup", 13], ["pancakes", 12],
  ["cooked_venison", 12], ["cooked_rabbit", 9], ["cooked_turkey", 22],
]);
