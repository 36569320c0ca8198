// How a councillor leans on a bill is one number, the score: above 0 is a yes. The same score gives the forecast,
// a councillor's answer to the player and, with a little chance added, the vote.

import type { Bill, Councillor } from "../../../api/politics";
import { cellHash } from "../../../core/hash";
import { clamp, meanOf, roundTo, sigmoid } from "../../../core/math";
import { daysPerYear } from "../../../core/time";
import { pendingBills } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { publicOpinion } from "../../people/citizens/opinion";
import { playerPull } from "../civic/ties";
import { villainPull } from "../villains/influence";
import { billPressure, exportBanPressure } from "./pressure";
import { given, mayorDirection } from "./town-figures";

/** The name under which the player's money stands in a bill's `lobby`, whatever the player is called. */
export const playerLobbyName = "You";

/** `opinion` is the town's. Finding it takes a walk over all the adults, so callers do that once for all seats. */
export function councillorSupport(ctx: SimContext, councillor: Councillor, bill: Bill, opinion: number): number {
  if (councillor.isPlayer) return bill.playerStance || -0.01;
  const { S: state } = ctx;
  const { seat, leaning, resp } = councillor;
  const quirk = (cellHash(bill.num * 13 + seat, seat * 7, state.seed) - 0.5) * 0.36;
  return (
    1.25 * bill.dir * leaning +
    exportBanPressure(state, bill) +
    playerPull(councillor, bill) +
    villainPull(state, councillor, bill) +
    0.9 * resp * opinion +
    lobbyEffect(bill) +
    0.1 * bill.dir * mayorDirection(state.gov) +
    0.8 * billPressure(ctx, bill) +
    given(bill.dir === 0, 0.08) +
    quirk +
    bill.councilBoost -
    0.06 -
    0.06 * recentDefeats(ctx, bill.id)
  );
}

/** Since it last passed, and within a year. */
function recentDefeats(ctx: SimContext, id: string): number {
  const { day } = ctx.time();
  const past = ctx.S.gov.billHistory.filter((outcome) => outcome.id === id && day - outcome.day < daysPerYear);
  return past.length - 1 - past.findLastIndex(({ status }) => status === "passed");
}

/** One councillor's score now. */
export function councillorLean(ctx: SimContext, councillor: Councillor, bill: Bill): number {
  return councillorSupport(ctx, councillor, bill, publicOpinion(ctx, bill));
}

/** Money counts by its square root, and a neighbour's dollars for more than a company's. */
export function lobbyEffect(bill: Bill): number {
  let effect = 0;
  for (const [spender, dollars] of Object.entries(bill.lobby)) {
    const weight = spender === playerLobbyName ? 2.5 : 1;
    effect += Math.sign(dollars) * Math.sqrt(Math.abs(dollars) / 1000) * 0.028 * weight;
  }
  return clamp(effect, -0.35, 0.35);
}

/** Brings the forecast of every pending bill up to date. */
export function refreshSupport(ctx: SimContext): void {
  const { council } = ctx.S.gov;
  for (const bill of pendingBills(ctx.S)) {
    const opinion = publicOpinion(ctx, bill);
    const scores = council.map((councillor) => councillorSupport(ctx, councillor, bill, opinion));
    bill.opinion = roundTo(opinion, 3);
    bill.support = roundTo(meanOf(scores.map((score) => sigmoid(5 * score))), 3);
    bill.projectedYes = scores.filter((score) => score > 0).length;
  }
}
