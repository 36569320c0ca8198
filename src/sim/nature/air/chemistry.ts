// What happens to the air inside each cell: it is vented upward and washed out, the ground and its plants breathe
// into it, the sun warms it and makes ozone. Each pass is one plain loop; their order matters, since humidity and
// plants feel the temperature of the tick before and ozone feels the new one.
// The loops multiply by a constant's inverse where they would divide by it: dividing is their slowest step.

import { clamp, clamp01 } from "../../../core/math";
import { easeFraction } from "../../../core/noise";
import type { SimContext } from "../../kernel/context";
import type { SimGeography } from "../../kernel/geography";
import { cellCount } from "../../kernel/grid";
import { type AirGrids, lapseRate } from "./air-state";
import type { AirTick } from "./air-tick";

/** Bounds that keep the grids sane under any emission. */
const highestPm = 900;
const highestChem = 600;
const highestCo2 = 20000;
const lowestO2 = -7;

export function reactAir(ctx: SimContext, tick: Readonly<AirTick>): void {
  const { grids, atm, weather, hydro } = ctx.S;
  // The passes return their sums and end with their loops. The JIT compiles a long loop while it first runs, and
  // falls back to slow code at every call if it then meets a statement behind the loop that it has never seen.
  hydro.lakeChem += 0.00012 * lakeFallout(grids, ctx.G, tick);
  atm.humMean = weather.humMean = evaporate(grids, ctx.G, tick) / cellCount;
  exchangeWithPlants(grids, tick);
  warm(grids, ctx.G, tick);
  settlePollution(grids, ctx.G, tick);
  atm.accN += tick.dt;
}

/** A loss, a rate times the step, divides what there is by this: close to exp(loss), and much cheaper. */
function thinning(loss: number): number {
  return 1 + loss * (1 + 0.5 * loss);
}

/** The share of the pollution that rain takes out in an hour. */
function washoutRate(rain: number): number {
  return rain > 0 ? (0.32 * Math.sqrt(rain) * (0.6 + 0.12 * rain)) / (1 + 0.04 * rain) : 0;
}

function smokeFallRate(veg: number, water: number, washout: number): number {
  return 0.004 + 0.022 * veg + 0.008 * water + washout;
}

function fumesFallRate(veg: number, washout: number): number {
  return 0.012 + 0.01 * veg + 0.9 * washout;
}

/** 0 for soil too dry for plants, 1 for soil that gives them all they need. */
function moistness(soil: number): number {
  return soil < 0.35 ? easeFraction(clamp01((soil - 0.08) * (1 / 0.27))) : 1;
}

/** The pollution that comes down on the lake in this tick. */
function lakeFallout(grids: AirGrids, { lakeCells, lake, water }: SimGeography, { dt }: Readonly<AirTick>): number {
  const { pm, chem, rain, veg } = grids;
  let sum = 0;
  for (let index = 0; index < lakeCells.length; index++) {
    const cell = lakeCells[index];
    const washout = washoutRate(rain[cell]);
    const smoke = pm[cell] * (1 - 1 / thinning(smokeFallRate(veg[cell], water[cell], washout) * dt));
    const fumes = chem[cell] * (1 - 1 / thinning(fumesFallRate(veg[cell], washout) * dt));
    sum += (fumes + 0.1 * smoke) * lake[cell];
  }
  return sum;
}

/** Returns the sum of the humidity over all cells. */
function evaporate(grids: AirGrids, { water }: SimGeography, tick: Readonly<AirTick>): number {
  const { hum, temp, soil, veg, rain } = grids;
  const { dt, light, systemHum } = tick;
  let sum = 0;
  for (let cell = 0; cell < hum.length; cell++) {
    const before = hum[cell];
    const warmth = clamp01((temp[cell] + 2) * (1 / 30));
    const evaporation = (0.03 * water[cell] + 0.012 * soil[cell] * (0.3 + veg[cell])) * warmth * (0.4 + light);
    const now = clamp(before + (evaporation - 0.012 * rain[cell] + (systemHum - before) * 0.05) * dt, 0.05, 1);
    hum[cell] = now;
    sum += now;
  }
  return sum;
}

/** The gases are vented upward; then plants breathe out all day, and take in CO2 while the sun shines. */
function exchangeWithPlants(grids: AirGrids, tick: Readonly<AirTick>): void {
  const { co2a, ch4a, o2a, temp, cloud, soil, veg, vegH } = grids;
  const { dt, light, windVenting, sunVenting, photosynthesis } = tick;
  const respiration = 0.45 + 0.55 * photosynthesis;
  const keptByNight = 1 / thinning(windVenting * dt);
  for (let cell = 0; cell < co2a.length; cell++) {
    let kept = keptByNight;
    let growth = 0;
    if (light > 0) {
      const cover = cloud[cell];
      const degrees = temp[cell];
      const unwilted = degrees > 33 ? 1 - easeFraction(clamp01((degrees - 33) * (1 / 9))) : 1;
      kept = 1 / thinning((windVenting + sunVenting * (1 - 0.6 * cover)) * dt);
      growth = light * photosynthesis * (1 - 0.5 * cover) * moistness(soil[cell]) * vegH[cell] * unwilted;
    }
    const plantHours = veg[cell] * dt;
    const co2 = co2a[cell] * kept + (1.3 * respiration - 7 * growth) * plantHours;
    const o2 = o2a[cell] * kept + (0.01 * growth - 0.0018 * respiration) * plantHours;
    co2a[cell] = co2;
    o2a[cell] = o2;
    ch4a[cell] *= kept;
    // Not `clamp`: choosing between a module's constant and a fresh number boxes the number, in every cell.
    if (co2 > highestCo2) co2a[cell] = highestCo2;
    if (o2 < lowestO2) o2a[cell] = lowestO2;
  }
}

/** Moves each cell's temperature toward that of its ground and sky, and adds it and the soil to the day's sums. */
function warm(grids: AirGrids, geography: SimGeography, tick: Readonly<AirTick>): void {
  const { temp, cloud, soil, veg, fire, accT, accSoil, tMax, tMin } = grids;
  const { elev, heatBase, industry, water } = geography;
  const { dt, light, valleyTemp, cloudCover, urbanHeat, wasteHeat, waterPull } = tick;
  const rate = Math.min(1, dt);
  for (let cell = 0; cell < temp.length; cell++) {
    const wet = water[cell];
    const moisture = soil[cell];
    let target = valleyTemp - lapseRate * elev[cell] + wet * waterPull;
    target += heatBase[cell] * urbanHeat + industry[cell] * wasteHeat + 6 * fire[cell];
    if (light > 0) {
      const moist = moistness(moisture);
      target += light * (1.6 * (1 - moist) * (1 - wet) - 1.5 * veg[cell] * moist - 3 * (cloud[cell] - cloudCover));
    }
    const before = temp[cell];
    const degrees = before + (target - before) * rate;
    temp[cell] = degrees;
    accT[cell] += degrees * dt;
    accSoil[cell] += moisture * dt;
    if (degrees > tMax[cell]) tMax[cell] = degrees;
    if (degrees < tMin[cell]) tMin[cell] = degrees;
  }
}

/** Smoke and fumes are vented and fall out; what is left makes ozone on a hot day, and counts before it is capped. */
function settlePollution(grids: AirGrids, { water }: SimGeography, tick: Readonly<AirTick>): void {
  const { pm, chem, oz, temp, cloud, rain, veg, accAqi } = grids;
  const { dt, light, windVenting, sunVenting, backgroundAqi } = tick;
  oz.fill(0);
  for (let cell = 0; cell < pm.length; cell++) {
    const clearness = light > 0 ? 1 - 0.6 * cloud[cell] : 0;
    const vented = thinning((windVenting + sunVenting * clearness) * dt);
    const plants = veg[cell];
    const washout = washoutRate(rain[cell]);
    const smoke = pm[cell] / (vented * thinning(smokeFallRate(plants, water[cell], washout) * dt));
    const fumes = chem[cell] / (vented * thinning(fumesFallRate(plants, washout) * dt));
    let ozone = 0;
    if (light > 0 && temp[cell] > 24) {
      ozone = 1.6 * (temp[cell] - 24) * light * clearness * (0.35 + Math.min(1.6, (smoke + fumes) * (1 / 70)));
      oz[cell] = ozone;
    }
    accAqi[cell] += (backgroundAqi + smoke + fumes + ozone) * dt;
    pm[cell] = smoke;
    chem[cell] = fumes;
    if (smoke > highestPm) pm[cell] = highestPm;
    if (fumes > highestChem) chem[cell] = highestChem;
  }
}
