// The kinds of business at which people behave differently.

import type { SimApi } from "../../../api/sim";
import { ownValue } from "../../../core/json";

// biome-ignore format: list
export const eateryUses: ReadonlySet<string> = new Set([
  "diner", "restaurant", "cafe", "bakery", "bar", "seafood", "icecream", "brewery", "lodge",
]);

// biome-ignore format: list
export const shopUses: ReadonlySet<string> = new Set([
  "supermarket", "grocery", "electronics", "hardware", "feedstore", "pharmacy", "surfshop", "baittackle", "huntstore",
  "stripmall", "gas", "fishmarket", "nursery", "florist",
]);

// biome-ignore format: list
export const outdoorWorkUses: ReadonlySet<string> = new Set([
  "mine", "westridge", "lumbermill", "logging", "crestline", "harbor", "harbormaster", "charters", "trashco", "landfill",
]);

export function placeUse(sim: Pick<SimApi, "firms">, placeId: string): string {
  const firm = ownValue(sim.firms, placeId);
  return firm?.use ?? firm?.id ?? placeId;
}
