// Who comes to the farmhouse yard on the player's wedding day, and who is there now.

import type { AgendaEntry, Citizen } from "../../../api/people";
import { dayOfHour, hourOfDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { isVisiting, spliceOuting } from "../regulars/outings";

const yard = "wedding";

/** Is the last addition to a day's plan, and so overrides every other. */
export function addWeddingToAgenda(ctx: SimContext, citizen: Citizen, agenda: AgendaEntry[], dayBase: number): void {
  const { wedding } = ctx.S.family;
  if (!wedding || wedding.done || wedding.day !== dayOfHour(dayBase) || citizen.commuter) return;
  if (citizen.id === wedding.cid || citizen.regular || (citizen.farmKid && citizen.age >= 4)) {
    spliceOuting(agenda, citizen, { at: wedding.at, len: wedding.len, place: yard }, dayBase, ctx.S, "wedding");
  }
}

export function isInWeddingYard(citizen: Citizen): boolean {
  return isVisiting(citizen, yard);
}

/** The citizen is at the ceremony, and the "I do" has not been said. */
export function atPlayerWedding(ctx: SimContext, citizen: Citizen): boolean {
  const { wedding, married } = ctx.S.family;
  const time = ctx.time();
  if (wedding?.day !== time.day || married !== null || !isInWeddingYard(citizen)) return false;
  const hour = hourOfDay(time);
  return hour >= wedding.at - 0.6 && hour <= wedding.at + wedding.len + 0.2;
}
