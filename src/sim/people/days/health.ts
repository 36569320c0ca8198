// What yesterday's air, heat, cold and hunger did to a citizen. This is where the town's smoke comes home.

import type { Citizen } from "../../../api/people";
import { clamp01, positivePart } from "../../../core/math";
import { markGone } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { vacateJob } from "../citizens/jobs";
import { addLog } from "../citizens/life-log";
import { onDeath } from "../demography/estates";

/** The day that a citizen had: its mean AQI, its highest temperature and its lowest percentage of oxygen. */
export interface AirMet {
  aqi: number;
  tmax: number;
  o2: number;
}

/** Closes the citizen's exposure, and starts the new day's. */
export function takeYesterdaysAir(state: SimState, citizen: Citizen): AirMet {
  const { exp } = citizen;
  const aqi = exp.n > 0 ? exp.aqi / exp.n : 30;
  const tmax = exp.tmax > -90 ? exp.tmax : state.weather.yMax;
  const o2 = exp.o2min;
  exp.aqi = exp.n = 0;
  exp.tmax = -99;
  exp.o2min = 21.5;
  citizen.lastAqi = aqi;
  citizen.lastTmax = tmax;
  return { aqi, tmax, o2 };
}

/** How hard bad air hits; 1 for a healthy adult. */
export function airSensitivity({ asthma, age }: Citizen): number {
  const lungs = asthma ? 1.8 : 1;
  if (age >= 70) return lungs * 1.5;
  return age < 12 ? lungs * 1.25 : lungs;
}

export function updateHealth(ctx: SimContext, citizen: Citizen, air: AirMet): void {
  const inHospital = citizen.state === "hospital";
  const smoke = (0.018 * positivePart(air.aqi - 60)) / 50 + (0.03 * positivePart(air.aqi - 220)) / 100;
  const lungHarm = smoke * airSensitivity(citizen) * (inHospital ? 0.5 : 1);
  const exposure = heatHarm(ctx, citizen, air) + coldHarm(ctx.S, citizen) + 0.1 * positivePart(19.5 - air.o2);
  const hunger = citizen.foodInsecure > 0 ? 0.02 : 0;
  const recovery = (inHospital ? 0.12 : 0.03) * (1 - citizen.health) * (citizen.age >= 75 ? 0.7 : 1);
  const change = recovery - lungHarm - exposure * (inHospital ? 0.4 : 1) - hunger;
  citizen.health = clamp01(citizen.health + change);
  if (change < -0.05 && ctx.rngE.chance(0.3)) addLog(ctx, citizen, complaint(air, ctx.S.weather.yMin), 2);
}

/** Somebody at death's door has an even chance of seeing the next day. */
export function diesOfIllHealth(ctx: SimContext, citizen: Citizen, air: AirMet): boolean {
  if (citizen.health > 0.03 || citizen.commuter || !ctx.rngE.chance(0.5)) return false;
  const cause = causeOfDeath(air, ctx.S.weather.yMin);
  markGone(citizen, ctx.time().day);
  citizen.deceased = true;
  vacateJob(ctx, citizen);
  ctx.story("death", { c: citizen, cause });
  onDeath(ctx, citizen, cause);
  return true;
}

/** Whoever can pay for it runs the air conditioner, as long as there is power. */
function heatHarm(ctx: SimContext, citizen: Citizen, { tmax }: AirMet): number {
  if (tmax <= 34) return 0;
  const blackout = ctx.S.power.lastShortageHours;
  const cooled = !citizen.commuter && citizen.savings > 50 && blackout < 3;
  const shelter = (blackout > 3 ? 1.4 : 1) * (ctx.hasLaw("heat_measures") ? 0.55 : 1) * (cooled ? 0.5 : 1);
  return ((0.03 * (tmax - 34)) / 3) * shelter * frailty(citizen, "heat");
}

function coldHarm({ weather, power }: SimState, citizen: Citizen): number {
  const unheated = !citizen.commuter && citizen.savings < 50;
  const shelter = (power.lastShortageHours > 3 ? 1.6 : 1) * (unheated ? 1.8 : 0.5);
  return ((0.03 * positivePart(-12 - weather.yMin)) / 4) * shelter * frailty(citizen, "cold");
}

function frailty({ age, care }: Citizen, weather: "heat" | "cold"): number {
  return (age >= 70 ? 2 : 1) * (care?.kind === weather ? care.k : 1);
}

function complaint({ aqi, tmax }: AirMet, tmin: number): string {
  if (aqi > 150) return `is struggling to breathe (AQI ${Math.round(aqi)})`;
  if (tmax > 35) return `is suffering in the heat (${Math.round(tmax)}°C)`;
  return tmin < -14 ? `is suffering in the cold (${Math.round(tmin)}°C)` : "has been feeling unwell";
}

function causeOfDeath({ aqi, tmax, o2 }: AirMet, tmin: number): string {
  if (tmax > 36) return "heat";
  if (tmin < -15) return "cold";
  if (aqi > 180) return "air pollution";
  return o2 < 18.5 ? "hypoxia" : "illness";
}
