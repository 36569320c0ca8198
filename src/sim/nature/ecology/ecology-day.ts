// The ecology's midnight: sums up the day's air for each cell, lets the plants answer to it, rolls for wildfire,
// and turns the day at the farm into the yields that the market's prices follow.

import { clamp, lerp, positivePart, roundTo } from "../../../core/math";
import { seasons } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { cellCount, cellIndex, makeGrid } from "../../kernel/grid";
import { ouStep, pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { cleanAir, resetDailySums, unsetMax } from "../air/air-state";
import { growVegetation } from "./vegetation";
import { rollWildfire } from "./wildfire";

export function ecologyDaily(ctx: SimContext): void {
  const meanSoil = rollUpDay(ctx.S);
  growVegetation(ctx, meanSoil);
  rollWildfire(ctx, meanSoil);
  updateYields(ctx);
  ctx.S.eco.treesToday = [];
  ctx.S.eco.treesCutToday = 0;
}

/** Turns the air step's sums into yesterday's figures, and returns each cell's mean soil moisture. */
function rollUpDay({ grids, atm }: SimState): Float32Array {
  const hours = Math.max(1e-6, atm.accN);
  const meanSoil = makeGrid();
  for (let cell = 0; cell < cellCount; cell++) {
    grids.aqiDay[cell] = grids.accAqi[cell] / hours;
    grids.tMaxDay[cell] = grids.tMax[cell] === unsetMax ? grids.temp[cell] : grids.tMax[cell];
    meanSoil[cell] = grids.accSoil[cell] / hours;
  }
  resetDailySums(grids, atm);
  return meanSoil;
}

function updateYields(ctx: SimContext): void {
  const { eco, atm } = ctx.S;
  // In winter the town eats from afar, so the local weather matters less.
  const winter = ctx.time().season === seasons.winter;
  eco.dayFactor = farmDayFactor(ctx);
  eco.regionalYield = clamp(lerp(eco.regionalYield, eco.dayFactor, winter ? 0.08 : 0.2), 0.2, 1.15);

  eco.worldYieldNoise = ouStep(eco.worldYieldNoise, 0, 0.15, 0.03, 1, ctx.rngW);
  const climateLoss = 0.07 * positivePart(atm.bg.dT - 0.4) ** 1.3 + 0.3 * positivePart(0.85 - atm.bg.ocean);
  eco.worldYield = clamp(lerp(eco.worldYield, 1 - climateLoss + eco.worldYieldNoise, 0.15), 0.3, 1.2);

  eco.cropYield = clamp(lerp(eco.worldYield, eco.regionalYield, winter ? 0.25 : 0.5), 0.2, 1.2);
  pushCapped(eco.yieldHist, roundTo(eco.cropYield, 3), 60);
}

/** How good yesterday was for a crop on the farm's field; 1 is a normal day. */
function farmDayFactor(ctx: SimContext): number {
  const { grids, hydro, weather, atm, eco } = ctx.S;
  const { season } = ctx.time();
  const cell = cellIndex(...ctx.G.spots.farm);
  const peak = grids.tMaxDay[cell];
  const moisture = 0.5 * hydro.soilMean + 0.5 * grids.soil[cell];

  const heat = 0.045 * positivePart(peak - 30) + 0.05 * positivePart(peak - 35);
  const frost = (season === seasons.spring || season === seasons.autumn) && weather.yMin < 0.5 ? 0.08 : 0;
  const drought = 2.2 * positivePart(0.3 - moisture);
  const waterlogging = (moisture > 0.88 ? 0.08 : 0) + (weather.yRain > 40 ? 0.08 : 0);
  const smog = positivePart(grids.aqiDay[cell] - 90) / 500;
  const co2Boost = clamp(0.06 * Math.log2(Math.max(0.5, atm.bg.co2 / cleanAir.co2)), 0, 0.08);
  const factor = 1 - heat - frost - drought - waterlogging - smog + co2Boost;
  return clamp(factor * (eco.pollination ?? 1), 0.15, 1.12);
}
