// Chests, fridges and pantries, and the counting of goods that they share with the pack and the hands' loads.
import type { Chest, FarmLand, Goods, ItemCounts } from "../../api/farm";
import { chestUnitWeight } from "../../core/items/stores";
import { roundTo } from "../../core/math";

/** A record of counts without a prototype, so that no item id from a save finds "constructor". */
export function newCounts(...initial: ItemCounts[]): ItemCounts {
  return Object.assign(Object.create(null), ...initial);
}

export function addUnits(counts: ItemCounts, item: string, units: number): void {
  counts[item] = (counts[item] ?? 0) + units;
}

export function totalUnits(counts: ItemCounts): number {
  return Object.values(counts).reduce((sum: number, units = 0) => sum + Math.max(0, units), 0);
}

export function chestAt({ chests, world }: Pick<FarmLand, "chests" | "world">, x: number, y: number, z: number): Chest {
  const cell = world.idx(x, y, z);
  const chest = chests.get(cell) ?? { x, y, z, items: newCounts(), prize: newCounts() };
  chests.set(cell, chest);
  return chest;
}

/** How much of `chestCapacity` these goods take. */
export function chestUsed({ items }: Goods): number {
  let weight = 0;
  for (const [item, units = 0] of Object.entries(items)) weight += units * chestUnitWeight(item);
  return roundTo(weight, 2);
}
