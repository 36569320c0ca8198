// The names that the player sees: of items, of the goods and hotbar slots that are no items, of tackle and stations.

import { itemTable } from "./item-table";
import type { Station, TackleKind } from "./recipe-table";
import { labelOfItem } from "./registry";

export const stationLabels: Readonly<Record<Station, string>> = {
  hand: "By hand",
  bench: "Workbench",
  furnace: "Furnace",
  stove: "Stove",
};

const tackleLabels: ReadonlyMap<string, string> = new Map<TackleKind, string>([
  ["dough", "Bread dough bait"],
  ["spoon", "Casting spoon"],
  ["jig", "Jig"],
  ["scraps", "Fish scraps"],
  ["stinkbait", "Stink bait"],
  ["chum", "Chum"],
  ["fly", "Flies"],
  ["spinner", "Can-lid spinner"],
  ["potato", "Boiled potato bait"],
]);

const tacklePrefix = "tackle:";

/** The display name of any id that the player can hold or buy. Without a prototype, like `itemDefs`. */
export const invLabels: Readonly<Record<string, string | undefined>> = Object.assign(
  Object.create(null),
  {
    mask: "Respirator Mask",
    filter: "Mask Filter",
    calf: "Calf",
    seeds: "Seeds",
    truck: "Pickup Truck",
    gas: "Gasoline",
  },
  Object.fromEntries(Object.entries(itemTable).map(([id, item]) => [id, item.label])),
  Object.fromEntries([...tackleLabels].map(([kind, label]) => [tacklePrefix + kind, label])),
);

/** An item's name inside a sentence. */
export function itemWords(item: string): string {
  return inSentence(invLabels[item] ?? item);
}

/** Of all that is in a label, only the old mine's name keeps its capitals. */
export function inSentence(label: string): string {
  return label.toLowerCase().replace("silver king", "Silver King");
}

/** The kind that a recipe's "tackle:<kind>" names; null for any other id. */
export function tackleKindOf(id: string): string | null {
  return id.startsWith(tacklePrefix) ? id.slice(tacklePrefix.length) : null;
}

/** The name of what a recipe uses or makes; an unknown kind of tackle shows as the bare kind. */
export function recipeItemLabel(id: string): string {
  const kind = tackleKindOf(id);
  return kind === null ? labelOfItem(id) : (tackleLabels.get(kind) ?? kind);
}
