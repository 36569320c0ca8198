// Rifle, rounds and papers are sold in the hunting window and at the market stands, on the same terms.

import type { GameApi } from "../../../api/game";
import type { HuntPurchase, HuntView } from "../../../api/wild";

/** What the rifle and the rounds cost against their list price: more by mail order, less in the player's own store. */
export function gearPriceFactor({ store }: HuntView): number {
  if (!store) return 1.1;
  return store.yours ? 0.6 : 1;
}

export function buyHuntingGear({ sim, farm }: Pick<GameApi, "sim" | "farm">, what: string): HuntPurchase {
  const purchase = sim.huntOp("buy", { what, n: 1 });
  if (purchase.ok) for (const [item, count] of Object.entries<number>(purchase.give ?? {})) farm.add(item, count);
  return purchase;
}
