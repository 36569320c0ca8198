// The stages of the clean-air campaign. The scientist waits, visits the farm, and is then at the town hall:
//
//   wait <-> visit -> townhall -> lobby -> next -> lobby ... -> done
//                                   \-> regroup -> again -> lobby
//
// The player's answers move it on in `scientist-talk.ts`; time and the council's votes do so here.

import type { Measure } from "../../../api/civic";
import type { Bill } from "../../../api/politics";
import { jsonCopy } from "../../../core/json";
import { meetingHours } from "../../../core/meeting-hours";
import { billCooldown, pendingBill } from "../../common/government";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { changeReputation } from "../../kernel/player";
import { proposeBill } from "../council/propose-bill";
import { refreshSupport } from "../council/support";
import { printedName } from "../news/player-name";
import { treeFavours } from "./favours";
import type { MeasureId } from "./measures";
import { isVisitingHour, measureAchieved, nextMeasure } from "./measures";
import { checkPromises } from "./promises";
import { askOn, boundBy, changeCouncillorTrust, councillors, openAsk } from "./ties";

/** The days that the player gets to work on the council. */
const daysToLobby = 5;

export function civicIntro(ctx: SimContext, ready = false): void {
  const { civic } = ctx.S;
  civic.requiresIntro = true;
  if (!ready || civic.invitationReady) return;
  civic.invitationReady = true;
  civic.visitDay = ctx.time().day;
}

/** Runs after the council's hour, so that a measure is won or lost in the hour of its vote. */
export function civicHourly(ctx: SimContext): void {
  const { S: state } = ctx;
  const { civic } = state;
  comeAndGo(ctx);
  checkPromises(ctx);
  treeFavours(ctx);
  if (civic.stage === "lobby" && civic.measure) watchMeasure(ctx, civic.measure);
  if (civic.stage === "regroup" && billCooldown(state, civic.measure?.id ?? "") <= ctx.time().day)
    civic.stage = "again";
  // A law has lapsed or been repealed.
  if (civic.stage === "done" && nextMeasure(state)) civic.stage = "next";
}

/** Tables the next measure, or adopts its bill if that is pending, and asks for the vote of every councillor who is free to give it. */
export function fileMeasure(ctx: SimContext): Bill | null {
  const { S: state } = ctx;
  const { civic } = state;
  const { day } = ctx.time();
  const id = nextMeasure(state);
  if (!id) {
    civic.stage = "done";
    return null;
  }
  const earliestVote = day + daysToLobby;
  const bill = pendingBill(state, id) ?? petitionFor(ctx, id, earliestVote);
  if (!bill) return null;

  bill.voteDay = Math.max(bill.voteDay, earliestVote);
  bill.playerStance ||= 1;
  civic.measure = { id, num: bill.num, name: bill.name };
  civic.filedDay = day;
  civic.stage = "lobby";
  for (const councillor of councillors(state)) {
    if (boundBy(state, councillor, bill)) continue;
    if (!askOn(councillor, bill)) openAsk(councillor, bill, 1);
    councillor.owed = 0;
  }
  refreshSupport(ctx);
  return bill;
}

/** For every bill, right after the count. */
export function civicAfterVote(ctx: SimContext, bill: Bill): void {
  const { civic, gov } = ctx.S;
  const { num, name, votes = [], votesFor: yes = 0, votesAgainst: no = 0 } = bill;
  const status = bill.status === "failed" ? "failed" : "passed";
  civic.lastVote = { num, name, day: ctx.time().day, votes: jsonCopy(votes), yes, no, status };
  for (const councillor of gov.council) {
    const ask = askOn(councillor, bill);
    if (ask?.pledged) changeCouncillorTrust(councillor, 0.03);
    if (ask) councillor.ask = null;
  }
  ctx.emit("civic", { kind: "vote", vote: civic.lastVote, measure: civic.measure?.num === num });
}

function comeAndGo(ctx: SimContext): void {
  const { civic } = ctx.S;
  const { day, hour } = ctx.time();
  const invited = !civic.requiresIntro || civic.invitationReady;
  if (civic.stage === "wait" && invited && day >= civic.visitDay && isVisitingHour(ctx)) {
    civic.stage = "visit";
    ctx.emit("civic", { kind: "visit" });
  } else if (civic.stage === "visit" && hour === meetingHours.fischerVisit.until && day > civic.visitDay + 3) {
    civic.stage = "wait";
    civic.visitDay = day + 4;
  }
}

/** The day is fixed before the bill is announced, so that the paper prints the one that holds. */
function petitionFor(ctx: SimContext, id: MeasureId, notBefore: number): Bill | null {
  ctx.S.gov.cooldowns[id] = 0;
  const sponsor = `Petition by ${cast.scientist.name} and ${printedName(ctx.S.player.name, "a local farmer")}`;
  return proposeBill(ctx, id, sponsor, { campaign: 0.05, notBefore });
}

function watchMeasure(ctx: SimContext, measure: Measure): void {
  const bill = ctx.S.gov.bills.find(({ num }) => num === measure.num);
  if (measureAchieved(ctx.S, measure.id)) measureWon(ctx, measure);
  else if (!bill || bill.status === "failed") measureLost(ctx, measure, bill);
}

function measureWon(ctx: SimContext, { id, name }: Measure): void {
  const { civic, player } = ctx.S;
  civic.won.push(id);
  civic.act++;
  changeReputation(player, 6);
  civic.stage = nextMeasure(ctx.S) ? "next" : "done";
  ctx.emit("civic", { kind: "won", name });
}

function measureLost(ctx: SimContext, { name }: Measure, bill: Bill | undefined): void {
  const { civic } = ctx.S;
  civic.stage = "regroup";
  civic.lostVotes = bill ? [bill.votesFor ?? 0, bill.votesAgainst ?? 0] : null;
  ctx.emit("civic", { kind: "lost", name });
}
