// The mayor's approval: each day it moves a part of the way toward what the state of the town deserves.

import { clamp, clamp01, positivePart, roundTo } from "../../../core/math";
import { realFoodPrice } from "../../common/food-price";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { given, weekShortageHours } from "./town-figures";

export function updateApproval(ctx: SimContext): void {
  const { gov } = ctx.S;
  const target = clamp(deservedApproval(ctx.S) + gov.approvalShock, 0.05, 0.95);
  gov.approvalShock *= 0.85;
  gov.approval = clamp(gov.approval + (target - gov.approval) * 0.15, 0.02, 0.98);
  pushCapped(gov.approvalHist, roundTo(gov.approval, 3), 90);
}

function deservedApproval(state: SimState): number {
  const { gov, stats, market, hydro } = state;
  return (
    0.54 +
    0.5 * (stats.avgMood - 0.55) -
    1.6 * positivePart(stats.unemployment - 0.04) -
    1.1 * positivePart(fortnightInflation(state)) -
    0.35 * positivePart(realFoodPrice(market) - 1.08) -
    0.16 * clamp01((stats.townAQI7 - 55) / 110) -
    0.08 * clamp01(stats.smogDays14 / 5) -
    0.14 * clamp01(weekShortageHours(state) / 12) -
    given(gov.austerity, 0.06) +
    (gov.budget > 0 ? 0.02 : -0.03) -
    0.1 * clamp01((stats.heatDeaths + (stats.smogDeaths ?? 0)) / 3) -
    0.06 * clamp01((70 - hydro.lakePct) / 20)
  );
}

function fortnightInflation({ market }: SimState): number {
  const before = market.cpiHist.at(-15);
  return before ? market.cpi / before - 1 : 0;
}
