// Whether a fish from the cooler may be sold, and what it is worth. The buyers and their window ask the same questions.

import { clamp, finiteOr } from "../math";
import { speciesById } from "./species";
import { type FisheryBody, isFreshWater, waterOrLake } from "./waters";

export interface FishForSale {
  species?: string;
  /** Pounds. */
  w?: number;
  water?: string;
  /** Its quality; 1 unless given. */
  q?: number;
  variant?: string | null;
  /** It holds too much mercury. */
  unsafe?: boolean;
}

/** `advisory` holds the day before which each water's fish are not to be eaten. */
export function canSellFish(
  fish: FishForSale,
  advisory: Readonly<Record<FisheryBody, number>>,
  today: number,
): boolean {
  const species = speciesById.get(fish.species ?? "");
  if (!species || species.release || fish.unsafe) return false;
  const water = waterOrLake(fish.water);
  return !isFreshWater(water) || advisory[water] <= today;
}

/** Dollars, before the market's and the buyer's factors. A rare colour is worth four times as much. */
export function fishValue({ species = "", w, q, variant }: FishForSale): number {
  const pounds = clamp(finiteOr(w), 0.15, Number.MAX_SAFE_INTEGER);
  return (speciesById.get(species)?.price ?? 0) * pounds * clamp(finiteOr(q, 1), 0.3, 1.2) * (variant ? 4 : 1);
}
