// One tick of the valley's water: rain soaks the soil, the soil feeds the river, the river fills the lake,
// and the town draws on the lake and dirties it.

import { clamp, clamp01, lerp, positivePart, smoothstep } from "../../../core/math";
import { easeFraction } from "../../../core/noise";
import { hoursPerDay } from "../../../core/time";
import { daylight, fractionalHour } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import type { SimGeography } from "../../kernel/geography";
import { depositGrid } from "../../kernel/grid";
import { ouStep } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { type AirGrids, coalMW, coolingVapour } from "../air/air-state";
import { windSpeed } from "../weather/weather-step";
import { lakeCapacityML, mercuryDecayRate, mercuryFallout } from "./lake-state";

/** What leaves by the lower river in any weather, in percent of the lake a day. */
const fixedOutflow = 0.07;
/**
 * 120 megalitres.
 */
const megalitresPerPercent = lakeCapacityML / 100;

/**
 * The order matters. The catchment reads the fresh soil moisture, and balanceLake sets the level,
 * river flow and blowdown that the later steps use. Irrigation comes after the mean is taken, so
 * it first counts in the next step. dt is in hours; the lake's rates are per day.
 */
export function hydroStep(ctx: SimContext, dt: number): void {
  const days = dt / hoursPerDay;
  ctx.S.hydro.soilMean = soakSoil(ctx.S.grids, ctx.G, daylight(fractionalHour(ctx.time())), dt);
  irrigate(ctx.S, dt);
  fillCatchment(ctx, dt);
  balanceLake(ctx, days);
  warmLake(ctx.S, days);
  polluteLake(ctx, days);
  growAlgae(ctx.S, days);
  washInDebris(ctx, days);
}

/** Returns the land's mean moisture. */
function soakSoil(grids: AirGrids, { water, land }: SimGeography, light: number, dt: number): number {
  const { soil, rain, temp, veg, hum } = grids;
  const drying = 0.0045 * (0.3 + 0.9 * light);
  let moistureSum = 0;
  let landSum = 0;
  for (let cell = 0; cell < soil.length; cell++) {
    // Cells that are mostly water stay saturated and are left out of the land's mean.
    if (water[cell] > 0.55) {
      soil[cell] = 1;
      continue;
    }
    const before = soil[cell];
    const falling = rain[cell];
    // Irrigation can leave a cell a little above 1, where the root would be no number.
    const soaking = falling > 0 && before < 1 ? falling * 0.018 * Math.sqrt(1 - before) : 0;
    // Below 0.4 the soil holds on to its water, so evaporation eases off as it dries.
    const looseWater = before < 0.4 ? easeFraction(before * (1 / 0.4)) : 1;
    // Evaporation starts at -3 degrees and reaches its full rate at 25; 11 degrees gives half.
    const warmth = clamp01((temp[cell] + 3) * (1 / 28));
    const evaporating = drying * warmth * (0.35 + veg[cell]) * looseWater * (1 - 0.5 * hum[cell]);
    // Only moisture above 0.78 drains: a cell at 0.9 loses 0.0036 an hour.
    const draining = before > 0.78 ? (before - 0.78) * 0.03 : 0;
    const now = clamp(before + (soaking - evaporating - draining) * dt, 0.02, 1);
    const share = land[cell];
    soil[cell] = now;
    moistureSum += now * share;
    landSum += share;
  }
  // The floor of 1 avoids dividing by zero where there is no land.
  return moistureSum / Math.max(1, landSum);
}

function irrigate({ farm, grids, hydro }: SimState, dt: number): void {
  const [x, z] = farm.fieldCenter;
  // The cap is reached at a waterUsed of 50.
  depositGrid(grids.soil, x, z, Math.min(0.02, farm.waterUsed * 0.0004) * dt);
  // For the record only: balanceLake has no outflow for irrigation.
  hydro.use.irrigation = farm.waterUsed * hoursPerDay * 0.001;
}

function fillCatchment(ctx: SimContext, dt: number): void {
  const { hydro } = ctx.S;
  const days = dt / hoursPerDay;
  const upstream = ouStep(hydro.upstream, 1, 0.08 * days, 0.06 * Math.sqrt(1 / hoursPerDay), dt, ctx.rngW);
  hydro.upstream = clamp(upstream, 0.6, 1.4);
  // The catchment follows the soil over about six days. Moisture 0.52 with upstream 1 aims at
  // 0.998. The cap of 1 keeps a long step from overshooting.
  hydro.catch = lerp(hydro.catch, (0.4 + 1.15 * hydro.soilMean) * hydro.upstream, Math.min(1, days / 6));
}

/** Whoever comes after them drinks from wells: the lake must last, since the power plant is cooled with it. */
const lakeDrinkers = 250;

/**
 * All flows are in percent of the lake a day and are worked out from the old level, before it
 * changes.
 */
function balanceLake(ctx: SimContext, days: number): void {
  const { hydro, weather, emis } = ctx.S;
  const { flows, use } = hydro;
  const rationing = ctx.hasLaw("water_restrictions") ? 0.8 : 1;
  hydro.dcVapor = coolingVapour(emis);
  hydro.dcBlowdown = emis.dcBlowdown ?? 0.25 * emis.dcWater;

  // Wet ground sheds more rain: the share rises from 0.3 on dry soil to 1 on saturated soil.
  flows.inflow = hydro.catch + rainPerDay(ctx.S) * 0.05 * (0.3 + 0.7 * hydro.soilMean ** 2) * 1.6;
  flows.evap = 0.46 * clamp01((weather.temp + 2) / 25) * (1 + 0.05 * windSpeed(weather)) * (1 - 0.5 * weather.humMean);
  flows.plant = 0.0044 * coalMW(emis) * rationing;
  // Only the part that does not return is lost. Without a given blowdown, a draw of 0.04 returns
  // 0.01 and loses 0.03.
  flows.datacenter = emis.dcWater - hydro.dcBlowdown;
  flows.town =
    0.0022 * Math.min(ctx.population(), lakeDrinkers) * (1 + 0.4 * clamp01((weather.temp - 22) / 10)) * rationing;
  flows.factory = 0.08 * (emis.facUtil + 0.8 * emis.fac2Util);
  // At 110 percent the lake spills 3 percent a day, so it can stand above full for a while.
  flows.spill = positivePart(hydro.lakePct - 100) * 0.3;

  const leaving = flows.evap + flows.plant + flows.datacenter + flows.town + flows.factory + flows.spill + fixedOutflow;
  hydro.lakePct = clamp(hydro.lakePct + (flows.inflow - leaving) * days, 5, 125);
  hydro.lowest = Math.min(hydro.lowest, hydro.lakePct);
  hydro.riverFlow = flows.inflow;

  use.plant = flows.plant * megalitresPerPercent;
  // The data centre is charged with its whole draw, though part of it comes back.
  use.datacenter = emis.dcWater * megalitresPerPercent;
  use.town = flows.town * megalitresPerPercent;
  use.factory = flows.factory * megalitresPerPercent;
}

function warmLake({ hydro, weather, atm, emis }: SimState, days: number): void {
  // The colder the lake, the bigger the gap: 8 degrees at 22 or warmer, 12 at 6 or colder. It uses
  // the lake's temperature from before this step.
  hydro.outfallWarm = hydro.dcBlowdown > 0.0001 ? 8 + 4 * clamp01((22 - hydro.lakeTemp) / 16) : 0;
  const natural = weather.seasonMean + atm.bg.dT + weather.tOff + 1.5;
  // Nothing at 70 percent or more, 2 degrees at 30 percent or less.
  const shallowness = 2 * clamp01((70 - hydro.lakePct) / 40);
  const wasteHeat = 0.006 * coalMW(emis) + 0.02 * hydro.outfallWarm * clamp01(hydro.dcBlowdown / 0.04);
  hydro.lakeTemp = lerp(hydro.lakeTemp, natural + shallowness + wasteHeat, Math.min(1, days / 3));
}

function polluteLake(ctx: SimContext, days: number): void {
  const { hydro, emis, farm } = ctx.S;
  const treated = ctx.projectBuilt("water_treatment");

  const fertilizer = farm.fertilizerUsed * 0.0006 * (0.4 + 0.6 * clamp01(rainPerDay(ctx.S) / 20));
  hydro.nutrients += (fertilizer + 0.0015 + 0.002 * emis.facUtil) * days;
  // The upper limit is not applied here; growAlgae clamps nutrients once it has fed on them.
  hydro.nutrients -= hydro.nutrients * (treated ? 0.12 : 0.03) * days;

  // The two reductions multiply: with treatment and a filter a tenth is left.
  const factory = 0.005 * (emis.facUtil + emis.fac2Util) * (treated ? 0.2 : 1) * (emis.facFilter ? 0.5 : 1);
  const blowdown = 0.02 * hydro.dcBlowdown * (treated ? 0.3 : 1);
  hydro.lakeChem += (factory + blowdown) * days;
  hydro.lakeChem = clamp(hydro.lakeChem - hydro.lakeChem * (treated ? 0.1 : 0.02) * days, 0, 5);

  // Decay grows with the level, so steady burning settles where the two match: 100 megawatts
  // without a scrubber add 0.03 a day and level off near 1.7.
  const mercuryGain = mercuryFallout(coalMW(emis), emis.scrub) - mercuryDecayRate * hydro.mercury;
  hydro.mercury = clamp(hydro.mercury + mercuryGain * days, 0, 4);
}

/** Algae need warm water, and feed better in a low lake. */
function growAlgae({ hydro }: SimState, days: number): void {
  const warmth = smoothstep(18, 28, hydro.lakeTemp);
  // Half a lake doubles the nutrients' effect; below 30 percent it rises no further.
  const concentration = 100 / Math.max(30, hydro.lakePct);
  // Growth does not depend on algae already being there, so a bloom can start from 0. The last
  // factor stops it at 1.
  const growing = hydro.nutrients * concentration * warmth * 0.45 * (1 - hydro.algae);
  const dying = 0.12 * hydro.algae * (1 - 0.5 * warmth);
  hydro.algae = clamp01(hydro.algae + (growing - dying) * days);
  hydro.nutrients = clamp(hydro.nutrients, 0, 5);
}

/** Heavy rain carries bare earth and litter into the lake. */
function washInDebris(ctx: SimContext, days: number): void {
  const { hydro, growth } = ctx.S;
  // Up to 4 mm a day washes nothing in, and from 40 mm on the effect is full.
  const downpour = clamp01((rainPerDay(ctx.S) - 4) / 36);
  const erosion = downpour > 0 ? downpour * 1.2 * looseEarth(ctx) : 0;
  // Silt clears by 12 percent a day in still water and by up to 42 percent with a strong river.
  const settling = hydro.silt * (0.12 + 0.3 * clamp01(hydro.riverFlow / 1.5));
  hydro.silt = clamp(hydro.silt + (0.03 + erosion - settling) * days, 0, 1.5);

  const litter = downpour > 0 ? downpour * 0.25 * clamp01(ctx.population() / 220) * (growth.recyclingOn ? 0.55 : 1) : 0;
  hydro.trash = clamp(hydro.trash + (litter - 0.05 * hydro.trash) * days, 0, 1.5);
}

function looseEarth(ctx: SimContext): number {
  const { eco, logging, farm, projects } = ctx.S;
  const felling = logging.status === "operating" ? clamp01(logging.perDay / 40) : 0;
  // A forest ratio of 0.8 already counts as fully bare, and felling can lift the sum to 1.5.
  const bare = clamp01((1 - eco.forestRatio) / 0.2) + 0.5 * felling;
  const sites =
    ctx.buildingLots().length + Object.values(projects).filter(({ status }) => status === "building").length;
  // Ranges from 0.25 to 1.75, so heavy rain carries some silt even from well-covered land.
  return 0.25 + 0.6 * bare + 0.35 * clamp01(sites / 12) + 0.25 * clamp01(farm.tilled / 800);
}

/** In mm, if it went on raining as it does now. */
function rainPerDay(state: SimState): number {
  return state.weather.rainRate * hoursPerDay;
}
