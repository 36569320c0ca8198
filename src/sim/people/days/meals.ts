// The life clock's other step: two meals a day, and a word for what each citizen is doing. It runs before and after
// the tick's travel, so that one can eat just before leaving or right on coming home.

import type { Citizen, CitizenLife, LifeActivity } from "../../../api/people";
import { clamp01 } from "../../../core/math";
import { midnightOf, type SimTime } from "../../../core/time";
import { isAtHome, isPresent } from "../../common/citizens-state";
import { eatFromLarder } from "../../economy/staples/larders";
import type { SimContext } from "../../kernel/context";
import type { MealSlot } from "../citizens/hours";
import { isAsleep, mealEndHour, mealHour, mealSlots, mostMealsBy, workHoursIn } from "../citizens/hours";
import { hasHadMeal, lifeEpsilon, lifeOf, recordMeal } from "../citizens/life-record";
import { beginLifeDay, canWork, isAtWork, round8 } from "./life-tick";

const mealHours = 0.25;
/** Two meals only just cancel a day's hunger: one that is missed is never made up. */
const hungerPerMeal = 0.48;

/** The look after the tick's travel, at which a meal that has run out of time is missed. */
export function mealsAndActivity(ctx: SimContext, among: readonly Citizen[] = ctx.S.citizens): void {
  const time = ctx.time();
  for (const citizen of among) {
    if (!isPresent(citizen)) continue;
    eatAndNameActivity(ctx, citizen, lifeOf(citizen, time.totalHours), time, isAtWork(ctx, citizen), "after-travel");
  }
}

/** True when a meal is left waiting for the tick's travel. */
export function eatAndNameActivity(
  ctx: SimContext,
  citizen: Citizen,
  life: CitizenLife,
  time: Readonly<SimTime>,
  atWork: boolean,
  phase: "before-travel" | "after-travel",
): boolean {
  beginLifeDay(life, time.day);
  const hour = time.totalHours - midnightOf(time.day);
  const mealOverdue =
    life.mealKeys.length < mostMealsBy(hour) && takeDueMeals(ctx, citizen, life, hour, phase === "after-travel");
  const activity = lifeActivity(citizen, life, time, atWork);
  if (activity !== life.activity) {
    life.activity = activity;
    life.activityAt = time.totalHours;
  }
  if (activity !== "eating") life.until = null;
  return mealOverdue;
}

function lifeActivity(
  citizen: Citizen,
  life: CitizenLife,
  { totalHours: now }: Readonly<SimTime>,
  atWork: boolean,
): LifeActivity {
  if (citizen.state === "commuting") return "travelling";
  if (isMidMeal(life, now) && life.mealSource === "pantry" && life.mealFraction > 0 && isAtHome(citizen))
    return "eating";
  if (isAsleep(citizen, now)) return "sleeping";
  if (atWork && canWork(citizen, life) && workHoursIn(citizen, now, now + 1e-5) > 0) return "working";
  if (life.hunger >= 0.72) return "hungry";
  return citizen.state === "hospital" || life.rest < 0.3 ? "resting" : "idle";
}

export function isMidMeal({ until }: CitizenLife, now: number): boolean {
  return until !== null && until > now + lifeEpsilon;
}

/** `mayMiss` is false while the tick's travel could still bring the citizen home. True when a meal is left waiting for that. */
function takeDueMeals(ctx: SimContext, citizen: Citizen, life: CitizenLife, hour: number, mayMiss: boolean): boolean {
  const atTable = citizen.state === "hospital" || isAtHome(citizen);
  let overdue = false;
  for (const slot of mealSlots) {
    if (hour < mealHour(citizen, slot) - lifeEpsilon || hasHadMeal(life, slot)) continue;
    const end = mealEndHour(citizen, slot);
    if (atTable && hour <= end + lifeEpsilon) takeMeal(ctx, citizen, life, slot, true);
    else if (hour < end - lifeEpsilon) continue;
    else if (mayMiss) takeMeal(ctx, citizen, life, slot, false);
    else overdue = true;
  }
  return overdue;
}

function takeMeal(ctx: SimContext, citizen: Citizen, life: CitizenLife, slot: MealSlot, atTable: boolean): void {
  const now = ctx.time().totalHours;
  const fedByOthers = atTable && (citizen.commuter || citizen.state === "hospital");
  const meal = fedByOthers ? careMeal : eatFromLarder(ctx, citizen, life.day, atTable);
  recordMeal(life, slot, now, meal);
  life.mealFraction = meal.fraction;
  life.mealSource = meal.source;
  life.hunger = round8(clamp01(life.hunger - hungerPerMeal * meal.fraction));
  if (meal.source === "pantry" && meal.fraction > lifeEpsilon) life.until = now + mealHours;
}

const careMeal = { source: "care", fraction: 1 } as const;
