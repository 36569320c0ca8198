// Cloud and rain over each cell. The weather system says how much; a noise pattern that drifts with the wind says
// where; the valley's walls lift the air that blows against them and wring more out of it.

import { clamp01, smoothstep } from "../../../core/math";
import { seasons } from "../../../core/time";
import { fractionalHour } from "../climate";
import type { SimContext } from "../context";
import { cellCount, makeGrid } from "../grid";
import { fillValueNoise } from "../noise";
import type { NoiseCache } from "./air-state";
import { northwardShare, westwardShare } from "./transport";

/** mm an hour. */
const heaviestRain = 40;

export function formCloudAndRain(ctx: SimContext, dt: number): void {
  const { weather } = ctx.S;
  const time = ctx.time();
  const hour = fractionalHour(time);
  const thundery = time.season === seasons.summer && hour > 12 && hour < 20 && weather.temp > 26;
  const noise = currentNoise(ctx, thundery);

  let cloudSum = formCloud(ctx, noise.cloud, dt);
  let rainSum = 0;
  if (weather.sys.rain > 0) rainSum = rainFromSystem(ctx);
  else ctx.S.grids.rain.fill(0);
  if (thundery) {
    raiseThunderCells(ctx, noise.convection);
    cloudSum = sumOf(ctx.S.grids.cloud);
    rainSum = sumOf(ctx.S.grids.rain);
  }
  weather.cloudMean = cloudSum / cellCount;
  weather.rainRate = rainSum / cellCount;
  weather.todayRain += weather.rainRate * dt;
}

/** The patterns move on once a game hour; that of thunder cells is laid out only when it is needed. */
function currentNoise(ctx: SimContext, withConvection: boolean): NoiseCache {
  const { atm, weather, tick, seed } = ctx.S;
  if (tick % 4 === 0 || !atm.noiseAt) atm.noiseAt = [weather.cloudOffX, weather.cloudOffZ, tick];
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
function formCloud(ctx: SimContext, noise: Float32Array, dt: number): number {
  const { weather, grids } = ctx.S;
  const { cloud, hum } = grids;
  const { edgeW, edgeN } = ctx.G;
  const cover = weather.sys.cloud;
  // A half-covered sky is the most broken one.
  const patchiness = (1.05 * (1 - Math.abs(2 * cover - 1) ** 1.5) + 0.22) * 1.6;
  const westLift = 0.9 * westwardShare(weather);
  const northLift = 0.9 * northwardShare(weather);
  const rate = Math.min(1, dt / 0.75);
  let sum = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    const lift = edgeW[cell] * westLift + edgeN[cell] * northLift;
    const target = clamp01(cover + (noise[cell] - 0.5) * patchiness + (hum[cell] - 0.6) * 0.5 + lift * 0.25 * cover);
    const now = cloud[cell] + (target - cloud[cell]) * rate;
    cloud[cell] = now;
    sum += now;
  }
  return sum;
}

/** Returns the sum of the rain over all cells. */
function rainFromSystem(ctx: SimContext): number {
  const { weather, grids } = ctx.S;
  const { rain, cloud, hum } = grids;
  const { edgeW, edgeN } = ctx.G;
  const strength = weather.sys.rain * (0.55 + 0.45 * (1 - weather.drought));
  const westLift = 0.9 * westwardShare(weather);
  const northLift = 0.9 * northwardShare(weather);
  let sum = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    const lift = edgeW[cell] * westLift + edgeN[cell] * northLift;
    const falling = strength * smoothstep(0.42, 0.95, cloud[cell]) * (0.6 + 0.8 * hum[cell]) * (1 + lift);
    rain[cell] = Math.min(heaviestRain, falling);
    sum += rain[cell];
  }
  return sum;
}

/** On a hot summer afternoon humid cells storm by themselves, whatever the system brings. */
function raiseThunderCells(ctx: SimContext, noise: Float32Array): void {
  const { rain, cloud, hum } = ctx.S.grids;
  for (let cell = 0; cell < cellCount; cell++) {
    if (hum[cell] <= 0.58) continue;
    rain[cell] = Math.min(heaviestRain, rain[cell] + 12 * smoothstep(0.66, 0.86, noise[cell]) * (hum[cell] - 0.55));
    if (noise[cell] > 0.72 && cloud[cell] < 0.8) cloud[cell] = 0.8;
  }
}

function sumOf(grid: Float32Array): number {
  let sum = 0;
  for (let cell = 0; cell < cellCount; cell++) sum += grid[cell];
  return sum;
}
