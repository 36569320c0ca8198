// Loading the market. A save from before a good was traded gets that good at its base price.

import { basePrice } from "../../../core/items/goods";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, aNumber, listOf, mapOf, maybe, recordOf } from "../../kernel/saved-shape";
import type { SimState } from "../../kernel/state";
import type { MarketState } from "./market-state";
import { importedKeys, openingHistoryDays } from "./market-state";

const numbers = listOf(aNumber);
const byItem = mapOf(aNumber);

export const savedMarket: SavedModule = {
  migrate: (ctx) => migrateMarket(ctx.S),
  shape: {
    // biome-ignore format: table
    market: recordOf<MarketState>(
      {
        prices: byItem, importPrice: byItem, prevClose: byItem, noise: byItem, hist: mapOf(numbers),
        cpiHist: numbers, foodHist: numbers,
        soldToday: byItem, boughtToday: byItem, resStock: byItem, craftStock: maybe(byItem),
      },
      "foodIndex", "importIndex", "rentIndex", "goodsIndex", "energyIndex", "cpi", "inflationDaily", "smogDemand",
      "localPremium", "adBoostUntil", "soldValueToday", "soldTotal", "subsidyPaidToday",
    ),
  },
};

function migrateMarket({ market }: SimState): void {
  addMissing(market, { resStock: {} });
  for (const key of importedKeys) {
    const base = basePrice(key);
    for (const prices of [market.importPrice, market.prices, market.prevClose]) addMissing(prices, { [key]: base });
    addMissing(market.noise, { [key]: 0 });
    addMissing(market.hist, { [key]: [] });
    const history = market.hist[key];
    if (history.length === 0) history.push(...new Array<number>(openingHistoryDays).fill(base));
  }
}
