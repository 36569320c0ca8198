// How a citizen stands with the player. Relation and mood never leave 0 to 1.

import type { Citizen } from "../../api/people";
import { clamp01 } from "../../core/math";
import type { SimContext } from "../kernel/context";

/** The relation of somebody who has had no dealings with the player. */
const strangerRelation = 0.3;

export function relationOf(citizen: Pick<Citizen, "relation">): number {
  return citizen.relation ?? strangerRelation;
}

export function changeWarmth(citizen: Citizen, relation: number, mood = 0): void {
  citizen.relation = clamp01(relationOf(citizen) + relation);
  citizen.mood = clamp01(citizen.mood + mood);
}

/** The first talk of a day warms a citizen a little, and every talk keeps a romance from cooling. */
export function noteTalk(ctx: SimContext, citizen: Citizen): void {
  const { day } = ctx.time();
  if (citizen.lastTalkDay !== day) {
    citizen.lastTalkDay = day;
    changeWarmth(citizen, citizen.regular ? 0.02 : 0.012);
  }
  if (citizen.rom) citizen.rom.seen = day;
}
