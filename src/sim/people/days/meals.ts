// The life clock's other pass: two meals a day, and a word for what each citizen is doing. It runs before and after
// the tick's travel, so that one can eat just before leaving or right on coming home.

import type { Citizen, CitizenLife, LifeActivity } from "../../../api/people";
import { clamp01 } from "../../../core/math";
import { midnightOf } from "../../../core/time";
import { eatFromLarder } from "../../economy/staples/larders";
import type { SimContext } from "../../kernel/context";
import { isAtHome, isPresent } from "../citizens/citizens-state";
import type { MealSlot } from "../citizens/hours";
import { isAsleep, mealEndHour, mealHour, mealSlots, mostMealsBy, workHoursIn } from "../citizens/hours";
import { hasHadMeal, lifeEpsilon, lifeOf, recordMeal } from "../citizens/life-record";
import { beginLifeDay, canWork, isAtWork, round8 } from "./life-tick";

const mealHours = 0.25;
/** Two meals only just cancel a day's hunger: one that is missed is never made up. */
const hungerPerMeal = 0.48;

/** Tells whether somebody's meal has run out of time, and waits only for the tick's travel to count as missed. */
export function mealsAndActivity(
  ctx: SimContext,
  phase: "before-travel" | "after-travel" = "after-travel",
  among: readonly Citizen[] = ctx.S.citizens,
): boolean {
  const { totalHours: now, day } = ctx.time();
  const hour = now - midnightOf(day);
  const mostMeals = mostMealsBy(hour);
  const mayMiss = phase === "after-travel";
  let mealOverdue = false;
  for (const citizen of among) {
    if (!isPresent(citizen)) continue;
    const life = lifeOf(citizen, now);
    beginLifeDay(life, day);
    if (life.mealKeys.length < mostMeals && takeDueMeals(ctx, citizen, life, hour, mayMiss)) mealOverdue = true;
    const activity = lifeActivity(ctx, citizen, life, now);
    if (activity !== life.activity) {
      life.activity = activity;
      life.activityAt = now;
    }
    if (activity !== "eating") life.until = null;
  }
  return mealOverdue;
}

function lifeActivity(ctx: SimContext, citizen: Citizen, life: CitizenLife, now: number): LifeActivity {
  if (citizen.state === "commuting") return "travelling";
  if (isMidMeal(life, now) && life.mealSource === "pantry" && life.mealFraction > 0 && isAtHome(citizen))
    return "eating";
  if (isAsleep(citizen, now)) return "sleeping";
  if (isAtWork(ctx, citizen) && canWork(citizen, life) && workHoursIn(citizen, now, now + 1e-5) > 0) return "working";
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
  recordMeal(life, { slot, at: now, ...meal });
  life.mealFraction = meal.fraction;
  life.mealSource = meal.source;
  life.hunger = round8(clamp01(life.hunger - hungerPerMeal * meal.fraction));
  if (meal.source === "pantry" && meal.fraction > lifeEpsilon) life.until = now + mealHours;
}

const careMeal = { source: "care", fraction: 1 } as const;
