// How many people the shops, the clinic, the bank and the town hall want on their payrolls.

import type { Firm } from "../../../api/firms";
import { clamp, clamp01 } from "../../../core/math";
import type { SimContext } from "../../kernel/context";

export function setServiceStaffGoals(ctx: SimContext): void {
  const { firms, weather, townhall, gov } = ctx.S;
  const { supermarket, diner, electronics, clinic, office } = firms;
  const custom = clamp01(ctx.population() / 110);
  if (!supermarket.closed) setStaffGoal(supermarket, clamp(0.72 + 0.2 * custom, 0.6, 0.95), 0.85);
  if (!diner.closed) setStaffGoal(diner, clamp(0.65 + 0.25 * custom - (weather.smogAlert ? 0.1 : 0), 0.4, 1), 0.8);
  if (!electronics.closed) electronics.targetStaff = electronics.status === "struggling" ? 2 : 3;
  if (!clinic.closed) clinic.targetStaff = Math.min(clinic.jobs + 4, 7 + Math.ceil((clinic.patients ?? 0) / 3));
  if (!office.closed) office.targetStaff = Math.round(office.jobs * (office.status === "struggling" ? 0.6 : 0.78));
  townhall.targetStaff = gov.austerity ? 6 : ctx.hasLaw("heat_measures") ? 9 : 8;
}

/** A share of its jobs, and less by a factor while it struggles. */
export function setStaffGoal(firm: Firm, share: number, whenStruggling: number): void {
  firm.targetStaff = Math.round(firm.jobs * share * (firm.status === "struggling" ? whenStruggling : 1));
}
