// The daily trade report as the game sees it: the last close, and beside it the supply and the prices now.

import type { StapleGood, TradeEffectsView } from "../../../api/trade";
import { produceGoods } from "../../../core/items/imported-goods";
import { jsonCopy, ownValue } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import { perGood, regionalGoods } from "../regional/regional-nodes";
import { isStaple, stapleSupplier, zeroStaples } from "../staples/staples";
import { blankSupermarketReport, stapleGoods } from "./supply-picture";
import { householdsNote, tradeLabel } from "./supply-words";
import { exhaustReport } from "./trade-day";
import type { TradeDayReport } from "./trade-effects-state";

/**
 * Sets two pictures side by side: `goods` is the stock as the last close saw it, and `live` is
 * worked out again for this hour. The households' note is also written here from the stored
 * numbers, as the report itself carries none.
 */
export function tradeEffectsView(ctx: SimContext): TradeEffectsView {
  const { S: state } = ctx;
  const { settledDay, factors, episode, posts, history } = state.tradeEffects;
  const report = state.tradeEffects.last ?? emptyTradeReport();
  const { missedHomes, missedIds, unfed, underCover } = report;
  // The counter price is read from the market now, for the closed day's goods as well as the live
  // ones. A good that has no price gets null, not 0, so it does not look free.
  const priced = (good: StapleGood) => ({ ...good, counter: ownValue(state.market.prices, good.item) ?? null });
  return jsonCopy({
    day: settledDay,
    authoritative: settledDay > 0,
    physical: [...regionalGoods],
    notPhysical:
      "Other groceries stay on the floating-dollar tally. This book is milk, carrots, potatoes, and regional fish.",
    factors,
    goods: report.goods.map(priced),
    live: stapleGoods(state, ctx.time().totalHours).map(priced),
    delays: report.delays,
    households: { missedHomes, missedIds, unfed, underCover, note: householdsNote(report) },
    supplier: report.supplier,
    business: report.firm,
    transport: report.transport,
    emissions: report.emissions,
    episode,
    posts,
    history,
  });
}

/** What is shown before the first close. */
export function emptyTradeReport(): TradeDayReport {
  // An empty purse, spread into the supplier beside its own note, so a town with no close yet is
  // not said to have run out of cash.
  const purse = { cashPennies: 0, reservedPennies: 0, budgetLeftPennies: 0 };
  // This report is also the pattern that isTradeReport holds a saved report against. Changing a
  // field here therefore changes which saved reports are kept, as well as what is shown at first.
  return {
    day: 0,
    factors: perGood(() => 1),
    // biome-ignore format: record
    goods: regionalGoods.map((item) => ({
      item, name: tradeLabel(item), onShelf: isStaple(item), shelf: null, demand: produceGoods[item].localDemand,
      inbound: 0, etaHours: null, coverage: null, factor: 1, short: false, lateWhy: "",
    })),
    delays: [],
    missedHomes: 0,
    missedIds: [],
    unfed: zeroStaples(),
    underCover: 0,
    supplier: { ...stapleSupplier, ...purse, closed: false, note: "No market day has closed yet." },
    firm: blankSupermarketReport(false, "ok", "Harvest Market has not closed a market day yet."),
    transport: { feePennies: 0, byBuyer: {}, note: "No hauling fee has been paid yet." },
    emissions: exhaustReport([], "No truck has driven the Dazediraz road yet."),
  };
}
