// The one way in which a bill comes before the council.

import type { Bill, ProposalOptions } from "../../../api/politics";
import { standingBill } from "../../common/bill-table";
import { lawInForce, pendingBill, projectUnderWay } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { setProjectStatus } from "./project-status";
import { refreshSupport } from "./support";

/** Null for a bill that is unknown, pending, already law or already being built. Cooldowns are the caller's concern. */
export function proposeBill(ctx: SimContext, id: string, sponsor: string, options: ProposalOptions = {}): Bill | null {
  const { S: state } = ctx;
  const def = options.def ?? standingBill(id);
  if (!def || pendingBill(state, id)) return null;
  if (!def.repeals && lawInForce(state, id)) return null;
  if (def.project && projectUnderWay(state, def.project)) return null;

  const { day } = ctx.time();
  const usualDay = options.fast ? day + 1 : day + 3 + Math.floor(4 * ctx.rngE());
  const voteDay = Math.max(usualDay, options.notBefore ?? 0);
  // biome-ignore format: table
  const bill: Bill = {
    id, num: state.gov.nextBillId++, name: def.name, desc: def.desc, sponsor, dir: def.dir,
    support: 0.5, projectedYes: 0, opinion: 0, voteDay, proposedDay: day, lobby: {}, status: "pending",
    campaign: options.campaign ?? 0, project: def.project ?? null, speakers: [], playerStance: 0, councilBoost: 0,
  };
  if (options.def) bill.def = options.def;

  state.gov.bills.push(bill);
  if (def.project) setProjectStatus(ctx, def.project, "proposed");
  refreshSupport(ctx);
  ctx.story("bill_proposed", { bill });
  return bill;
}
