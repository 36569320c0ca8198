// The orders that the player gives the hired seller at first.
import type { StandPlan } from "../../api/farm";
import { standGoods, standSupplies } from "../../core/items/stand-goods";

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
