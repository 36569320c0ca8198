// The supermarket as the staples see it: its shelf, its prices, and what the catalogue says of each good.

import type { Firm } from "../../../api/firms";
import type { RegionalGood, Staple, StapleAmounts } from "../../../api/trade";
import { produceKeys } from "../../../core/items/goods";
import { produceGoods } from "../../../core/items/imported-goods";
import { ownValue } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { wholePennies } from "./penny-math";
import { larderStaples, perStaple, positiveStaples } from "./staples";

export function supermarketFirm(state: SimState): Firm | undefined {
  return ownValue(state.firms, "supermarket");
}

export function shelfStock(firm: Firm | undefined): StapleAmounts {
  return positiveStaples(firm?.inventory);
}

/** A staple on the shelf that is no amount becomes 0. */
export function checkShopInventory(state: SimState): void {
  const shop = supermarketFirm(state);
  if (!shop) return;
  shop.inventory ??= {};
  const shelf = shelfStock(shop);
  for (const staple of larderStaples) if (staple in shop.inventory) shop.inventory[staple] = shelf[staple];
}

/** At least a penny. A price that is missing falls back on the import price, and that on the catalogue's. */
export function stapleUnitPennies(ctx: SimContext, staple: Staple, side: "retail" | "wholesale"): number {
  const { prices, importPrice } = ctx.S.market;
  const candidates = side === "retail" ? [prices[staple], importPrice[staple]] : [importPrice[staple]];
  const dollars = candidates.find((price) => price > 0) ?? produceGoods[staple].base;
  return Math.max(1, Math.round(dollars * 100));
}

/** The population for which the catalogue gives its demand. */
const referencePopulation = 105;

/** How many times the catalogue's town the present one is. */
export function townSizeFactor({ stats }: Pick<SimState, "stats">): number {
  return stats.population / referencePopulation;
}

/** The units of a good that the town wants in a day, which is what the shop stocks up to. */
export function localDemandOf(state: SimState, good: RegionalGood): number {
  return produceGoods[good].localDemand * Math.max(1, townSizeFactor(state));
}

/** How a household splits its staple pennies. */
export const stapleFoodWeights: Readonly<StapleAmounts> = perStaple(foodWeightOf);

const stapleShareOfFood = foodWeightSum(larderStaples) / foodWeightSum(produceKeys);

/** The pennies of a day's food budget, given in dollars, that go to staples. */
export function stapleSpendPennies(dollars: number): number {
  const budget = wholePennies(dollars);
  return budget > 0 ? Math.min(budget, Math.round(dollars * stapleShareOfFood * 100)) : 0;
}

function foodWeightOf(item: keyof typeof produceGoods): number {
  return produceGoods[item].foodWeight;
}

function foodWeightSum(items: readonly (keyof typeof produceGoods)[]): number {
  return items.reduce((sum, item) => sum + foodWeightOf(item), 0);
}
