// What the town's market knows of a good. Prices are dollars for a unit.

import type { LotUse } from "../valley/lot-def";

/**
 * Who may buy a good: the first open business of a use, a firm by its id, or whoever is building on a lot.
 * In a list, the first that is open buys.
 */
export type BuyerToken = `lot:${LotUse}` | `firm:${string}` | "builder";

export type InputCategory = "seed" | "animal" | "supply" | "equipment";

export type GoodDef = ProduceGood | InputGood | ResourceGood | CraftedGood;

interface Good {
  label: string;
  /** The price in ordinary times. */
  base: number;
}

/** Sold to the supermarket. */
export interface ProduceGood extends Good {
  kind: "produce";
  unit: string;
  /** Units that a town of 105 people buys in a day. */
  localDemand: number;
  /** Its weight in the food index. */
  foodWeight: number;
}

/** Bought from the shop. */
export interface InputGood extends Good {
  kind: "input";
  unit?: undefined;
  category: InputCategory;
  desc: string;
  /** Who takes it back, at half the price. */
  resell?: readonly BuyerToken[];
}

/** Dug or cut, and sold to one yard. */
export interface ResourceGood extends Good {
  kind: "resource";
  unit: string;
  /** The firm's id, and the name that the player is told. */
  buyer: string;
  buyerName: string;
  /** Units that it takes before the price falls. */
  absorb: number;
}

/** Made, found or hunted. */
export interface CraftedGood extends Good {
  kind: "crafted";
  unit: string;
  /** Units that its buyers take before the price falls. */
  absorb: number;
  buyers: readonly BuyerToken[];
  /** Its price follows the food index rather than the goods index. */
  food?: boolean;
  /** For junk: the fee for hauling a unit away, at the base tipping rate. */
  trash?: number;
}
