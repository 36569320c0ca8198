// What the farm grows and its hired seller trades, as both the farm and its windows list them.

import { cropIds, cropSeeds } from "./crops";

/** Flowers go to the florist. */
export const standGoods: readonly string[] = [...cropIds.filter((crop) => crop !== "flower"), "apple", "milk", "beef"];

export const standSupplies: readonly string[] = [...cropSeeds, "feed", "fertilizer"];
