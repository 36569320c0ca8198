// The guest at the kitchen table. A cooked dish, a favourite and prize quality each please them more.

import type { WarmReply } from "../../../api/family";
import type { Citizen } from "../../../api/people";
import type { TalkRecord, TopicReply } from "../../../api/talk";
import { goodWords } from "../../../core/items/goods";
import { cookedDishes } from "../../../core/items/registry";
import { pickWrapped } from "../../../core/math";
import { giftAffinity } from "../../../core/people/regulars";
import { hourOfDay } from "../../../core/time";
import { citizenById } from "../../common/citizens-state";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import { addLog } from "../citizens/life-log";
import { isVisiting } from "../regulars/outings";
import { supperLines } from "./supper-lines";

/** A guest lingers this long after supper's end. */
const graceHours = 0.25;

/**
 * Whether the guest has eaten is left out of this test on purpose of the callers: a fed guest
 * still counts as here, while hungryGuest adds the check on served.
 */
export function isSupperGuestHere(ctx: SimContext, citizen: Citizen): boolean {
  const { supper } = ctx.S;
  const time = ctx.time();
  if (supper?.cid !== citizen.id || supper.day !== time.day) return false;
  // With supper at 18.5 and a length of 1.5, the limit is 20.25, that moment included. There is no
  // lower bound, so a guest who comes early counts as soon as they are visiting.
  return hourOfDay(time) <= supper.at + supper.len + graceHours && isVisiting(citizen, "farmhouse");
}

/** The citizen with this id, when they sit at the table and have not been served. */
export function hungryGuest(ctx: SimContext, citizenId: number): Citizen | undefined {
  const guest = citizenById(ctx.S, citizenId);
  return guest && isSupperGuestHere(ctx, guest) && !ctx.S.supper?.served ? guest : undefined;
}

/**
 * Relies on the caller to have established that this is the supper guest and that they are here.
 * The serve flag is set until a dish is recorded.
 */
export function supperGuestTalk(ctx: SimContext, guest: Citizen): TopicReply & Pick<TalkRecord, "serve"> {
  const turn = (guest.talked ?? 0) + guest.id;
  if (ctx.S.supper?.served) return { lines: [pickWrapped(supperLines.fed, turn)], topics: [] };
  return { lines: [pickWrapped(supperLines.arrived, turn)], topics: [], serve: true };
}

/**
 * Returns null, with nothing changed, when nobody is waiting to be fed. Recording the dish in
 * served also ends the hunger, so a second call gains nothing.
 */
export function serveSupper(ctx: SimContext, citizenId: number, item: string, prize: boolean): WarmReply | null {
  const { supper } = ctx.S;
  const guest = hungryGuest(ctx, citizenId);
  if (!supper || !guest || typeof item !== "string" || !item) return null;
  const { day } = ctx.time();
  const cooked = cookedDishes.has(item);
  const affinity = giftAffinity(guest, item);
  const label = goodWords(item);

  // A cooked dish with affinity 2 and prize quality gives 0.08 + 0.06 + 0.03 = 0.17; a raw prize
  // item with no affinity gives 0.03 + 0.03 = 0.06. The second amount depends on cooking alone.
  changeWarmth(guest, (cooked ? 0.08 : 0.03) + 0.03 * affinity + (prize ? 0.03 : 0), cooked ? 0.06 : 0.02);
  supper.served = item;
  supper.prize = prize;
  if (guest.rom) guest.rom.seen = day;
  if (guest.rom?.stage === "dating") guest.rom.dates++;
  addLog(ctx, guest, `had supper at the farm: ${label}`, 1);

  // Being raw outranks being a favourite in the choice of words, though affinity has already
  // counted towards the warmth.
  let verdict = pickWrapped(supperLines.cooked, day + guest.id);
  if (!cooked) verdict = pickWrapped(supperLines.raw(label), day);
  else if (affinity > 0)
    verdict = pickWrapped(affinity === 2 ? supperLines.loved(label) : supperLines.liked(label), day);
  return { lines: prize && cooked ? [verdict, supperLines.homeGrown] : [verdict], relation: relationOf(guest) };
}
