// Who is with whom today: a wedding first, then birthday parties, then sweethearts and friends going out. Everybody has
// one role at most, though a party's host keeps a meeting that is over by then. It is all hashed, and made anew each
// midnight.

import type { AgendaEntry, Citizen } from "../../../api/people";
import { pairHash, pairKey } from "../../../core/hash";
import { midnightOf } from "../../../core/time";
import { isOpenFirm } from "../../common/accounts";
import { openVenueLots } from "../../common/lot-lookups";
import { surnameOf } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import type { Visit } from "../citizens/agenda";
import { dropSteps, spliceAgendaVisit, stepHome } from "../citizens/agenda";
import { isWeekend, worksToday } from "../citizens/hours";
import { spliceVisitInTime, startInTime, timeToComeIn } from "../citizens/punctuality";
import {
  givesParty,
  isTownsperson,
  partyHour,
  partyLength,
  townspeopleById,
  weddingHour,
  weddingOn,
} from "./social-state";

/** Each map is by citizen id; times are hours of the day. */
export interface SocialPlan {
  wed: Map<number, "couple" | "close" | "guest">;
  party: Map<number, { host: number; home: string; t0: number }>;
  /** The hours of the parties that have guests, by the host. */
  hosts: Map<number, number>;
  meet: Map<number, PairOuting & { with: number; kind: "sweet" | "friends" }>;
}

export interface PairOuting {
  t: number;
  len: number;
  dest: string;
}

type Townspeople = ReadonlyMap<number, Citizen>;

/** The hour of day at which the couple leave the lawn. */
const weddingEnd = 16.8;
/** The game hours that most people need to get home. */
const wayHome = 0.5;

export function socialPlan(ctx: SimContext): SocialPlan {
  const { S: state } = ctx;
  const { day } = ctx.time();
  const townspeople = townspeopleById(state);
  const plan: SocialPlan = { wed: new Map(), party: new Map(), hosts: new Map(), meet: new Map() };
  planWedding(state, plan, townspeople, day);
  planParties(plan, townspeople, day);
  planMeetings(state, plan, townspeople, day);
  return plan;
}

/** Puts a citizen's share of the plan into today's agenda. The caller sorts it. */
export function spliceSocial(ctx: SimContext, plan: SocialPlan, citizen: Citizen, agenda: AgendaEntry[]): void {
  if (!isTownsperson(citizen) || citizen.state === "hospital") return;
  const { day } = ctx.time();
  const visit = socialVisit(plan, citizen, pairHash(citizen.id, day), ctx.S.weather.condition === "storm");
  if (!visit) return;
  const midnight = midnightOf(day);
  const start = midnight + visit.start;
  const end = midnight + visit.end;
  // The wedding waits for nobody, and a party begins with its guests; two who go out wait for each other.
  const begins = plan.wed.has(citizen.id) ? midnight + weddingHour - timeToComeIn : start;
  if (plan.meet.has(citizen.id)) spliceAgendaVisit(agenda, citizen, { ...visit, start, end });
  else spliceVisitInTime(ctx.S, citizen, agenda, { ...visit, start, end, begins });
}

/** Whoever has guests is at home for them, whatever else the day was to bring. The caller sorts the agenda. */
export function keepOwnParty(ctx: SimContext, { hosts }: SocialPlan, citizen: Citizen, agenda: AgendaEntry[]): void {
  const hour = hosts.get(citizen.id);
  if (hour === undefined) return;
  const begins = midnightOf(ctx.time().day) + hour;
  const start = startInTime(ctx.S, citizen, agenda, { place: citizen.homeId, begins });
  dropSteps(agenda, ({ t, state }) => t >= start && t < begins + partyLength && state !== "work");
  agenda.push(stepHome(citizen, start));
}

/** Whether, when and where two go out on a day. */
function pairOuting(state: SimState, a: Citizen, b: Citizen, day: number, sweet: boolean): PairOuting | null {
  const pair = pairKey(a.id, b.id);
  if (pairHash(pair, day) >= (sweet ? 0.4 : 0.15)) return null;
  const whim = pairHash(pair, 7 * day + 1);
  const fair = state.weather.condition === "clear" || state.weather.condition === "cloudy";
  if (a.age < 14 || b.age < 14) {
    const t = isWeekend(day) ? 11 + 3 * whim : 15.7 + 0.4 * whim;
    return fair ? { t, len: 1.6 + 0.5 * whim, dest: whim < 0.5 ? "lakeshore" : "riverside" } : null;
  }
  const evening = Math.max(17.6 + 0.5 * whim, workEndsAt(a, day) + 0.45, workEndsAt(b, day) + 0.45);
  const t = isWeekend(day) && whim < 0.5 ? 12.1 + 1.2 * whim : evening;
  if (t > 19.6) return null;
  if (fair && pairHash(pair, 7 * day + 2) < (sweet ? 0.5 : 0.35)) {
    return { t, len: 1.5 + 0.4 * whim, dest: whim < 0.5 ? "riverside" : "lakeshore" };
  }
  const candlelit = sweet && isOpenFirm(state.firms.restaurant) ? ["restaurant", "restaurant"] : [];
  const venues = [...openVenueLots(state), ...candlelit, "diner", "diner"];
  return { t, len: 1.7 + 0.4 * whim, dest: venues[Math.floor(pairHash(pair, 7 * day + 3) * venues.length)] };
}

/** The hour at which a day shift is surely over; 0 without one. */
function workEndsAt(citizen: Citizen, day: number): number {
  return citizen.shift !== "night" && worksToday(citizen, day) ? citizen.shiftStart + 8.6 : 0;
}

function isReserved({ wed, party, meet }: SocialPlan, { id }: Citizen): boolean {
  return wed.has(id) || party.has(id) || meet.has(id);
}

function planWedding(state: SimState, plan: SocialPlan, townspeople: Townspeople, day: number): void {
  const wedding = weddingOn(state, day);
  const a = wedding && townspeople.get(wedding.a);
  const b = wedding && townspeople.get(wedding.b);
  if (!a || !b) return;
  for (const citizen of townspeople.values()) {
    if (citizen === a || citizen === b) plan.wed.set(citizen.id, "couple");
    else if (isClose(citizen, a) || isClose(citizen, b)) plan.wed.set(citizen.id, "close");
    else if (pairHash(citizen.id, 3 * day + 11) < 0.05) plan.wed.set(citizen.id, "guest");
  }
}

function isClose(citizen: Citizen, to: Citizen): boolean {
  return citizen.homeId === to.homeId || surnameOf(citizen) === surnameOf(to) || !!citizen.friends?.includes(to.id);
}

function planParties(plan: SocialPlan, townspeople: Townspeople, day: number): void {
  const isHost = (citizen: Citizen) => givesParty(citizen, day) && citizen.state !== "hospital";
  for (const host of townspeople.values()) {
    const t0 = partyHour(host.age);
    if (!isHost(host) || (plan.wed.has(host.id) && t0 < weddingEnd)) continue;
    for (const id of host.friends ?? []) {
      const friend = townspeople.get(id);
      if (!friend || isReserved(plan, friend) || isHost(friend)) continue;
      if (host.age >= 14 && workEndsAt(friend, day) > 19.2) continue;
      plan.party.set(id, { host: host.id, home: host.homeId, t0 });
      plan.hosts.set(host.id, t0);
    }
  }
}

function planMeetings(state: SimState, plan: SocialPlan, townspeople: Townspeople, day: number): void {
  const pairs: { a: Citizen; b: Citizen; sweet: boolean; turn: number }[] = [];
  const addPair = (a: Citizen, otherId: number, sweet: boolean) => {
    const b = townspeople.get(otherId);
    if (b && a.id < b.id) pairs.push({ a, b, sweet, turn: pairHash(pairKey(a.id, b.id), day + 5) - Number(sweet) });
  };
  for (const citizen of townspeople.values()) {
    if (citizen.beau && citizen.beauStage) addPair(citizen, citizen.beau, true);
    for (const id of citizen.friends ?? []) addPair(citizen, id, false);
  }
  const isFree = (citizen: Citizen) => citizen.state !== "hospital" && !isReserved(plan, citizen);
  for (const { a, b, sweet } of pairs.sort((first, second) => first.turn - second.turn)) {
    const outing = isFree(a) && isFree(b) && pairOuting(state, a, b, day, sweet);
    if (!outing || [a, b].some(({ id }) => outing.t + outing.len + wayHome > (plan.hosts.get(id) ?? Infinity)))
      continue;
    const kind = sweet ? "sweet" : "friends";
    plan.meet.set(a.id, { ...outing, with: b.id, kind });
    plan.meet.set(b.id, { ...outing, with: a.id, kind });
  }
}

/** In hours of the day. `lateness` is 0 to 1. */
function socialVisit(plan: SocialPlan, { id }: Citizen, lateness: number, storm: boolean): Visit | null {
  const role = plan.wed.get(id);
  if (role === "couple") return { dest: "twed", activity: "twed_couple", start: 13.6, end: weddingEnd, cutsWork: true };
  if (role) {
    const hours = { start: 13.75 + 0.3 * lateness, end: 16.3 + 0.4 * lateness };
    return storm ? null : { dest: "twed", activity: "twed", ...hours, cutsWork: role === "close" };
  }
  const party = plan.party.get(id);
  if (party) {
    const { host, home, t0 } = party;
    return { dest: home, activity: "birthday", with: host, start: t0 + 0.3 * lateness, end: t0 + partyLength };
  }
  const meeting = plan.meet.get(id);
  if (!meeting) return null;
  return {
    dest: meeting.dest,
    activity: meeting.kind,
    with: meeting.with,
    start: meeting.t,
    end: meeting.t + meeting.len,
  };
}
