// A quarter hour of the citizens' day: time passes, meals are eaten, people move, and whoever came home may eat too.

import { isPresent } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { tickHours } from "../../kernel/state";
import { lifeOf } from "../citizens/life-record";
import { isAtWork, lifeTick } from "./life-tick";
import { eatAndNameActivity, mealsAndActivity } from "./meals";
import { moveCitizens } from "./movement";

export function citizensTick(ctx: SimContext): void {
  const mealOverdue = liveUntilTravel(ctx);
  const stirred = moveCitizens(ctx, tickHours);
  // For those who stayed put, a second look can find nothing new but a missed meal.
  mealsAndActivity(ctx, mealOverdue ? ctx.S.citizens : stirred);
}

/**
 * Nobody's quarter hour depends on another's meal, so one walk over the town does for both. Tells whether somebody's
 * meal has run out of time, and waits only for the tick's travel to count as missed.
 */
function liveUntilTravel(ctx: SimContext): boolean {
  const time = ctx.time();
  let mealOverdue = false;
  for (const citizen of ctx.S.citizens) {
    const life = lifeOf(citizen, time.totalHours);
    if (isPresent(citizen)) {
      const atWork = isAtWork(ctx, citizen);
      lifeTick(ctx, citizen, life, time, atWork);
      if (eatAndNameActivity(ctx, citizen, life, time, atWork, "before-travel")) mealOverdue = true;
    }
    life.clock = time.totalHours;
  }
  return mealOverdue;
}
