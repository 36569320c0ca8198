// What doing business is like today: how much the region buys, and what a shop costs to run.

import type { MacroCycle } from "../../../api/firms";
import { clamp } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { businessKinds } from "./kinds";

export const dailyInterest = 0.0022;

const phaseDemand: Record<MacroCycle["phase"], number> = { normal: 1, recession: 0.88, boom: 1.06 };

/** The factor on all demand from outside the town's households; 1 in ordinary times. */
export function demandClimate({ atm, macro }: SimState): number {
  return clamp(0.92 + 0.08 * atm.bg.W, 0.85, 1.25) * phaseDemand[macro.phase] * (1 + 0.6 * (macro.region ?? 0));
}

/** What a new business of a kind can expect to pay each day: most of its staff, rent, power and interest. */
export function businessDailyCost(ctx: SimContext, use: string): number {
  const { jobs, wage } = businessKinds[use];
  return jobs * 0.85 * wage + businessFixedCost(ctx, use);
}

/** The part of it that is due with nobody at work. */
export function businessFixedCost(ctx: SimContext, use: string): number {
  const { fixed, capex } = businessKinds[use];
  return fixed + 0.1 * 24 * ctx.S.power.price + capex * 0.65 * dailyInterest;
}

/** What a business pays today for the goods that it sells. Fuel sells for what it costs, and a hauler has no stock. */
export function stockCost({ market }: SimState, use: string, sales: number): number {
  return sales * businessKinds[use].cogs * (use === "gas" || use === "trashco" ? 1 : market.goodsIndex);
}
