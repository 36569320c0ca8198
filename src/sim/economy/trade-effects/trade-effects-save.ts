// The supply's effects in a saved town. A report that cannot be shown is dropped: the next midnight writes a new one.

import type { GoodsCounts, ShipmentDelay, SupplyEpisode, TradeDaySummary } from "../../../api/trade";
import { fieldsOf } from "../../../core/json";
import { finiteOr, nonNegativeWhole } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cleanedSection, oneOfOr, passes, recordsIn, textOr } from "../../kernel/saved-cleaning";
import type { SavedModule } from "../../kernel/saved-module";
import { allOf, aRecord, aText, like, listOf, recordOf } from "../../kernel/saved-shape";
import { perGood } from "../regional/regional-nodes";
import { sanitizeMarks } from "../staples/staples-save";
import type { TradeDayReport, TradeEffects } from "./trade-effects-state";
import {
  clampTradeFactor,
  emittedKeysCap,
  newTradeEffects,
  tradeHistoryCap,
  tradePostsCap,
  watchDaysCap,
} from "./trade-effects-state";
import { emptyTradeReport } from "./trade-report-view";

/**
 * The shape asks only that the section be a record. The fields inside are mended one by one by
 * sanitizeTradeEffects, so a single bad field does not cost the whole section.
 */
export const savedTradeEffects: SavedModule = { migrate: restoreTradeEffects, shape: { tradeEffects: aRecord } };

function restoreTradeEffects({ S: state }: SimContext): void {
  state.tradeEffects = cleanedSection(state.tradeEffects, "tradeEffects", {
    fresh: newTradeEffects,
    frame: aRecord,
    rebuild: sanitizeTradeEffects,
  });
}

/**
 * Starts from a fresh record and lays the cleaned fields over it. The version and the pending news
 * are not read from the save, so they keep their fresh values. Lists are cut to their caps from
 * the end, which keeps the newest entries.
 */
function sanitizeTradeEffects(saved: Record<string, unknown>): TradeEffects {
  // Each count of days is brought to a whole number from 0 to 30, the same ceiling that holds
  // during play. A missing `watch` is read through fieldsOf like any other bad value.
  const watched = (condition: SupplyEpisode) =>
    Math.min(watchDaysCap, nonNegativeWhole(fieldsOf(saved.watch)[condition]));
  return {
    ...newTradeEffects(),
    settledDay: nonNegativeWhole(saved.settledDay),
    householdDay: nonNegativeWhole(saved.householdDay),
    factors: sanitizeFactors(saved.factors),
    missedHomes: sanitizeMarks(saved.missedHomes),
    episode: oneOfOr(["short", "fish"] as const, saved.episode, "calm"),
    watch: { short: watched("short"), fish: watched("fish"), calm: watched("calm") },
    history: recordsIn(saved.history).slice(-tradeHistoryCap).map(sanitizeSummary),
    posts: recordsIn(saved.posts)
      .slice(-tradePostsCap)
      .map(({ day, key, headline }) => ({
        day: nonNegativeWhole(day),
        key: textOr(key, ""),
        headline: textOr(headline, ""),
      })),
    emitted: Array.isArray(saved.emitted) ? saved.emitted.slice(-emittedKeysCap).map(String) : [],
    last: isTradeReport(saved.last) ? saved.last : null,
  };
}

/**
 * Goes through the known goods and not the saved keys, so each good ends up with a factor and
 * strange keys are left behind. A saved 9 becomes 1.28, and a missing factor becomes 1.
 */
function sanitizeFactors(saved: unknown): GoodsCounts {
  return perGood((good) => clampTradeFactor(fieldsOf(saved)[good]));
}

/**
 * Counts and pennies are made whole and not negative. Hours and the two staple sums need only be
 * finite, since they may hold fractions.
 */
function sanitizeSummary(saved: Record<string, unknown>): TradeDaySummary {
  return {
    day: nonNegativeWhole(saved.day),
    factors: sanitizeFactors(saved.factors),
    missedHomes: nonNegativeWhole(saved.missedHomes),
    underCover: nonNegativeWhole(saved.underCover),
    feePennies: nonNegativeWhole(saved.feePennies),
    emissionHours: finiteOr(saved.emissionHours),
    stapleSales: finiteOr(saved.stapleSales),
    stapleImports: finiteOr(saved.stapleImports),
    supplierCashPennies: nonNegativeWhole(saved.supplierCashPennies),
  };
}

/**
 * The empty report serves as the pattern for the saved one. Its list of delays has no entries to
 * compare with, so the shape of a delay is spelled out here and both checks must pass. A report
 * that fails becomes null, and the view then shows the empty report.
 */
function isTradeReport(saved: unknown): saved is TradeDayReport {
  const delays = listOf(recordOf<ShipmentDelay>({ item: aText, sellerId: aText, why: aText, whoPays: aText }, "qty"));
  return passes(allOf(like(emptyTradeReport()), recordOf<TradeDayReport>({ delays })), saved);
}
