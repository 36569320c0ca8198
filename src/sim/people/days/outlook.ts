// How a citizen feels after yesterday, how that colours their politics, and whether they have had enough of the valley.

import type { Citizen } from "../../../api/people";
import { clamp, clamp01 } from "../../../core/math";
import { isWorkingAge } from "../../common/citizens-state";
import { realFoodPrice } from "../../common/food-price";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import type { LeavingReason } from "../citizens/move-away";
import { moveAway } from "../citizens/move-away";
import type { AirMet } from "./health";
import { airSensitivity } from "./health";

/** The mood closes a share of the way to where life as it is would put it. */
export function updateMood(state: SimState, citizen: Citizen, air: AirMet): void {
  const target = 0.58 + ownLot(citizen) - townWoes(state, air) + state.moodShock + (citizen.moodAdj ?? 0);
  citizen.mood = clamp01(citizen.mood + (clamp(target, 0.02, 0.98) - citizen.mood) * 0.3);
}

/**
 * Joblessness and dear food push toward growth; smoke, heat and illness toward green. What has passed is forgotten by
 * degrees, or a town would drift one way for good.
 */
export function updateLeaning(state: SimState, citizen: Citizen, { aqi, tmax }: AirMet): void {
  const { market, player } = state;
  const growth = (isJobless(citizen) ? 0.003 : 0) + (realFoodPrice(market) > 1.25 ? 0.003 : 0);
  const smoke = 0.012 * clamp01((aqi - 100) / 100) * airSensitivity(citizen);
  const green = smoke + (tmax > 35 ? 0.006 : 0) + (citizen.health < 0.6 ? 0.01 : 0);
  const forgotten = 0.01 * citizen.leaning;
  const farmer = 0.004 * player.advocacy * clamp01(player.reputation / 60);
  citizen.leaning = clamp(citizen.leaning + growth - green - forgotten + farmer, -1, 1);
}

export function considerLeaving(ctx: SimContext, citizen: Citizen, air: AirMet): void {
  const { savings, health } = citizen;
  const hardship = hardshipOf(citizen, air);
  const wretched = citizen.mood < 0.3 && (hardship !== "cost" || citizen.foodInsecure > 0);
  citizen.miseryDays = Math.max(0, (citizen.miseryDays ?? 0) + (wretched ? 1 : -1));

  const noWork = citizen.unemployedDays > 12 && savings < 250;
  const fedUp = citizen.miseryDays >= 4 && savings > 300;
  const broke = savings < -1500;
  const chance =
    (noWork ? 0.08 : 0) +
    (fedUp ? 0.012 + 0.025 * clamp01((air.aqi - 120) / 100) : 0) +
    (broke ? 0.1 : 0) +
    (health < 0.4 && savings > 500 ? 0.04 : 0);
  if (chance === 0 || !ctx.rngE.chance(chance)) return;
  if (noWork) moveAway(ctx, citizen, "work");
  else if (fedUp) moveAway(ctx, citizen, hardship);
  else moveAway(ctx, citizen, broke ? "money" : "health");
}

/** What somebody would blame for their misery. */
function hardshipOf({ health }: Citizen, { aqi, tmax }: AirMet): LeavingReason {
  if (aqi > 110) return "air";
  if (tmax > 37) return "heat";
  return health < 0.55 ? "health" : "cost";
}

function ownLot(citizen: Citizen): number {
  const { savings, life } = citizen;
  const idleness = isJobless(citizen) ? 0.1 + 0.12 * clamp01(citizen.unemployedDays / 20) : 0;
  const work = citizen.workId ? 0.08 : -idleness;
  const weariness = life ? 0.08 * clamp01((0.35 - life.rest) / 0.35) : 0;
  const body = 0.12 * (citizen.health - 0.8) - (citizen.foodInsecure > 0 ? 0.12 : 0) - weariness;
  return work + body + 0.06 * clamp01(savings / 3000) - (savings < 0 ? 0.08 : 0);
}

function townWoes({ market, power }: SimState, { aqi, tmax }: AirMet): number {
  const prices = 0.28 * clamp01((realFoodPrice(market) - 1) / 1.4) + 0.12 * clamp01((market.cpi - 1.05) / 1.2);
  const blackouts = 0.05 * clamp01(power.lastShortageHours / 6);
  return prices + blackouts + 0.1 * clamp01((aqi - 60) / 120) + (tmax > 35 ? 0.05 : 0);
}

function isJobless(citizen: Citizen): boolean {
  return !citizen.workId && !citizen.commuter && isWorkingAge(citizen);
}
