// A contract's life on the board: posted, and then expired, completed or failed. The grocer's first order is the
// gentle one: it costs nothing to fail, and it is completed only once.

import type { FarmContract } from "../../../api/market";
import { jsonCopy, ownValue } from "../../../core/json";
import { simDay } from "../../../core/time";
import { bookExpense } from "../../common/accounts";
import { bookTown } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import { changeMoney, changeReputation, chargePlayer } from "../../kernel/player";
import type { ContractBoard } from "./contract-state";
import { boardLimits, isIntroContract, newContractBoard } from "./contract-state";

type OfferTerms = "kind" | "title" | "desc" | "sponsor" | "sponsorId" | "qty" | "deadlineDay" | "reward" | "penalty";
type OptionalTerms = "item" | "required" | "expiresDay" | "maxCows" | "provenance" | "growthDays";
/** `required` is `qty` unless it is given. */
export interface Offer extends Pick<FarmContract, OfferTerms>, Partial<Pick<FarmContract, OptionalTerms>> {}

/** A firm under its present name, or the town. */
export interface Sponsor {
  id: string;
  name: string;
}

export const townAsSponsor: Sponsor = { id: "gov", name: "Town of Dazediraz" };

export function paidBy({ id, name }: Sponsor): Pick<Offer, "sponsor" | "sponsorId"> {
  return { sponsor: name, sponsorId: id };
}

export function initContracts(ctx: SimContext): void {
  ctx.S.contracts = newContractBoard();
}

/** Null when the board is full, or the same job is already on it. */
export function postContract(ctx: SimContext, offer: Offer): FarmContract | null {
  const { contracts: board } = ctx.S;
  if (board.available.length >= boardLimits.available) return null;
  if ([...board.available, ...board.active].some((other) => isSameJob(offer, other))) return null;
  const today = simDay(ctx);
  const contract: FarmContract = {
    id: `c${board.nextId++}`,
    status: "available",
    offeredDay: today,
    expiresDay: offer.expiresDay ?? today + 2 + Math.floor(ctx.rngE() * 2),
    acceptedDay: null,
    progress: 0,
    item: null,
    required: offer.qty,
    ...offer,
    reward: Math.round(offer.reward),
    penalty: Math.round(offer.penalty),
  };
  board.available.push(contract);
  ctx.emit("contract", { contract, status: "offered" });
  return contract;
}

/** An offer that nobody took. Only the first order leaves a trace. */
export function expireContract(ctx: SimContext, contract: FarmContract): void {
  const { contracts: board } = ctx.S;
  takeOff(board.available, contract);
  contract.status = "expired";
  if (!isIntroContract(contract)) return;
  recordContract(board, contract);
  ctx.emit("contract", { contract, status: "expired" });
}

export function completeContract(ctx: SimContext, contract: FarmContract): void {
  const { contracts: board, player, stats } = ctx.S;
  takeOff(board.active, contract);
  if (isIntroContract(contract) && board.intro?.completedId) return;
  contract.status = "completed";
  if (isIntroContract(contract)) {
    contract.completedDay = simDay(ctx);
    noteIntroCompleted(board, contract);
  }
  payContract(ctx, contract.reward, contract.sponsorId);
  changeReputation(player, 2 + contract.reward / 120);
  recordContract(board, contract);
  stats.contractsDone = (stats.contractsDone ?? 0) + 1;
  ctx.emit("contract", { contract, status: "completed" });
  ctx.story("contract_done", { c: contract });
}

/** `why` is a phrase for the news, such as "the deadline passed". */
export function failContract(ctx: SimContext, contract: FarmContract, why: string): void {
  const penalty = breakContract(ctx, contract, "failed", contract.penalty, 3);
  ctx.story("contract_failed", { c: contract, why, penalty });
}

/** Ends an active contract badly, and returns the fine that was charged. */
export function breakContract(
  ctx: SimContext,
  contract: FarmContract,
  status: "failed" | "abandoned",
  fine: number,
  reputationLost: number,
): number {
  const { contracts: board, player } = ctx.S;
  takeOff(board.active, contract);
  contract.status = status;
  const forgiven = isIntroContract(contract);
  if (!forgiven) {
    chargePlayer(ctx, fine);
    changeReputation(player, -reputationLost);
  }
  recordContract(board, contract);
  ctx.emit("contract", { contract, status });
  return forgiven ? 0 : fine;
}

export function noteIntroCompleted(board: ContractBoard, contract: FarmContract): void {
  board.intro = {
    contractId: contract.id,
    completedId: contract.id,
    completedDay: contract.completedDay ?? null,
    completedContract: jsonCopy(contract),
    lastStatus: "completed",
  };
}

export function takeOff(list: FarmContract[], contract: FarmContract): void {
  const index = list.indexOf(contract);
  if (index >= 0) list.splice(index, 1);
}

function recordContract(board: ContractBoard, contract: FarmContract): void {
  pushCapped(board.history, contract, boardLimits.history);
  if (isIntroContract(contract) && board.intro) board.intro.lastStatus = contract.status;
}

function payContract(ctx: SimContext, amount: number, sponsorId: string): void {
  const { S: state } = ctx;
  changeMoney(state.player, amount);
  const sponsor = ownValue(state.firms, sponsorId);
  if (sponsorId === townAsSponsor.id) bookTown(state, "contracts", amount);
  else if (sponsor) bookExpense(sponsor, "farm contracts", amount);
}

/** An ordinary order of the same crop does not stand in the first order's way. */
function isSameJob(offer: Offer, other: FarmContract): boolean {
  if (isIntroContract(offer) && !isIntroContract(other)) return false;
  return other.kind === offer.kind && other.item === (offer.item ?? null) && other.sponsorId === offer.sponsorId;
}
