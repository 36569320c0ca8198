// The homes that went without a staple, as the households' midnight step learns of them and feels it.

import { changeMood, isAdult } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";

/** An adult's loss of mood on the first day of going short. */
const insecurityMoodCut = 0.036;

/** Once a day, takes over the homes whose meals fell short on the day that ended. */
export function syncMissedMeals(ctx: SimContext): void {
  const { tradeEffects, localMarket } = ctx.S;
  const { day } = ctx.time();
  if (tradeEffects.householdDay === day) return;
  tradeEffects.householdDay = day;
  tradeEffects.missedHomes = { ...localMarket.book?.mealMissedHomes };
}

export function markMissedMeal(ctx: SimContext, homeId: string): void {
  syncMissedMeals(ctx);
  ctx.S.tradeEffects.missedHomes[homeId] = 1;
}

export function missedMealAt(ctx: SimContext, homeId: string): boolean {
  const { householdDay, missedHomes } = ctx.S.tradeEffects;
  return householdDay === ctx.time().day && missedHomes[homeId] === 1;
}

/** The units that meals lacked, by the day's book. */
export function unfedStaples(ctx: SimContext): number {
  const unfed = ctx.S.localMarket.book?.shortages.unfed;
  return unfed ? unfed.milk + unfed.carrot + unfed.potato : 0;
}

export function markFoodInsecure(ctx: SimContext): void {
  const { citizens, tradeEffects } = ctx.S;
  for (const citizen of citizens) {
    if (citizen.state === "moved_away") continue;
    const missed = !citizen.commuter && tradeEffects.missedHomes[citizen.homeId] === 1;
    citizen.stapleMiss = missed ? 1 : 0;
    if (!missed || !isAdult(citizen) || citizen.foodInsecure > 0) continue;
    citizen.foodInsecure = 1;
    changeMood(citizen, -insecurityMoodCut);
  }
}
