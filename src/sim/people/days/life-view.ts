// A citizen's life record at a glance, for those who draw or describe them between two ticks.

import type { Citizen, CitizenLife, LifeActivity, LifeView } from "../../../api/people";
import { dayOfHour } from "../../../core/time";
import { hasValidLife, newLifeLevels } from "../citizens/life-record";
import { payReceipt } from "../citizens/pay";
import { isMidMeal } from "./meals";

/** The one part that is asked for every person in every frame. */
export function lifeActivity(citizen: Citizen, totalHours: number): LifeActivity {
  if (!hasValidLife(citizen)) return citizen.state === "commuting" ? "travelling" : "idle";
  return isMealOver(citizen.life, totalHours) ? "idle" : citizen.life.activity;
}

export function lifeView(citizen: Citizen, totalHours: number): LifeView {
  const activity = lifeActivity(citizen, totalHours);
  if (!hasValidLife(citizen)) {
    // biome-ignore format: table
    return {
      activity, ...newLifeLevels, mealFraction: 0, mealSource: "none", until: null, workedHours: 0, earnedGross: 0,
      fallback: true,
    };
  }
  const { life, lastFarmPay } = citizen;
  const { hunger, rest, mealFraction, mealSource } = life;
  const day = dayOfHour(totalHours);
  let workedHours = 0;
  let pennies = 0;
  for (const entry of life.attendance) {
    if (entry.day !== day) continue;
    workedHours += entry.hours;
    if (entry.payer === "employer") pennies += payReceipt(entry).grossPennies;
  }
  const earnedGross = pennies / 100 + (lastFarmPay?.day === day ? lastFarmPay.gross : 0);
  const until = isMealOver(life, totalHours) ? null : life.until;
  return { activity, hunger, rest, mealFraction, mealSource, until, workedHours, earnedGross, fallback: false };
}

/** The town notices it with its next tick. */
function isMealOver(life: CitizenLife, totalHours: number): boolean {
  return life.activity === "eating" && !isMidMeal(life, totalHours);
}
