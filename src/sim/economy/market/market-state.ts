// The market's record: a price for everything that the town imports, the price levels, and what the player traded.

import { basePrice, inputKeys, produceKeys, resourceKeys } from "../../../core/items/goods";
import { round4, roundTo, span } from "../../../core/math";
import type { Rng } from "../../../core/rng";

export interface MarketRecords {
  market: MarketState;
}

/** Maps are by item. Money is in dollars. */
export interface MarketState {
  /** As last worked out, for the histories. `price` gives the price of this moment. */
  prices: Record<string, number>;
  /** Today's, unrounded. */
  importPrice: Record<string, number>;
  /** Up to 60 closing prices, oldest first, and the one before the last. */
  hist: Record<string, number[]>;
  prevClose: Record<string, number>;
  /** A disturbance of each price that wanders around 0. */
  noise: Record<string, number>;
  /** Price levels, 1 at the start. The food index follows the import index of the produce with a lag. */
  foodIndex: number;
  importIndex: number;
  rentIndex: number;
  goodsIndex: number;
  energyIndex: number;
  cpi: number;
  /** Up to 90 days. */
  cpiHist: number[];
  foodHist: number[];
  /** The last day's change of the CPI, as a fraction. */
  inflationDaily: number;
  /** How much smog drives the demand for masks and filters, 0 to 1. */
  smogDemand: number;
  /** What shoppers pay for local produce over the import price, as a factor. */
  localPremium: number;
  /** The total game hour until which the player's advertising raises it. */
  adBoostUntil: number;
  /** The player's units. */
  soldToday: Record<string, number>;
  boughtToday: Record<string, number>;
  /** The player's sales, without raw resources. */
  soldValueToday: number;
  soldTotal: number;
  subsidyPaidToday: number;
  /** Units of resources and crafted goods that their buyers have not used up yet. */
  resStock: Record<string, number>;
  craftStock?: Record<string, number>;
}

/** The goods that have an import price, in the order of the market's draws. */
export const importedKeys: readonly string[] = [...produceKeys, ...inputKeys, ...resourceKeys];

/** Days of history that a new market looks back on. */
export const openingHistoryDays = 14;

export function newMarketState(rng: Rng): MarketState {
  const cpiHist = span(1, openingHistoryDays).map((day) => round4(1 - (openingHistoryDays - day) * 0.0004));
  // biome-ignore format: table
  const market: MarketState = {
    prices: {}, importPrice: {}, hist: {}, prevClose: {}, noise: {},
    foodIndex: 1, importIndex: 1, rentIndex: 1, goodsIndex: 1, energyIndex: 1, cpi: 1, cpiHist, foodHist: [...cpiHist],
    inflationDaily: 0, smogDemand: 0, localPremium: 1, adBoostUntil: 0,
    soldToday: {}, boughtToday: {}, soldValueToday: 0, soldTotal: 0, subsidyPaidToday: 0, resStock: {},
  };
  for (const key of importedKeys) {
    const base = basePrice(key);
    market.noise[key] = rng.gauss() * 0.02;
    market.importPrice[key] = market.prices[key] = market.prevClose[key] = base;
    market.hist[key] = walkToward(base, rng);
  }
  return market;
}

function walkToward(base: number, rng: Rng): number[] {
  let value = base * (1 + rng.gauss() * 0.03);
  const history = span(1, openingHistoryDays).map(() => {
    value = value * (1 + rng.gauss() * 0.018) * 0.98 + base * 0.02;
    return roundTo(value, 2);
  });
  history[openingHistoryDays - 1] = base;
  return history;
}
