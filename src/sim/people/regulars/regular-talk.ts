// A regular's own words in a conversation. They are chosen by turns, never drawn, so that none is heard twice running.

import type { Citizen } from "../../../api/people";
import { pickWrapped } from "../../../core/math";
import { giftAffinity, regularOf } from "../../../core/people/regulars";
import { capitalize } from "../../../core/text";
import type { SimContext } from "../../kernel/context";
import { regularLines } from "./regular-lines";
import type { SuitorLines } from "./suitor-lines";
import { suitorLines } from "./suitor-lines";

/** Moves on with every day and every talk. */
export function talkTurn(ctx: SimContext, citizen: Citizen): number {
  return ctx.time().day + (citizen.talked ?? 0);
}

export function regularLifeLine(ctx: SimContext, citizen: Citizen, turn = talkTurn(ctx, citizen)): string | null {
  const def = regularOf(citizen);
  return def ? pickWrapped(regularLines[def.key].life, turn) : null;
}

/** Thanks for a loved or liked gift, which `label` names in lower case. */
export function giftThanksLine(citizen: Citizen, item: string, label: string): string | null {
  const affinity = giftAffinity(citizen, item);
  if (affinity === 2) return suitorLinesOf(citizen)?.loveLine ?? `${capitalize(label)}! How did you know?`;
  if (affinity === 1)
    return pickWrapped([`I do like ${label}. Thank you.`, `Oh, ${label}. That's thoughtful.`], label.length);
  return null;
}

export function suitorLinesOf(citizen: Citizen): SuitorLines | undefined {
  const def = regularOf(citizen);
  return def && suitorLines[def.key];
}
