// A guest for supper at the farmhouse: the invitation, the way out to the farm, and the midnight after.

import type { SupperPlan } from "../../../api/family";
import type { AgendaEntry, Citizen } from "../../../api/people";
import type { TalkTopic, TopicReply } from "../../../api/talk";
import { pickWrapped } from "../../../core/math";
import { livesWithPlayer } from "../../../core/people/at-home";
import { firstWord } from "../../../core/text";
import { dayOfHour } from "../../../core/time";
import { citizenById, isPresent, isResident } from "../../common/citizens-state";
import { changeWarmth, relationOf } from "../../common/warmth";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { addLog } from "../citizens/life-log";
import { timeToComeIn } from "../citizens/punctuality";
import { tripBetween } from "../citizens/travel-time";
import { spliceOuting, spliceOutingToday } from "../regulars/outings";
import { nextDayBefore, whenPhrase } from "../romance/date-times";
import { announceRomance } from "../romance/suitor";
import { givesParty } from "../social/social-state";
import { supperLines } from "./supper-lines";

const supperHour = 18.5;
const supperLength = 1.5;
const noticeHours = 2;

/** The supper that is still to be served, today or later. */
function supperPending({ supper }: SimState, day: number): SupperPlan | null {
  return supper && !supper.served && supper.day >= day ? supper : null;
}

export function supperTopics(ctx: SimContext, citizen: Citizen): TalkTopic[] {
  if (citizen.age < 18 || !isResident(citizen) || relationOf(citizen) < 0.55) return [];
  if (livesWithPlayer(citizen) || supperPending(ctx.S, ctx.time().day)?.cid === citizen.id) return [];
  if (supperDay(ctx, citizen) === null) return [];
  return [{ id: "sup:ask", label: "Come over for supper?" }];
}

/** From where a guest is now, or will be at the end of their way. */
function hoursToFarmhouse({ S: state }: SimContext, { dest, locationId, routeEnd }: Citizen): number {
  return (dest ? routeEnd - state.t : 0) + tripBetween(state, dest?.id ?? locationId, "farmhouse") + timeToComeIn;
}

/** Today or tomorrow: the first evening on which the guest can be there in time, and has no guests of their own. */
function supperDay(ctx: SimContext, citizen: Citizen): number | null {
  const today = ctx.time().day;
  const soonest = nextDayBefore(ctx, supperHour - Math.max(noticeHours, hoursToFarmhouse(ctx, citizen)));
  if (soonest === today && !givesParty(citizen, today)) return today;
  return givesParty(citizen, today + 1, citizen.age + 1) ? null : today + 1;
}

/** Null for a topic that is not on offer to this citizen. */
export function supperInvite(ctx: SimContext, citizen: Citizen, topicId: string): TopicReply | null {
  const day = supperDay(ctx, citizen);
  if (day === null || !supperTopics(ctx, citizen).some(({ id }) => id === topicId)) return null;
  const { S: state } = ctx;
  const today = ctx.time().day;
  const { id: cid, name, rom } = citizen;

  const pending = supperPending(state, today);
  if (pending) {
    const guest = citizenById(state, pending.cid);
    return { lines: [guest ? supperLines.hasGuest(firstWord(guest.name)) : supperLines.hasSomeGuest] };
  }
  if (rom?.date?.day === day && !rom.date.met) return { lines: [supperLines.hasDate] };

  state.supper = { cid, day, at: supperHour, len: supperLength, place: "farmhouse", served: null, prize: false };
  if (day === today) spliceOutingToday(ctx, citizen, state.supper, "supper");
  const when = whenPhrase(day, today, supperHour);
  ctx.emit("romance", { kind: "planned", cid, name, when, place: "the farmhouse" });
  const acceptances = rom && rom.stage !== "friends" ? supperLines.sweetheartAccepts : supperLines.accepts;
  return { lines: [pickWrapped(acceptances, today + cid), supperLines.willCome(when)], refresh: true };
}

export function addSupperToAgenda(ctx: SimContext, citizen: Citizen, agenda: AgendaEntry[], dayBase: number): void {
  const { supper } = ctx.S;
  if (supper?.cid !== citizen.id || supper.served || supper.day !== dayOfHour(dayBase)) return;
  spliceOuting(agenda, citizen, supper, dayBase, ctx.S, "supper");
}

/** Clears a supper whose day is over. A guest who could have come and was not fed holds it against the player. */
export function expireSupper(ctx: SimContext): void {
  const { S: state } = ctx;
  const { supper } = state;
  if (!supper) return;
  const guest = citizenById(state, supper.cid);
  if (guest && supper.day >= ctx.time().day) return;
  state.supper = null;
  if (supper.served || !guest || !isPresent(guest) || guest.state === "hospital") return;
  changeWarmth(guest, -0.1, -0.06);
  addLog(ctx, guest, "came to the farm for supper and went home hungry", 2);
  announceRomance(ctx, guest, "supper_missed");
}
