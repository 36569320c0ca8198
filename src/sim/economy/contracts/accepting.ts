// The player takes an offer, or walks away from a contract.

import type { AbandonResult, AcceptResult, FarmContract } from "../../../api/market";
import { abandonFine } from "../../../core/abandon-fine";
import { firstWord } from "../../../core/text";
import { hoursPerDay, simDay } from "../../../core/time";
import { chiefOf } from "../../common/voices";
import type { SimContext } from "../../kernel/context";
import { breakContract, expireContract, takeOff } from "./board";
import { boardLimits, isIntroContract, isPledge, pledgeDeadline } from "./contract-state";
import { estimateGrowthDays } from "./crop-growth";

/**
 * A refusal comes back as a reason to show the player, not as an exception.
 */
export function acceptContract(ctx: SimContext, id: string): AcceptResult {
  const { contracts: board } = ctx.S;
  const today = simDay(ctx);
  const contract = board.available.find((offer) => offer.id === id);
  if (!contract) return { ok: false, reason: "That offer is no longer available." };
  // The last day still counts: a first order that expires on day 3 can be taken on day 3, but not
  // on day 4. The refusal also takes it off the board and records it as expired.
  if (isIntroContract(contract) && contract.expiresDay < today) {
    expireContract(ctx, contract);
    const grocer = firstWord(chiefOf(ctx.S, "supermarket"));
    return { ok: false, reason: `That first order has expired. Ask ${grocer} for a fresh order; there is no fine.` };
  }
  // Checked before anything moves, so a refused offer stays available.
  if (board.active.length >= boardLimits.active) return { ok: false, reason: "You already have 4 active contracts." };

  takeOff(board.available, contract);
  board.active.push(contract);
  contract.status = "active";
  contract.acceptedDay = today;
  contract.progress = 0;
  // Runs before the event, so that listeners see the final deadline.
  startClock(ctx, contract);
  ctx.emit("contract", { contract, status: "accepted" });
  return { ok: true };
}

export function abandonContract(ctx: SimContext, id: string): AbandonResult {
  const contract = ctx.S.contracts.active.find((active) => active.id === id);
  if (!contract) return { ok: false, reason: "No such active contract." };
  // Use the returned fine, not the one passed in: it is 0 for the first order, which is forgiven.
  // Walking away costs 2 points of reputation, where failing costs 3.
  const penalty = breakContract(ctx, contract, "abandoned", abandonFine(contract.penalty), 2);
  ctx.story("contract_failed", { c: contract, abandoned: true, penalty });
  return { ok: true, penalty };
}

/** What cannot be hurried, a crop's growth or a pledge's days, counts from the day it is accepted. */
function startClock(ctx: SimContext, contract: FarmContract): void {
  const { contracts: board, farm } = ctx.S;
  const { day, totalHours } = ctx.time();
  if (isIntroContract(contract)) {
    contract.growthDays = estimateGrowthDays(ctx, contract.item ?? "carrot");
    // Replaces the deadline of the offer. Accepted on day 4 with 6 days of growth, it is due on
    // day 10.
    contract.deadlineDay = day + contract.growthDays;
    if (board.intro) board.intro.lastStatus = "active";
  }
  if (isPledge(contract)) contract.deadlineDay = pledgeDeadline(day, contract.required);
  // A farm with 5 cows that accepts a limit of 3 at hour 100 has `graceUntil` set to hour 124. A
  // farm exactly at the limit gets no grace, and a limit of 0 is still a limit.
  if (contract.maxCows !== undefined && farm.cows > contract.maxCows) contract.graceUntil = totalHours + hoursPerDay;
}
