// A quarter hour of the citizens' day: time passes, meals are eaten, people move, and whoever came home may eat too.

import type { SimContext } from "../../kernel/context";
import { tickHours } from "../../kernel/state";
import { lifeTick } from "./life-tick";
import { mealsAndActivity } from "./meals";
import { moveCitizens } from "./movement";

export function citizensTick(ctx: SimContext): void {
  lifeTick(ctx);
  const mealOverdue = mealsAndActivity(ctx, "before-travel");
  const stirred = moveCitizens(ctx, tickHours);
  // For those who stayed put, a second look can find nothing new but a missed meal.
  mealsAndActivity(ctx, "after-travel", mealOverdue ? ctx.S.citizens : stirred);
}
