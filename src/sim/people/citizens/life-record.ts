// Making and mending a citizen's life record. Time that passed without it is never replayed: its meals count as
// eaten, and nothing is paid for it.

import type { Citizen, CitizenLife, MealRecord } from "../../../api/people";
import { dayOfHour, midnightOf } from "../../../core/time";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { tickHours } from "../../kernel/state";
import type { MealSlot } from "./hours";
import { mealHour, mealSlots } from "./hours";

export const lifeVersion = 1;
/** Hours: the tolerance of the life clock's comparisons. */
export const lifeEpsilon = 1e-8;
const mealsKept = 4;
export const newLifeLevels = { hunger: 0.3, rest: 0.8 };

type Meal = Pick<MealRecord, "source" | "fraction" | "units">;

/** In a `fresh` record today's meals are all still to come. */
export function newLife(citizen: Citizen, now: number, fresh: boolean): CitizenLife {
  const life = blankLife(now);
  if (!fresh) passOverDueMeals(citizen, life, now);
  citizen.life = life;
  return life;
}

export function blankLife(now: number): CitizenLife {
  // biome-ignore format: table
  return {
    version: lifeVersion, since: now, clock: now, day: dayOfHour(now),
    hunger: newLifeLevels.hunger, rest: newLifeLevels.rest, activity: "idle", activityAt: now, until: null,
    mealFraction: 0, mealSource: "none", meals: [], mealKeys: [], attendance: [], production: newProduction(now),
  };
}

export function initCitizenLife(state: SimState, citizen: Citizen): void {
  if (state.citizenLife?.version === lifeVersion) newLife(citizen, state.tick * tickHours, false);
}

/** Its lists are checked when it is loaded. */
export function hasValidLife(citizen: Citizen): citizen is Citizen & { life: CitizenLife } {
  const { life } = citizen;
  return life?.version === lifeVersion && Number.isFinite(life.clock + life.hunger + life.rest);
}

/** The citizen's record, made anew when it is missing or damaged. */
export function lifeOf(citizen: Citizen, now: number): CitizenLife {
  return hasValidLife(citizen) ? citizen.life : newLife(citizen, now, false);
}

/** Starts the life clock and brings every record to the present: `fresh` in a new town, not after a load. */
export function syncCitizenLife(state: SimState, fresh: boolean): void {
  state.citizenLife = { version: lifeVersion };
  const now = state.tick * tickHours;
  for (const citizen of state.citizens) {
    if (!hasValidLife(citizen)) {
      newLife(citizen, now, fresh);
      continue;
    }
    const { life } = citizen;
    if (Math.abs(life.clock - now) > lifeEpsilon) resetClock(citizen, life, now);
  }
}

/** Today's meal of this slot is eaten or missed already. */
export function hasHadMeal({ mealKeys }: CitizenLife, slot: MealSlot): boolean {
  for (const key of mealKeys) if (key.endsWith(slot)) return true;
  return false;
}

export function recordMeal(life: CitizenLife, slot: MealSlot, at: number, { source, fraction, units }: Meal): void {
  const key = `${life.day}:${slot}`;
  pushCapped(life.meals, { key, day: life.day, slot, at, source, fraction, units }, mealsKept);
  life.mealKeys.push(key);
}

function resetClock(citizen: Citizen, life: CitizenLife, now: number): void {
  life.clock = now;
  life.day = dayOfHour(now);
  life.mealKeys = mealKeysOfDay(life);
  passOverDueMeals(citizen, life, now);
  life.meals = life.meals.slice(-mealsKept);
  life.production = newProduction(now);
  life.activity = "idle";
  life.until = null;
}

function passOverDueMeals(citizen: Citizen, life: CitizenLife, now: number): void {
  for (const slot of mealSlots) {
    const due = midnightOf(life.day) + mealHour(citizen, slot);
    if (due > now + lifeEpsilon || hasHadMeal(life, slot)) continue;
    recordMeal(life, slot, now, { source: "legacy", fraction: 0 });
  }
}

export function mealKeysOfDay(life: CitizenLife): string[] {
  return life.meals.filter((meal) => meal.day === life.day).map((meal) => meal.key);
}

function newProduction(now: number): CitizenLife["production"] {
  return { hourEnd: Math.floor(now) + 1, factoryHours: 0 };
}
