// What the hired seller trades, and the orders that the player gives them at first.
import type { StandPlan } from "../../api/farm";
import { cropOrder, seedOf } from "./crops";

// biome-ignore format: table
export const standGoods: readonly string[] = [
  "wheat", "carrot", "potato", "pumpkin", "corn", "tomato", "strawberry", "bean", "sunflower", "apple", "milk", "beef",
];

export const standSupplies: readonly string[] = [...cropOrder.map(seedOf), "feed", "fertilizer"];

/** Units of each good that stay in the pack. */
export const defaultKeep = 10;

/** Below this condition the stand is too worn to sell from. */
export const standUnusableBelow = 0.35;

export function newStandPlan(): StandPlan {
  return {
    keep: Object.fromEntries(standGoods.map((good) => [good, defaultKeep])),
    buy: Object.fromEntries(standSupplies.map((supply) => [supply, 0])),
  };
}
