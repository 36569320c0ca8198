// Putting laws in force and lifting them, and what two of them cost the farm. Other laws act where `hasLaw` asks.

import type { BillDef, Law } from "../../../api/politics";
import { clamp, roundTo } from "../../../core/math";
import { billDefs, standingBill } from "../../common/bill-table";
import { billCooldown, bookTown, lawInForce, projectOpen } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";

/** Dollars a tonne. */
const carbonTaxRate = 30;
/** For so long the council leaves a new law alone. */
const daysOfGrace = 28;

/** Only a standing bill makes a law. */
export function enactLaw(ctx: SimContext, id: string, extra?: Pick<Law, "project">): void {
  const def = standingBill(id);
  if (!def) return;
  const { gov } = ctx.S;
  const { day } = ctx.time();
  if (!lawInForce(ctx.S, id)) {
    const law: Law = { id, name: def.name, desc: def.desc, since: day };
    if (def.term) law.expires = day + def.term;
    gov.laws.push({ ...law, ...extra });
  }

  if (id === "carbon_tax") gov.carbonTax = carbonTaxRate;
  if (id === "budget_repair") gov.taxRate = clamp(gov.taxRate + 0.02, 0.02, 0.2);
  if (id === "tax_relief") gov.taxRate = clamp(gov.taxRate - 0.02, 0.02, 0.2);
  if (id === "reforestation" || id === "carbon_tax") gov.worldReforest = true;
  for (const [repeal, { repeals }] of Object.entries<BillDef>(billDefs)) {
    if (repeals === id) holdBack(ctx, repeal, daysOfGrace);
  }
  if (id === "cooling_water" && projectOpen(ctx.S, "datacenter_expansion")) holdBack(ctx, "datacenter_expansion", 14);
}

/** With a reason the paper reports it. A repeal gives none: its vote is the news. */
export function lapseLaw(ctx: SimContext, id: string, why?: string): void {
  const { gov } = ctx.S;
  const wasInForce = lawInForce(ctx.S, id);
  gov.laws = gov.laws.filter((law) => law.id !== id);
  if (id === "carbon_tax") gov.carbonTax = 0;
  if (wasInForce && why) ctx.story("law_lapsed", { id, why });
}

/** Lifts the laws whose emergency or term is over. */
export function expireLaws(ctx: SimContext): void {
  const { gov, hydro, weather } = ctx.S;
  const { day } = ctx.time();
  for (const { id, since, expires } of [...gov.laws]) {
    if (id === "water_restrictions" && hydro.lakePct > 88 && weather.drought < 0.25 && day - since > 5) {
      lapseLaw(ctx, id, "lake recovered");
    } else if (id === "heat_measures" && !weather.heatwave && day - since > 8) {
      lapseLaw(ctx, id, "heat eased");
    } else if (expires !== undefined && day >= expires) {
      lapseLaw(ctx, id, "its two years are up");
      gov.cooldowns[id] = day + 7;
    }
  }
}

/** Keeps a bill off the agenda for at least so many days. */
export function holdBack(ctx: SimContext, id: string, days: number): void {
  ctx.S.gov.cooldowns[id] = Math.max(billCooldown(ctx.S, id), ctx.time().day + days);
}

export function chargeFarmLevies(ctx: SimContext): void {
  const { farm, farmToday } = ctx.S;
  if (ctx.hasLaw("methane_levy") && farm.cows > 0) farmToday.levy = collect(ctx.S, 1.5 * farm.cows);
  if (ctx.hasLaw("water_restrictions") && farm.waterUsedDay > 50) {
    farmToday.waterFee = collect(ctx.S, roundTo(0.04 * (farm.waterUsedDay - 50), 2));
  }
}

/** A levy overdraws the player's account rather than becoming debt. */
function collect(state: SimState, dollars: number): number {
  changeMoney(state.player, -dollars);
  bookTown(state, "fines", dollars);
  return dollars;
}
