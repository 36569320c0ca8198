// The ordinary day of a schoolchild, a small child, a worker and somebody with the day off. A chance is drawn only when
// it is reached, and hours are hours of the day.

import type { AgendaEntry, Citizen, CitizenState } from "../../../api/people";
import type { WeatherCondition } from "../../../api/weather";
import type { Rng } from "../../../core/rng";
import { isAdult } from "../../common/citizens-state";
import { schoolLotId } from "../../common/lot-lists";
import { weightedPick } from "../../kernel/helpers";
import { stepHome } from "../citizens/agenda";
import { breakfastHour, isWeekend, schoolOut, shiftHours, worksToday } from "../citizens/hours";

/** What everybody's plan for a day starts from. */
export interface DayAhead {
  day: number;
  /** The game hour of its midnight. */
  start: number;
  condition: WeatherCondition;
  /** The lots where people go out, and where they shop. */
  venues: readonly string[];
  shops: readonly string[];
  hasSchool: boolean;
}

/**
 * `agenda` is the array the caller has already put on the citizen, so the planners push to it in
 * place. They push in the order they decide things, and the caller sorts by time once all other
 * plans are in.
 */
export interface Planning extends DayAhead {
  citizen: Citizen;
  /** The steps so far, in the order of their making. */
  agenda: AgendaEntry[];
  /** The weather keeps this citizen in. */
  badDay: boolean;
  rng: Rng;
}

/** Adds the routine to the agenda, and tells whose kind of day it is. */
export function planRoutine(plan: Planning): "child" | "grown" {
  const { citizen, day } = plan;
  // A storm or a weekend closes school. Children under 14 then get a play day, while older pupils
  // fall through to the grown-up branches below.
  const schoolDay = plan.hasSchool && !isWeekend(day) && plan.condition !== "storm";
  if (schoolDay && citizen.age >= 5 && !isAdult(citizen)) {
    planSchoolDay(plan);
    return "child";
  }
  if (citizen.age < 14) {
    planPlayDay(plan);
    return "child";
  }
  if (!worksToday(citizen, day)) planDayOff(plan);
  else if (citizen.shift === "night") go(plan, 21 + plan.rng.range(0, 0.4), citizen.workId, "work");
  else planDayShift(plan);
  // Comes last because it looks through the steps made so far for anything late in the day.
  planEveningStroll(plan);
  return "grown";
}

function planSchoolDay(plan: Planning): void {
  const { citizen, venues, rng } = plan;
  // School counts as leisure and is told apart only by its activity, which the town events look
  // for when they work out when a pupil is free.
  go(plan, 7.3 + rng.range(0, 0.4), schoolLotId, "leisure", "school");
  goHome(plan, schoolOut + rng.range(0, 0.5));
  // A pupil of 14 or more who fails this draw still gets the one below, so on a good day with
  // venues open about 0.85 × 0.32 = 27% of them play outside.
  if (citizen.age >= 14 && venues.length > 0 && rng.chance(0.15)) {
    go(plan, 16.5, rng.pick(venues), "leisure");
    goHome(plan, 18);
  } else if (!plan.badDay && rng.chance(citizen.age < 10 ? 0.22 : 0.32)) {
    playOutside(plan, rng.range(15.6, 16.2), 1.8);
  }
}

function planPlayDay(plan: Planning): void {
  const { badDay, rng } = plan;
  if (isWeekend(plan.day)) {
    if (rng.chance(badDay ? 0.05 : 0.3)) playOutside(plan, rng.range(10, 14), 2.5);
  } else if (plan.citizen.age >= 6 && !badDay && rng.chance(0.25)) {
    playOutside(plan, rng.range(14.5, 15.5), 2);
  }
}

function playOutside(plan: Planning, hour: number, longest: number): void {
  outing(plan, hour, plan.rng.chance(0.6) ? "lakeshore" : "riverside", "leisure", 1, longest);
}

function planDayShift(plan: Planning): void {
  const { citizen, badDay, venues, rng } = plan;
  // The shift's end is counted from this shifted start and not from when the citizen leaves, so a
  // late breakfast delays the departure but not the way home. A start drawn at 9.0 means leaving
  // at 8.3, or at 8.75 if breakfast is at 8.5.
  const shiftStart = citizen.shiftStart + rng.range(-0.2, 0.2);
  go(plan, Math.max(shiftStart - 0.7, breakfastHour(citizen) + 0.25), citizen.workId, "work");
  const shiftEnd = shiftStart + shiftHours + rng.range(-0.3, 0.5);
  // One draw serves the whole chain, so each limit includes those before it. With two venues on a
  // good day, a resident shops below 0.22 and goes out from there up to 0.42; a commuter, barred
  // from shopping, goes out for anything below 0.42.
  const whim = rng();
  if (!citizen.commuter && !badDay && whim < 0.22) {
    outing(plan, shiftEnd, "supermarket", "shopping", 0.6, 1.2);
  } else if (!badDay && whim < 0.32 + 0.05 * venues.length) {
    outing(plan, shiftEnd, venues.length > 0 && rng.chance(0.6) ? rng.pick(venues) : "diner", "leisure", 0.8, 1.6);
  } else if (!citizen.commuter && whim < 0.36) {
    outing(plan, shiftEnd, "electronics", "shopping", 0.4, 0.9);
  } else {
    goHome(plan, shiftEnd);
  }
}

function planDayOff(plan: Planning): void {
  const { citizen, badDay, rng } = plan;
  if (citizen.commuter) return;
  if (rng.chance(badDay ? 0.25 : 0.5)) outing(plan, rng.range(9, 11.5), pickShop(plan), "shopping", 0.6, 1.4);
  const fairDayChance = isWeekend(plan.day) ? 0.45 : 0.3;
  if (rng.chance(badDay ? 0.08 : fairDayChance)) outing(plan, rng.range(14, 17), pickHaunt(plan), "leisure", 1, 2.2);
  if (citizen.unemployedDays > 0 && rng.chance(0.25)) {
    const hour = rng.range(9.5, 12);
    go(plan, hour, "office", "leisure", "job hunting");
    goHome(plan, hour + 1);
  }
}

function pickShop({ shops, rng }: Planning): string {
  // With shops open, the supermarket's overall share is 0.75 × 0.85, about 64%.
  if (shops.length > 0 && rng.chance(0.25)) return rng.pick(shops);
  return rng.chance(0.85) ? "supermarket" : "electronics";
}

function pickHaunt({ condition, venues, rng }: Planning): string {
  // The weights are relative: they add up to 1 only under a clear sky with no venues, and every
  // open venue adds 0.25.
  return weightedPick<string>(rng, [
    ["diner", 0.45],
    ["lakeshore", condition === "clear" ? 0.35 : 0.1],
    ["riverside", 0.2],
    ...venues.map((venue) => [venue, 0.25] as const),
  ]);
}

function planEveningStroll(plan: Planning): void {
  const { rng } = plan;
  if (plan.citizen.commuter || plan.badDay || !rng.chance(isWeekend(plan.day) ? 0.16 : 0.1)) return;
  // Steps are in game hours, hence the added midnight. A night worker's departure at 21 or later
  // rules out the stroll, as does a late way home.
  if (plan.agenda.some((step) => step.t >= plan.start + 18.8)) return;
  outing(plan, rng.range(18.9, 19.6), rng.chance(0.55) ? "riverside" : "lakeshore", "leisure", 0.7, 1.3);
}

/** There, and home again after `shortest` to `longest` hours. */
function outing(plan: Planning, hour: number, dest: string, state: CitizenState, shortest: number, longest: number) {
  go(plan, hour, dest, state);
  // The stay counts from setting out, travel included: leaving at 10 for 1 to 2.5 hours means
  // starting back between 11 and 12.5.
  goHome(plan, hour + plan.rng.range(shortest, longest));
}

function go({ agenda, start }: Planning, hour: number, dest: string | null, state: CitizenState, activity?: string) {
  const t = start + hour;
  // Without a destination, as for a null `workId`, no step is made.
  if (dest) agenda.push(activity ? { t, dest, state, activity } : { t, dest, state });
}

function goHome({ agenda, citizen, start }: Planning, hour: number): void {
  agenda.push(stepHome(citizen, start + hour));
}
