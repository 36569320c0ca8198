// The vote at 18:00, the mayor's signature, and what follows from a bill that has passed or failed.

import type { Bill } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import type { TownProjectKey } from "../../../core/valley/buildings";
import { standingBill } from "../../common/bill-table";
import { projectUnderWay } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { publicOpinion } from "../../people/citizens/opinion";
import { civicAfterVote } from "../civic/clean-air-campaign";
import { enactLaw, lapseLaw } from "./laws";
import { setProjectStatus } from "./project-status";
import { councillorSupport } from "./support";

const votesToPass = 4;
/** With so many, not even the player as mayor is asked. */
const votesPastVeto = 5;

export function councilVotes(ctx: SimContext): void {
  const { gov } = ctx.S;
  const { day } = ctx.time();
  for (const bill of [...gov.bills]) {
    // Settling one bill may withdraw a later one.
    if (bill.status === "pending" && bill.voteDay === day) voteOn(ctx, bill);
  }
  gov.bills = gov.bills.filter(
    ({ status, decidedDay = 0 }) => status === "pending" || status === "awaiting" || day - decidedDay <= 3,
  );
}

/** Signs or vetoes; false for a bill that is not on the mayor's desk. */
export function decideAwaitingBill(ctx: SimContext, bill: Bill, sign: boolean): boolean {
  if (bill.status !== "awaiting") return false;
  const opinion = bill.opinionAtVote ?? 0;
  bill.status = sign ? "passed" : "failed";
  bill.vetoed = !sign;
  bill.decidedDay = ctx.time().day;
  if (!sign) ctx.S.gov.approvalShock -= 0.03 * opinion;
  settleBill(ctx, bill, opinion, true);
  return true;
}

/** What the mayor has left lying for two days becomes law. */
export function signOverdueBills(ctx: SimContext): void {
  for (const bill of [...ctx.S.gov.bills]) {
    if (ctx.time().day >= (bill.signBy ?? 0)) decideAwaitingBill(ctx, bill, true);
  }
}

function voteOn(ctx: SimContext, bill: Bill): void {
  const { gov } = ctx.S;
  const { day } = ctx.time();
  const opinion = publicOpinion(ctx, bill);
  const votes = gov.council.map((councillor) => {
    const score = councillorSupport(ctx, councillor, bill, opinion) + (ctx.rngE() - 0.5) * 0.08;
    return { name: councillor.name, yes: score > 0, isPlayer: councillor.isPlayer };
  });
  const yeses = votes.filter(({ yes }) => yes).length;
  bill.votesFor = yeses;
  bill.votesAgainst = votes.length - yeses;
  bill.votes = votes;
  bill.status = yeses >= votesToPass ? "passed" : "failed";
  bill.decidedDay = day;
  civicAfterVote(ctx, bill);

  if (bill.status === "passed" && gov.mayorParty === "player" && yeses < votesPastVeto) {
    bill.status = "awaiting";
    bill.signBy = day + 2;
    bill.opinionAtVote = opinion;
    ctx.story("bill_vote", { bill, opinion });
  } else {
    settleBill(ctx, bill, opinion, false);
  }
}

/** The module that tabled a bill of its own has the first word; the council sees to the rest. */
function settleBill(ctx: SimContext, bill: Bill, opinion: number, byMayor: boolean): void {
  const { gov } = ctx.S;
  const { id, name, votesFor = 0 } = bill;
  const { day } = ctx.time();
  const passed = bill.status === "passed";
  if (ctx.afterVote(bill, passed)) {
    if (passed) gov.approvalShock += 0.02 * opinion;
  } else if (passed) {
    carryOut(ctx, bill);
    gov.approvalShock += 0.03 * opinion;
    gov.failCount[id] = 0;
  } else {
    if (bill.project) decideProject(ctx, bill.project, "rejected");
    gov.approvalShock -= 0.02 * opinion;
  }
  if (!passed) {
    gov.failCount[id] = (ownValue(gov.failCount, id) ?? 0) + 1;
    gov.cooldowns[id] = day + 12 + 8 * gov.failCount[id];
  }

  if (byMayor) ctx.story(bill.vetoed ? "veto" : "signed", { bill });
  else ctx.story("bill_vote", { bill, opinion });
  const status = passed ? "passed" : bill.vetoed ? "vetoed" : "failed";
  pushCapped(gov.billHistory, { id, name, status, day, votesFor }, 60);
}

function carryOut(ctx: SimContext, { id, project, def }: Bill): void {
  const repealed = (def ?? standingBill(id))?.repeals;
  if (project) {
    decideProject(ctx, project, "approved");
    // The one public work that is also a lasting programme.
    if (project === "reforestation" && !def) enactLaw(ctx, id, { project });
  } else if (repealed) {
    lapseLaw(ctx, repealed);
  } else if (!def) {
    enactLaw(ctx, id);
  }
}

/** A bill can be tabled again while its twin lies on the mayor's desk. The later verdict undoes no work. */
function decideProject(ctx: SimContext, id: TownProjectKey, verdict: "approved" | "rejected"): void {
  if (!projectUnderWay(ctx.S, id)) setProjectStatus(ctx, id, verdict);
}
