// Cloud and rain over each cell. The weather system says how much; a noise pattern that drifts with the wind says
// where; the valley's walls lift the air that blows against them and wring more out of it.

import { clamp01, smoothstep } from "../../../core/math";
import { easeFraction } from "../../../core/noise";
import type { SimContext } from "../../kernel/context";
import type { SimGeography } from "../../kernel/geography";
import { cellCount, makeGrid, sumOf } from "../../kernel/grid";
import { fillValueNoise } from "../../kernel/noise";
import { ticksPerHour } from "../../kernel/state";
import type { AirGrids, NoiseCache } from "./air-state";
import type { AirTick } from "./air-tick";

/** mm an hour. */
const heaviestRain = 40;
/** How much more rain a wall wrings out of a wind that blows straight against it. */
const wallLift = 0.9;

export function formCloudAndRain(ctx: SimContext, tick: Readonly<AirTick>): void {
  const { weather, grids } = ctx.S;
  const noise = currentNoise(ctx, tick.thundery);
  let cloudSum = formCloud(grids, ctx.G, noise.cloud, tick);
  let rainSum = 0;
  if (tick.systemRain > 0) rainSum = rainFromSystem(grids, ctx.G, tick);
  else grids.rain.fill(0);
  if (tick.thundery) {
    raiseThunderCells(grids, noise.convection);
    cloudSum = sumOf(grids.cloud);
    rainSum = sumOf(grids.rain);
  }
  weather.cloudMean = cloudSum / cellCount;
  weather.rainRate = rainSum / cellCount;
  weather.todayRain += weather.rainRate * tick.dt;
}

/** The patterns move on once a game hour; that of thunder cells is laid out only when it is needed. */
function currentNoise(ctx: SimContext, withConvection: boolean): NoiseCache {
  const { atm, weather, tick, seed } = ctx.S;
  atm.noiseAt ??= [weather.cloudOffX, weather.cloudOffZ, tick];
  if (tick % ticksPerHour === 0) {
    atm.noiseAt[0] = weather.cloudOffX;
    atm.noiseAt[1] = weather.cloudOffZ;
    atm.noiseAt[2] = tick;
  }
  const [offsetX, offsetZ, noiseTick] = atm.noiseAt;
  ctx.noiseCache ??= { cloud: makeGrid(), cloudTick: -1, convection: makeGrid(), convectionTick: -1 };
  const cache = ctx.noiseCache;
  if (cache.cloudTick !== noiseTick) {
    fillValueNoise(cache.cloud, -offsetX / 5.5, -offsetZ / 5.5, 5.5, seed % 1000);
    cache.cloudTick = noiseTick;
  }
  if (withConvection && cache.convectionTick !== noiseTick) {
    fillValueNoise(cache.convection, 40 - offsetX / 3, -offsetZ / 3, 3, (seed % 1000) + 7);
    cache.convectionTick = noiseTick;
  }
  return cache;
}

/** Returns the sum of the cloud over all cells. */
function formCloud(grids: AirGrids, geography: SimGeography, noise: Float32Array, tick: Readonly<AirTick>): number {
  const { cloud, hum } = grids;
  const { edgeW, edgeN } = geography;
  const { systemCloud, patchiness } = tick;
  const westLift = 0.25 * systemCloud * wallLift * tick.westward;
  const northLift = 0.25 * systemCloud * wallLift * tick.northward;
  // At the noise's mean of 0.5 and a humidity of 0.6, a cell away from the walls has just the system's cloud.
  const base = systemCloud - 0.5 * patchiness - 0.5 * 0.6;
  const rate = Math.min(1, tick.dt / 0.75);
  let sum = 0;
  for (let cell = 0; cell < cloud.length; cell++) {
    const lift = edgeW[cell] * westLift + edgeN[cell] * northLift;
    const target = clamp01(base + noise[cell] * patchiness + 0.5 * hum[cell] + lift);
    const before = cloud[cell];
    const now = before + (target - before) * rate;
    cloud[cell] = now;
    sum += now;
  }
  return sum;
}

/** Returns the sum of the rain over all cells. */
function rainFromSystem(grids: AirGrids, { edgeW, edgeN }: SimGeography, tick: Readonly<AirTick>): number {
  const { rain, cloud, hum } = grids;
  const { systemRain } = tick;
  const westLift = wallLift * tick.westward;
  const northLift = wallLift * tick.northward;
  let sum = 0;
  for (let cell = 0; cell < rain.length; cell++) {
    const lift = edgeW[cell] * westLift + edgeN[cell] * northLift;
    const thickness = easeFraction(clamp01((cloud[cell] - 0.42) * (1 / 0.53)));
    const falling = Math.min(heaviestRain, systemRain * thickness * (0.6 + 0.8 * hum[cell]) * (1 + lift));
    rain[cell] = falling;
    sum += falling;
  }
  return sum;
}

/** On a hot summer afternoon humid cells storm by themselves, whatever the system brings. */
function raiseThunderCells({ rain, cloud, hum }: AirGrids, noise: Float32Array): void {
  for (let cell = 0; cell < rain.length; cell++) {
    if (noise[cell] <= 0.66 || hum[cell] <= 0.58) continue;
    rain[cell] = Math.min(heaviestRain, rain[cell] + 12 * smoothstep(0.66, 0.86, noise[cell]) * (hum[cell] - 0.55));
    if (noise[cell] > 0.72 && cloud[cell] < 0.8) cloud[cell] = 0.8;
  }
}
