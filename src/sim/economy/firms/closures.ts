// A firm closes, and may open again under new owners. It keeps its id and its record throughout.

import type { Firm } from "../../../api/firms";
import { positivePart } from "../../../core/math";
import { simDay } from "../../../core/time";
import { investorNames } from "../../common/core-firm-table";
import type { SimContext } from "../../kernel/context";
import { layOff } from "../../people/citizens/jobs";
import { renameFirm } from "./renaming";
import { staffOf } from "./staffing";

/** What the investors bring. */
const freshCash: Record<string, number | undefined> = { powerplant: 1200000, datacenter: 800000, factory: 300000 };
const smallFreshCash = 30000;

/** A `final` closure is no bankruptcy, and the firm never reopens. */
export function closeFirm(ctx: SimContext, firm: Firm, final = false): void {
  if (firm.closed) return;
  firm.closed = true;
  if (final) firm.noReopen = true;
  firm.reopenDay = simDay(ctx) + Math.round(ctx.rngE.range(10, 18));
  const staff = staffOf(ctx.S, firm.id);
  for (const citizen of staff) layOff(ctx, citizen, "laid off");
  firm.employees = firm.tempJobs = 0;
  ctx.onFirmClosed(firm, staff);
  if (!final) ctx.story("bankruptcy", { firm, jobs: staff.length });
  if (firm.lot) ctx.onLotFirmClosed(firm);
}

/** Investors take it over, and its creditors write off most of the debt. */
export function reopenFirm(ctx: SimContext, firm: Firm): void {
  const oldName = firm.name;
  firm.closed = false;
  firm.status = "struggling";
  firm.debt *= 0.3;
  firm.debt0 = firm.debt;
  firm.cash = positivePart(firm.cash) + (freshCash[firm.id] ?? smallFreshCash);
  firm.lossStreak = 0;
  firm.weekProfit = [];
  delete firm.blow;
  delete firm.closedWhy;
  firm.owner = ctx.rngE.pick(investorNames);
  if (!firm.playerOwned) renameFirm(ctx, firm);
  ctx.story("reopened", { firm, prev: firm.name === oldName ? null : oldName });
}
