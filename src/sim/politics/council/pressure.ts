// How hard the state of the town presses every councillor toward a bill, whatever their politics.

import type { Bill } from "../../../api/politics";
import { clamp01 } from "../../../core/math";
import { realFoodPrice } from "../../common/food-price";
import { projectUnderWay } from "../../common/government";
import { retailPowerRatio } from "../../economy/power/power-state";
import { trashPressure, trashRates } from "../../economy/waste/trash-rates";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { unsafeLakeChem } from "../../nature/lake/lake-state";
import { daysSince, given, lakeAdvisory, weekPeak, weekShortageHours } from "./town-figures";

/**
 * A positive result pushes toward yes whatever the bill's `dir`. `councillorSupport` multiplies it
 * by 0.8.
 */
export function billPressure(ctx: SimContext, bill: Bill): number {
  const { S: state } = ctx;
  const { stats, weather, hydro, gov } = state;
  const shortage = clamp01(weekShortageHours(state) / 6);
  const jobless = clamp01(stats.unemployment / 0.1);
  // Starts later than `jobless`: at 9% unemployment `slump` is 0.5 and `jobless` already 0.9.
  const slump = clamp01((stats.unemployment - 0.05) / 0.08);
  switch (bill.id) {
    case "coal_expansion":
      return (
        0.25 * shortage +
        0.2 * clamp01((weekPeak(state) / 120 - 0.72) * 4) +
        given(projectUnderWay(state, "datacenter_expansion"), 0.1)
      );
    case "datacenter_expansion":
    case "factory_expansion":
      return 0.1 + 0.15 * jobless;
    case "clean_air":
      return 0.3 * clamp01((stats.townAQI7 - 80) / 80) + 0.1 * clamp01(stats.smogDays14 / 5);
    case "carbon_tax":
      return 0.15 * clamp01(state.atm.bg.dT / 1.5) + given(weather.heatwave, 0.08);
    case "water_restrictions":
      // The lake starts to count below 78% and counts in full at 63%. At 72% with a drought of 0.5
      // the sum is 0.18 + 0.1 = 0.28.
      return 0.45 * clamp01((78 - hydro.lakePct) / 15) + 0.2 * weather.drought;
    case "food_security":
      return 0.4 * clamp01((realFoodPrice(state.market) - 1.1) / 0.3);
    case "heat_measures":
      return weather.heatwave ? 0.5 : 0.1;
    case "budget_repair":
      return 0.3 * clamp01(gov.debt / 500_000);
    case "price_cap":
      return 0.3 * clamp01((retailPowerRatio(state) - 1.2) / 0.5);
    case "solar_farm":
    case "wind_farm":
      return 0.15 * shortage;
    case "reforestation":
      return 0.2 * clamp01((1 - stats.forestCover) / 0.15) + given(daysSince(ctx, state.eco.lastFireDay) < 10, 0.15);
    case "water_treatment":
      // The worse of the two troubles decides; they do not add up.
      return 0.3 * clamp01(Math.max(hydro.algae / 0.6, hydro.lakeChem / unsafeLakeChem));
    case "logging_lease":
      // Only a budget below zero presses: -50,000 gives 0.1.
      return 0.2 * clamp01(-gov.budget / 100_000);
    case "repeal_carbon_tax":
    case "repeal_clean_air":
      return 0.25 * slump;
    case "coal_mine":
      return 0.12 * clamp01((state.power.coalPrice - 70) / 40) + 0.1 * jobless;
    case "close_mine":
      return 0.1 * clamp01((stats.farmAQI7 - 50) / 60);
    case "school":
      // With no history yet the count is taken as 20, which leaves the base of 0.15. A last entry
      // of 30 gives 0.225.
      return 0.15 + 0.15 * clamp01(((state.growth.kidsHist.at(-1) ?? 20) - 24) / 12);
    case "cooling_water":
      // This can fall below zero and so press for a no: a quiet lake, six hours of shortage and
      // 13% unemployment give -0.5.
      return lakeWorry(ctx) - 0.25 * shortage - 0.25 * slump;
    default:
      return bill.id.startsWith("permit_") ? 0.1 + 0.2 * jobless + wasteNeed(state, bill.def?.permit?.use) : 0;
  }
}

/** When the valley's oxygen runs low, nothing else counts for much. */
export function exportBanPressure({ atm, stats }: SimState, bill: Bill): number {
  // `billPressure` has no case for this bill and gives 0, so the ban is not counted twice.
  if (bill.id !== "coal_export_ban") return 0;
  return (
    2.4 * clamp01((19.9 - atm.bg.o2) / 0.5) +
    0.7 * clamp01((stats.townAQI7 - 95) / 60) +
    0.3 * clamp01(stats.smogDays14 / 4)
  );
}

/** The events of the last two weeks that were called off because of the lake. */
function cancellationNewsCount({ news }: SimState, today: number): number {
  let count = 0;
  // Walks back from the newest item and stops at the first that is too old, so the news must stand
  // in order of day. On day 30 it reaches back to day 16.
  for (let index = news.length - 1; index >= 0 && news[index].day >= today - 14; index--) {
    const { category, headline, body } = news[index];
    // The match is on the printed words, so a new wording of these stories has to be followed
    // here.
    if (category === "city" && headline.endsWith(" cancelled") && /advisory|algae/.test(body)) count++;
  }
  return count;
}

function lakeWorry(ctx: SimContext): number {
  return (
    0.3 * clamp01((21 - daysSince(ctx, ctx.S.hydro.fishKillDay)) / 14) +
    given(lakeAdvisory(ctx), 0.2) +
    0.12 * Math.min(2, cancellationNewsCount(ctx.S, ctx.time().day))
  );
}

function wasteNeed(state: SimState, use: string | undefined): number {
  // A `mult` of 1.25 gives 0.175, and from 1.5 on it stays at 0.35.
  if (use === "landfill") return 0.35 * clamp01((trashRates(state).mult - 1) / 0.5);
  return use === "recycling" ? 0.2 * trashPressure(state) : 0;
}
