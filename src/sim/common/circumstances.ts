// What people know of themselves, the council and the player, when they talk.

import type { Citizen } from "../../api/people";
import type { Bill } from "../../api/politics";
import type { TalkTopic } from "../../api/talk";
import { ownValue } from "../../core/json";
import type { SimContext } from "../kernel/context";
import type { SimState } from "../kernel/state";
import { standingBill } from "./bill-table";
import { pendingBills } from "./government";

export type BillStance = "for" | "against" | "undecided";

/** Null for somebody without a job. */
export function employerName(ctx: SimContext, { employer, workId }: Citizen): string | null {
  return workId ? (employer ?? ctx.employer(workId)?.name ?? null) : null;
}

export function heatsWithWood(state: SimState, citizen: Citizen): boolean {
  return ownValue(state.homes, citizen.homeId)?.heat === "wood";
}

/** 0 to 1. */
export function heatingNeed(state: SimState): number {
  return state.heating?.need ?? 0;
}

/** A topic for each of the next two votes. */
export function billTopics(state: SimState): TalkTopic[] {
  return pendingBills(state)
    .slice(0, 2)
    .map(({ id, name }) => ({ id: `bill:${id}`, label: `The vote on ${name}` }));
}

export function billStance(citizen: Citizen, bill: Bill): BillStance {
  const { dir } = bill;
  const interests = (bill.def ?? standingBill(bill.id))?.interests ?? {};
  const { leaning, workId, needs } = citizen;
  let score = leaning * (dir || 0.5) + 0.6 * (ownValue(interests, workId ?? "") ?? 0);
  if (dir > 0 && needs && needs.air < 0.6) score -= 0.35;
  if (dir > 0 && !workId) score += 0.2;
  if (score > 0.12) return "for";
  return score < -0.12 ? "against" : "undecided";
}

/** What the town has noticed of the player. */
export function playerTraits({ farm, farmToday, farmYesterday, player }: SimState) {
  return {
    trees: farm.trees > 25,
    cutting: farmToday.cut + (farmYesterday?.cut ?? 0) > 4,
    activist: player.advocacy > 2,
  };
}
