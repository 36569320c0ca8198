// The player buys from the town's shop. It moves no price, but the money draws shops of that trade to town.

import type { BuyResult } from "../../../api/market";
import { goodsCatalog, seedItems } from "../../../core/items/goods";
import { numOrZero, roundTo } from "../../../core/math";
import { addTo, bookRevenue } from "../../common/accounts";
import { hasOpenLotOfUse } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";
import { price } from "./price";

type Spending = readonly [trade: "farmSpendToday" | "hardwareToday" | "gasToday" | "carToday", share: number];

const farmSupplies = [...seedItems, "sapling", "apple_sapling", "feed", "fertilizer", "fence", "calf"];

/** The trade that feels a purchase, and the share of the cost that it feels. */
const spendingByItem: ReadonlyMap<string, Spending> = new Map<string, Spending>([
  ...farmSupplies.map((item): [string, Spending] => [item, ["farmSpendToday", 1]]),
  ["sprinkler", ["hardwareToday", 1]],
  ["fishing_rod", ["hardwareToday", 1]],
  ["skiff", ["hardwareToday", 0.2]],
  ["gas", ["gasToday", 1]],
  ["truck", ["carToday", 0.3]],
]);

export function buy(ctx: SimContext, item: string, qty: number): BuyResult {
  const { S: state } = ctx;
  const units = Math.floor(numOrZero(qty));
  if (goodsCatalog[item]?.kind !== "input") return { ok: false, cost: 0, reason: "Not for sale." };
  if (units <= 0) return { ok: false, cost: 0, reason: "Invalid quantity." };
  const cost = roundTo(price(ctx, item) * units, 2);
  if (state.player.money + 1e-9 < cost) {
    return { ok: false, cost, reason: `Not enough money (need $${cost.toFixed(2)}).` };
  }

  changeMoney(state.player, -cost);
  addTo(state.market.boughtToday, item, units);
  addTo(state.farmToday.bought, item, units);
  if (soldByElectronicsShop(state, item)) bookRevenue(state.firms.electronics, "farm equipment", 0.35 * cost);
  const spending = spendingByItem.get(item);
  if (spending) state.growth[spending[0]] += spending[1] * cost;
  return { ok: true, cost };
}

function soldByElectronicsShop(state: SimState, item: string): boolean {
  return item === "mask" || item === "filter" || (item === "sprinkler" && !hasOpenLotOfUse(state, "hardware"));
}
