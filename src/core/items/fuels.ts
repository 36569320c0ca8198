// What the furnace burns, and what that puts into the air.

import type { ItemId } from "./item-table";

export interface Fuel {
  item: ItemId;
  /** What one unit adds to the furnace's banked heat. */
  heat: number;
  /** Kilograms of CO₂ for each unit of heat. */
  co2: number;
  /** Smoke for each unit of heat. */
  smoke: number;
  /** Shown beside the fuel. */
  note: string;
}

/** In the order of the crafting window's choices. */
export const fuels: readonly Fuel[] = [
  { item: "coal", heat: 8, co2: 0.3, smoke: 0.5, note: "fossil CO₂, some smoke" },
  { item: "charcoal", heat: 8, co2: 0.3, smoke: 0.12, note: "from wood, little smoke" },
  { item: "logs", heat: 4, co2: 0.45, smoke: 1, note: "from wood, heavy smoke" },
  { item: "planks", heat: 1, co2: 0.45, smoke: 1, note: "from wood, heavy smoke" },
];

export function fuelFor(item: string): Fuel | undefined {
  return fuels.find((fuel) => fuel.item === item);
}
