// An industrialist's day, planned at midnight from the calendar and the council's agenda. It draws no number: the
// few minutes by which one day differs from the next come from the date.

import type { PlanSegment, StayActivity, Villain } from "../../../api/civic";
import { hoursPerDay, midnightOf } from "../../../core/time";
import { bookFirm, isOpenFirm } from "../../common/accounts";
import { pendingBills } from "../../common/government";
import { applyRoads } from "../../kernel/clock";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { given } from "../council/town-figures";
import { planTrip, runLoop, villainPlaceDoor } from "./plan-legs";
import { activeVillains, villainCarAt, villainCares } from "./villain-lookups";
import { villainCast, villainsByKey } from "./villain-table";

/** The plan so far: where and when it ends. Hours passed to the steps below count from `midnight`. */
interface Draft {
  villain: Villain;
  plan: PlanSegment[];
  place: string;
  cursor: number;
  midnight: number;
  /** -0.5 to 0.5. */
  jitter: number;
}

type Engagements = Record<"works" | "files" | "vote" | "election" | "dinner", boolean>;

export function planVillainDays(ctx: SimContext): void {
  applyRoads(ctx.S);
  for (const villain of activeVillains(ctx.S)) planVillainDay(ctx, villain);
}

function planVillainDay(ctx: SimContext, villain: Villain): void {
  const draft = carryOver(ctx, villain);
  const today = engagements(ctx, villain);
  const [leavesHome, leavesWork] = villainsByKey[villain.key].workday;
  goTo(draft, villain.homeId);
  if (villain.key === "vance" && isRunningWeather(ctx.S)) goRunning(draft);
  if (today.works) {
    stayUntil(draft, leavesHome + 0.3 * draft.jitter, "home");
    goTo(draft, villain.workId);
    if (today.files) fileInPerson(draft);
  }

  if (today.vote || today.election) attendHall(draft, today);
  else if (today.dinner) dineOut(ctx, draft);
  else if (today.works) stayUntil(draft, leavesWork + 0.4 * draft.jitter, "work");
  goTo(draft, villain.homeId);
  stayUntil(draft, 2 * hoursPerDay, "home");
  villain.plan = draft.plan;
  villain.place = villain.homeId;
}

/** A trip that is under way is finished first, and the car is followed through it. */
function carryOver(ctx: SimContext, villain: Villain): Draft {
  const { day, totalHours: now } = ctx.time();
  const jitter = ((day * 7919 + given(villain.key === "vance", 4001)) % 1000) / 1000 - 0.5;
  const draft: Draft = { villain, plan: [], place: villain.place, cursor: now, midnight: midnightOf(day), jitter };
  for (const segment of villain.plan) {
    if (segment.t1 <= now) continue;
    if (segment.k === "stay") {
      if (draft.plan.length === 0) draft.place = segment.at;
      break;
    }
    draft.plan.push(segment);
    draft.place = segment.to;
    draft.cursor = segment.t1;
  }
  const carPlace = (hour: number) => {
    const car = villainCarAt(villain, hour);
    return "seg" in car ? car.seg.a : car.place;
  };
  [villain.car0, villain.carAt] = [carPlace(now), carPlace(draft.cursor)];
  return draft;
}

function engagements(ctx: SimContext, { key, workId }: Villain): Engagements {
  const { S: state } = ctx;
  const { day, dayOfWeek } = ctx.time();
  const { filings, dinnerDays } = villainsByKey[key];
  const bills = pendingBills(state);
  const files = bills.some((bill) => bill.proposedDay === day && filings.includes(bill.id));
  const works = isOpenFirm(state.firms[workId]) && (dayOfWeek < 5 || files);
  const vote = bills.some((bill) => bill.voteDay === day && villainCares(key, bill));
  const election = day === state.gov.nextElectionDay;

  // On the eve of a vote that matters to either, the two compare notes over dinner.
  const pair = activeVillains(state);
  const plotting =
    pair.length === villainCast.length &&
    bills.some((bill) => bill.voteDay === day + 1 && pair.some((either) => villainCares(either.key, bill)));
  const dinner = works && isOpenFirm(state.firms.restaurant) && (dinnerDays.includes(dayOfWeek) || plotting);
  return { works, files, vote, election, dinner };
}

function isRunningWeather({ weather }: SimState): boolean {
  return weather.condition !== "storm" && weather.condition !== "rain" && weather.temp > -10;
}

function goRunning(draft: Draft): void {
  const { key, homeId } = draft.villain;
  stayUntil(draft, 5.5 + 0.2 * draft.jitter, "home");
  draft.cursor = runLoop(draft.plan, draft.cursor, villainPlaceDoor(key, homeId));
}

function fileInPerson(draft: Draft): void {
  stayUntil(draft, 10 + 0.3 * draft.jitter, "work");
  goTo(draft, "townhall");
  stayUntil(draft, draft.cursor - draft.midnight + 1, "file");
  goTo(draft, draft.villain.workId);
}

/** Before a vote they are there by 17:00, however long the way: that is the hour in which they lobby. */
function attendHall(draft: Draft, { works, vote, election }: Engagements): void {
  const hoursOnTheWay = planTrip({ ...draft.villain }, [], 0, draft.place, "townhall");
  const leaves = vote ? Math.min(16.4, 16.85 - hoursOnTheWay) : 17.3;
  stayUntil(draft, leaves + 0.2 * draft.jitter, works ? "work" : "home");
  goTo(draft, "townhall");
  stayUntil(draft, election ? 20.6 : 18.7, "hall");
}

function dineOut(ctx: SimContext, draft: Draft): void {
  const { key, workId } = draft.villain;
  stayUntil(draft, 17.2 + 0.2 * draft.jitter, "work");
  goTo(draft, "restaurant");
  stayUntil(draft, Math.max(draft.cursor - draft.midnight + 1.2, 19.9 + 0.2 * draft.jitter), "dinner");
  goTo(draft, workId);
  bookFirm(ctx.S.firms.restaurant, "dinners", villainsByKey[key].dinnerBill);
}

function stayUntil(draft: Draft, hour: number, act: StayActivity): void {
  const end = draft.midnight + hour;
  if (end - draft.cursor <= 0.02) return;
  draft.plan.push({ k: "stay", t0: draft.cursor, t1: end, at: draft.place, act });
  draft.cursor = end;
}

function goTo(draft: Draft, place: string): void {
  draft.cursor = planTrip(draft.villain, draft.plan, draft.cursor, draft.place, place);
  draft.place = place;
}
