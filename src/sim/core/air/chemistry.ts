// What happens to the air inside each cell: it is vented upward and washed out, the ground and its plants breathe
// into it, the sun warms it and makes ozone. Each pass is one plain loop; their order matters, since humidity and
// plants feel the temperature of the tick before and ozone feels the new one.

import { clamp, clamp01, smoothstep } from "../../../core/math";
import { daylight, fractionalHour } from "../climate";
import type { SimContext } from "../context";
import { cellCount } from "../grid";
import { windSpeed } from "../weather/weather-step";
import { coalMW, lapseRate } from "./air-state";

/** How hard plants work in each season. */
const photosynthesisBySeason = [0.75, 1, 0.55, 0.08];

/** Bounds that keep the grids sane under any emission. */
const highestPm = 900;
const highestChem = 600;
const highestCo2 = 20000;
const lowestO2 = -7;

export function reactAir(ctx: SimContext, dt: number): void {
  const { atm, weather, hydro } = ctx.S;
  const light = daylight(fractionalHour(ctx.time()));
  // The passes return their sums and end with their loops. The JIT compiles a long loop while it first runs, and
  // falls back to slow code at every call if it then meets a statement behind the loop that it has never seen.
  hydro.lakeChem += 0.00012 * ventAndWashOut(ctx, light, dt);
  atm.humMean = weather.humMean = evaporate(ctx, light, dt) / cellCount;
  breatheAndWarm(ctx, light, dt);
  formOzone(ctx, light);
  accumulateDay(ctx, dt);
  atm.accN += dt;
}

/** What is left after a loss of `rate` times the step: close to exp(-loss), and much cheaper. */
function surviving(loss: number): number {
  return 1 / (1 + loss + 0.5 * loss * loss);
}

/** Returns the pollution that came down on the lake. */
function ventAndWashOut(ctx: SimContext, light: number, dt: number): number {
  const { weather, grids } = ctx.S;
  const { co2a, ch4a, o2a, pm, chem, cloud, rain, veg } = grids;
  const { water, lake } = ctx.G;
  const windVenting = 0.006 + 0.012 * windSpeed(weather) * (1 - 0.6 * weather.stability);
  const sunVenting = 0.13 * (1 - 0.55 * weather.stability - 0.4 * weather.sys.stab) * light;
  let intoLake = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    const kept = surviving((windVenting + sunVenting * (1 - 0.6 * cloud[cell])) * dt);
    co2a[cell] *= kept;
    ch4a[cell] *= kept;
    o2a[cell] *= kept;

    const falling = rain[cell];
    const washout = falling > 0 ? (0.32 * Math.sqrt(falling) * (0.6 + 0.12 * falling)) / (1 + 0.04 * falling) : 0;
    const pmLeft = surviving((0.004 + 0.022 * veg[cell] + 0.008 * water[cell] + washout) * dt);
    const chemLeft = surviving((0.012 + 0.01 * veg[cell] + 0.9 * washout) * dt);
    if (lake[cell] > 0) intoLake += (chem[cell] * (1 - chemLeft) + 0.1 * pm[cell] * (1 - pmLeft)) * lake[cell];
    pm[cell] *= kept * pmLeft;
    chem[cell] *= kept * chemLeft;
  }
  return intoLake;
}

/** Returns the sum of the humidity over all cells. */
function evaporate(ctx: SimContext, light: number, dt: number): number {
  const { weather, grids } = ctx.S;
  const { hum, temp, soil, veg, rain } = grids;
  const { water } = ctx.G;
  const airMass = weather.sys.hum;
  let sum = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    const warmth = clamp01((temp[cell] + 2) / 30);
    const evaporation = (0.03 * water[cell] + 0.012 * soil[cell] * (0.3 + veg[cell])) * warmth * (0.4 + light);
    const change = evaporation - 0.012 * rain[cell] + (airMass - hum[cell]) * 0.05;
    const now = clamp(hum[cell] + change * dt, 0.05, 1);
    hum[cell] = now;
    sum += now;
  }
  return sum;
}

/** Plants and temperature share a pass because both hang on how moist the soil is. */
function breatheAndWarm(ctx: SimContext, light: number, dt: number): void {
  const { weather, grids, atm, emis } = ctx.S;
  const { co2a, o2a, temp, cloud, soil, veg, vegH, fire } = grids;
  const { elev, heatBase, industry, water } = ctx.G;
  const { temp: valleyTemp, cloudCover } = weather;
  const photosynthesis = photosynthesisBySeason[ctx.time().season];
  const respiration = 0.45 + 0.55 * photosynthesis;
  const urbanHeat = 0.6 + 0.7 * (1 - light);
  const wasteHeat = 0.9 * (1 + (0.012 * (coalMW(emis) + emis.dcHeatMW)) / 3);
  // Water follows the season, not the hour.
  const waterPull = (weather.seasonMean + atm.bg.dT + weather.tOff - valleyTemp) * 0.45;
  const rate = Math.min(1, dt);
  for (let cell = 0; cell < cellCount; cell++) {
    const plants = veg[cell];
    const before = temp[cell];
    let growth = 0;
    let sunHeat = 0;
    if (light > 0) {
      const moist = soil[cell] < 0.35 ? smoothstep(0.08, 0.35, soil[cell]) : 1;
      const unwilted = before > 33 ? 1 - smoothstep(33, 42, before) : 1;
      growth = light * (1 - 0.5 * cloud[cell]) * photosynthesis * moist * vegH[cell] * unwilted;
      sunHeat = light * (1.6 * (1 - moist) * (1 - water[cell]) - 1.5 * plants * moist - 3 * (cloud[cell] - cloudCover));
    }
    const co2 = co2a[cell] + (1.3 * respiration - 7 * growth) * plants * dt;
    const o2 = o2a[cell] + (0.01 * growth - 0.0018 * respiration) * plants * dt;
    co2a[cell] = co2;
    o2a[cell] = o2;
    // Not `clamp`: choosing between a module's constant and a fresh number boxes the number, in every cell.
    if (co2 > highestCo2) co2a[cell] = highestCo2;
    if (o2 < lowestO2) o2a[cell] = lowestO2;

    const ground = heatBase[cell] * urbanHeat + industry[cell] * wasteHeat + water[cell] * waterPull + 6 * fire[cell];
    const target = valleyTemp - lapseRate * elev[cell] + ground + sunHeat;
    temp[cell] = before + (target - before) * rate;
  }
}

/** Sun on hot air makes ozone, the more the dirtier the air. None of it lasts into the next tick. */
function formOzone(ctx: SimContext, light: number): void {
  const { oz, temp, cloud, pm, chem } = ctx.S.grids;
  oz.fill(0);
  if (light <= 0) return;
  for (let cell = 0; cell < cellCount; cell++) {
    if (temp[cell] <= 24) continue;
    const sun = light * (1 - 0.6 * cloud[cell]);
    oz[cell] = 1.6 * (temp[cell] - 24) * sun * (0.35 + Math.min(1.6, (pm[cell] + chem[cell]) / 70));
  }
}

/** Adds the tick to the day's sums, and only then caps the pollution. */
function accumulateDay(ctx: SimContext, dt: number): void {
  const { grids, atm } = ctx.S;
  const { pm, chem, oz, temp, soil, accAqi, accT, accSoil, tMax, tMin } = grids;
  const background = atm.bg.aqi;
  for (let cell = 0; cell < cellCount; cell++) {
    const smoke = pm[cell];
    const fumes = chem[cell];
    const degrees = temp[cell];
    accAqi[cell] += (background + smoke + fumes + oz[cell]) * dt;
    accT[cell] += degrees * dt;
    accSoil[cell] += soil[cell] * dt;
    if (degrees > tMax[cell]) tMax[cell] = degrees;
    if (degrees < tMin[cell]) tMin[cell] = degrees;
    if (smoke > highestPm) pm[cell] = highestPm;
    if (fumes > highestChem) chem[cell] = highestChem;
  }
}
