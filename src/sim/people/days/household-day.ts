// The households' midnight. Each citizen's yesterday is settled in turn (pay, budget, health, mood, politics, and
// whether to stay), then the town's social life moves on and everybody plans the new day.

import type { Citizen, DailyTally } from "../../../api/people";
import { isAdult } from "../../common/citizens-state";
import { markFoodInsecure, syncMissedMeals } from "../../economy/trade-effects/missed-meals";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { settlePay } from "../citizens/pay";
import { townSocialDaily } from "../social/social-day";
import { isBirthday } from "../social/social-state";
import type { HouseholdBooks } from "./budget";
import { openHouseholdBooks, settleBudget } from "./budget";
import { diesOfIllHealth, takeYesterdaysAir, updateHealth } from "./health";
import { considerLeaving, updateLeaning, updateMood } from "./outlook";
import { citizensPerStep, planCitizenDays } from "./plan-day";

/** Past this many records, those who have been gone for some days are forgotten. */
const citizensKept = 230;
const daysRemembered = 5;

/** Returns what the households earned and spent, which the firms and the town hall then book. */
export function* citizensDaily(ctx: SimContext): Generator<void, DailyTally> {
  const { S: state } = ctx;
  syncMissedMeals(ctx);
  const books = openHouseholdBooks(ctx);
  for (const [index, citizen] of state.citizens.entries()) {
    if (index % citizensPerStep === 0) yield;
    settleCitizen(ctx, books, citizen);
  }
  yield;
  markFoodInsecure(ctx);
  townSocialDaily(ctx);
  yield* planCitizenDays(ctx);
  state.cit.tally = books.tally;
  forgetLongGone(state, ctx.time().day);
  return books.tally;
}

function settleCitizen(ctx: SimContext, books: HouseholdBooks, citizen: Citizen): void {
  const { day } = ctx.time();
  const pay = settlePay(citizen, day - 1);
  books.tally.wages += pay.gross;
  books.tally.tax += pay.tax;
  if (citizen.state === "moved_away") {
    citizen.savings += pay.net;
    citizen.lastIncome = pay.gross;
    return;
  }
  const air = takeYesterdaysAir(ctx.S, citizen);
  settleBudget(ctx, books, citizen, pay, air.tmax);
  updateHealth(ctx, citizen, air);
  if (diesOfIllHealth(ctx, citizen, air)) return;
  updateMood(ctx.S, citizen, air);
  updateLeaning(ctx.S, citizen, air);
  if (!citizen.commuter && isAdult(citizen)) considerLeaving(ctx, citizen, air);
  if (isBirthday(citizen, day)) citizen.age++;
}

function forgetLongGone(state: SimState, day: number): void {
  let surplus = state.citizens.length - citizensKept;
  if (surplus <= 0) return;
  const longGone = ({ state: where, movedDay }: Citizen) => where === "moved_away" && day - movedDay > daysRemembered;
  state.citizens = state.citizens.filter((citizen) => !(longGone(citizen) && surplus-- > 0));
}
