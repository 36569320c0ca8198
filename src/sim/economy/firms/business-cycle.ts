// The region's economy drifts, and now and then it tips into a recession or a boom.

import { clamp, positivePart, roundTo } from "../../../core/math";
import { simDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

/** From the start of one shock to the first day on which another may begin. */
const daysBetweenShocks = 19;
const boomChance = 0.008;

export function advanceBusinessCycle(ctx: SimContext): void {
  const { S: state, rngE } = ctx;
  const { macro } = state;
  const today = simDay(ctx);
  const region = macro.region ?? roundTo(clamp(rngE.gauss() * 0.15, -0.3, 0.3), 3);
  macro.region = clamp(region + rngE.gauss() * 0.006 - 0.002 * region, -0.35, 0.35);

  if (macro.days > 0) {
    if (--macro.days > 0) return;
    ctx.story("macro_end", { prev: macro.phase });
    macro.phase = "normal";
  } else if (today - macro.lastShock >= daysBetweenShocks) {
    const risk = recessionChance(state, macro.region);
    const draw = rngE();
    if (draw >= risk + boomChance) return;
    macro.phase = draw < risk ? "recession" : "boom";
    macro.days = Math.round(draw < risk ? rngE.range(10, 20) : rngE.range(8, 14));
    macro.lastShock = today;
    ctx.story("macro_start", { phase: macro.phase, days: macro.days });
  }
}

/** Dear food, dear power, a warming world and a weak region each add to it. */
function recessionChance({ market, power, atm }: SimState, region: number): number {
  return (
    0.006 +
    0.02 * positivePart(market.foodIndex - 1.15) +
    0.015 * positivePart(power.price / 47 - 1.3) +
    0.006 * positivePart(atm.bg.dT - 1) +
    0.03 * positivePart(-region)
  );
}
