// When a citizen works, wakes, eats and sleeps. These are asked of everybody in every tick, so they make no records.

import type { Citizen, MealRecord } from "../../../api/people";
import { pairHash } from "../../../core/hash";
import { positivePart } from "../../../core/math";
import { dayOfHour, hoursPerDay, midnightOf } from "../../../core/time";
import { isAtHome, retirementAge } from "../../common/citizens-state";
import { sevenDayWorkplaces } from "../../common/core-firm-table";

export const shiftHours = 8;
/** A night shift belongs to the day on which it starts. */
const nightShift = { start: 22, end: 6 };

/** The hour of day at which school is over. */
export const schoolOut = 15;

export function worksToday({ id, workId, temp }: Citizen, day: number): boolean {
  if (!workId) return false;
  // Whether a farmhand turns up is drawn at midnight, and whoever does is paid.
  if (!isWeekend(day) || temp || workId === "farm") return true;
  return sevenDayWorkplaces.has(workId) && (id + day) % 3 !== 0;
}

export function isWeekend(day: number): boolean {
  return (day - 1) % 7 >= 5;
}

export function worksNights(citizen: Citizen): boolean {
  return citizen.shift === "night" && !!citizen.workId;
}

/** The scheduled hours between two game hours of one day. */
export function workHoursIn(citizen: Citizen, from: number, to: number): number {
  if (!citizen.workId || to <= from) return 0;
  const day = dayOfHour(from);
  const midnight = midnightOf(day);
  if (citizen.shift !== "night") {
    const start = midnight + citizen.shiftStart;
    const hours = overlap(from, to, start, start + shiftHours);
    return hours > 0 && worksToday(citizen, day) ? hours : 0;
  }
  const morning = worksToday(citizen, day - 1) ? overlap(from, to, midnight, midnight + nightShift.end) : 0;
  const evening = worksToday(citizen, day) ? overlap(from, to, midnight + nightShift.start, midnight + hoursPerDay) : 0;
  return morning + evening;
}

export function wakeHour(citizen: Citizen): number {
  const lateness = pairHash(citizen.id, 7);
  if (citizen.age < 13) return 6.9 + 0.5 * lateness;
  if (worksNights(citizen)) return 15.3 + lateness;
  return citizen.age >= retirementAge ? 6.8 + 1.4 * lateness : 5.9 + 1.5 * lateness;
}

const earliestBreakfast = 5;
/** Only those who work nights sleep past it. */
const everybodyUp = 9;
const earliestSupper = 18;

/** An early shift gets people up before their time. */
export function breakfastHour(citizen: Citizen): number {
  const wake = wakeHour(citizen);
  if (!citizen.workId || citizen.shift === "night") return wake;
  return Math.max(earliestBreakfast, Math.min(wake, citizen.shiftStart - 1.25));
}

export type MealSlot = MealRecord["slot"];

export const mealSlots: readonly MealSlot[] = ["breakfast", "supper"];

/** The hour of day from which a meal can be eaten. */
export function mealHour(citizen: Citizen, slot: MealSlot): number {
  if (slot === "breakfast") return breakfastHour(citizen);
  return worksNights(citizen) ? 19 : earliestSupper;
}

/** The most meals that anybody can have had by an hour of the day. */
export function mostMealsBy(hour: number): number {
  if (hour >= earliestSupper) return 2;
  return hour >= earliestBreakfast ? 1 : 0;
}

/** The hour of day at which a meal that has not been eaten is missed. */
export function mealEndHour(citizen: Citizen, slot: MealSlot): number {
  if (slot === "breakfast") return worksNights(citizen) ? 18 : 12;
  return worksNights(citizen) ? 21 : 23.5;
}

export function isAsleep(citizen: Citizen, totalHours: number): boolean {
  if (citizen.state !== "hospital" && !isAtHome(citizen)) return false;
  const hour = totalHours - Math.floor(totalHours / hoursPerDay) * hoursPerDay;
  if (worksNights(citizen)) return hour >= 7 && hour < breakfastHour(citizen);
  if (hour < earliestBreakfast || hour >= bedHour(citizen.age)) return true;
  return hour < everybodyUp && hour < breakfastHour(citizen);
}

function bedHour(age: number): number {
  if (age < 13) return 20.5;
  return age >= retirementAge ? 21.5 : 22.25;
}

function overlap(from: number, to: number, start: number, end: number): number {
  return positivePart(Math.min(to, end) - Math.max(from, start));
}
