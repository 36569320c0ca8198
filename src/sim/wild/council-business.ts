// What hunters, developers and the coalition all do at the council: count their allies, jump the queue, give up.

import type { Bill, BillDef } from "../../api/politics";
import { pendingBill, pendingBills } from "../common/government";
import type { SimContext } from "../kernel/context";
import type { SimState } from "../kernel/state";

/** The open firms of some uses, each with the same stance, as a bill's interests. */
export function stancesByUse(state: SimState, uses: readonly string[], stance: number): Record<string, number> {
  const firms = Object.values(state.firms).filter((firm) => !firm.closed && uses.includes(firm.use));
  return Object.fromEntries(firms.map(({ id }) => [id, stance]));
}

/** Tables a bill with a definition of its own; undefined when the clerk refused it. */
export function tableBill(ctx: SimContext, id: string, sponsor: string, def: BillDef): Bill | undefined {
  ctx.proposeBill(id, sponsor, { def });
  return pendingBill(ctx.S, id);
}

/** Gives `bill` the vote day of the first of the others, and puts each of them off by a day. */
export function decideFirst(bill: Bill, others: readonly Bill[]): void {
  if (others.length > 0) bill.voteDay = others[0].voteDay;
  for (const other of others) other.voteDay++;
}

export function withdrawBill(ctx: SimContext, bill: Bill | undefined): void {
  if (!bill) return;
  bill.status = "failed";
  bill.withdrawn = true;
  bill.decidedDay = ctx.time().day;
}

/** The permits before the council, of any lot. */
export function pendingPermitBills(state: SimState): number {
  return pendingBills(state).filter(({ id }) => id.startsWith("permit_")).length;
}
