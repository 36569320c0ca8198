// What a chest, a fridge and a pantry take, and how much of it.

import { itemDefs, itemWeight } from "./registry";

export type StoreKind = "chest" | "fridge" | "pantry";

export const storeTitles: Readonly<Record<StoreKind, string>> = { chest: "Chest", fridge: "Fridge", pantry: "Pantry" };

/** The weight that one store holds. */
export const chestCapacity = 400;
/** Produce weighs nothing in the pack, but no store is bottomless. */
const leastStoredWeight = 0.1;

const dryGoods: ReadonlySet<string> = new Set(["wheat", "flour", "corn", "bean", "potato"]);
// biome-ignore format: table
export const meatItems: ReadonlySet<string> = new Set([
  "beef", "venison", "rabbit_meat", "turkey_meat", "goat_meat", "gator_meat", "bear_meat",
]);

type Counts = Readonly<Record<string, number | undefined>>;

export function chestUnitWeight(item: string): number {
  return Math.max(leastStoredWeight, itemWeight(item));
}

/** A store's marks may run ahead of what it holds. */
export function chestPrize({ items, prize }: { items: Counts; prize: Counts }, item: string): number {
  return Math.min(prize[item] ?? 0, items[item] ?? 0);
}

export function storeAccepts(kind: StoreKind, item: string): boolean {
  if (kind === "chest") return true;
  if (dryGoods.has(item)) return kind === "pantry";
  const category = itemDefs[item]?.cat;
  const freshProduce = category === "produce" && item !== "sunflower" && item !== "giant_pumpkin";
  return kind === "fridge" && (category === "food" || meatItems.has(item) || freshProduce);
}
