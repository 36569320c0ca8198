// Reading the air at a point: the background plus what the grids hold there.

import type { AirSample } from "../../../api/weather";
import type { Point } from "../../../core/geometry";
import { clamp, clamp01, finiteOr, positivePart, smoothstep } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cellIndex, sampleGrid, valleyCentre } from "../../kernel/grid";
import type { SimState } from "../../kernel/state";
import { wallSlowdown } from "./advection";
import { northwardShare, westwardShare } from "./air-tick";

/** Where the town's air is measured. */
// biome-ignore format: table
export const townAqiPoints: readonly Point[] = [
  [516, 463], [541, 475], [516, 499], [541, 499], [498, 492], [498, 536], [516, 537],
  [556, 549], [581, 537], [598, 466], [598, 492], [598, 526], [598, 551],
];

/** The top of the AQI scale. */
export const highestAqi = 500;

/** The AQI at a point, not capped. */
export function aqiAt({ grids, atm }: SimState, x: number, z: number): number {
  return atm.bg.aqi + sampleGrid(grids.pm, x, z) + sampleGrid(grids.chem, x, z) + sampleGrid(grids.oz, x, z);
}

/**
 * A plain mean over the points, each with the same weight. The values come from aqiAt without a
 * cap, so one point above the scale's top counts in full.
 */
export function townAqi(state: SimState): number {
  let sum = 0;
  for (const point of townAqiPoints) sum += aqiAt(state, point[0], point[1]);
  return sum / townAqiPoints.length;
}

/**
 * Fills the sample it is given and returns that same object. A caller that wants to keep an
 * earlier reading must not pass it in again; with none passed, a new one is made for each call.
 */
export function sampleAir(ctx: SimContext, pointX: number, pointZ: number, out = blankSample()): AirSample {
  const { grids, atm, weather } = ctx.S;
  // A coordinate that is not a finite number falls back to the valley's centre, each axis by
  // itself.
  const x = finiteOr(pointX, valleyCentre);
  const z = finiteOr(pointZ, valleyCentre);
  out.pm = sampleGrid(grids.pm, x, z);
  out.chem = sampleGrid(grids.chem, x, z);
  // The smog below is worked out from this capped value, so it has to be set first. pm and chem
  // stay without the background.
  out.aqi = clamp(atm.bg.aqi + out.pm + out.chem + sampleGrid(grids.oz, x, z), 0, highestAqi);
  out.o2 = clamp(atm.bg.o2 + sampleGrid(grids.o2a, x, z), 5, 22);
  out.co2 = Math.max(150, atm.bg.co2 + sampleGrid(grids.co2a, x, z));
  out.ch4 = Math.max(0.1, atm.bg.ch4 + sampleGrid(grids.ch4a, x, z));
  out.temp = sampleGrid(grids.temp, x, z);
  out.humidity = clamp01(sampleGrid(grids.hum, x, z));
  out.cloud = clamp01(sampleGrid(grids.cloud, x, z));
  out.rain = positivePart(sampleGrid(grids.rain, x, z));
  // Up to an AQI of 55 only fog counts. From 320 up the smoke gives 0.9, and a fog of 0.5 would
  // bring it to 1.05, which is cut to 1.
  out.smog = clamp01(0.9 * smoothstep(55, 320, out.aqi) + 0.3 * weather.fog);
  out.soil = sampleGrid(grids.soil, x, z);

  const slowdown = wallSlowdown(ctx.G, cellIndex(x, z), westwardShare(weather), northwardShare(weather));
  // The wind is fetched anew before it is scaled; scaling what a reused sample still held would
  // slow it again at every reading.
  out.wind = ctx.windLerp(out.wind);
  out.wind.x *= slowdown;
  out.wind.z *= slowdown;
  return out;
}

function blankSample(): AirSample {
  // biome-ignore format: table
  return {
    aqi: 0, o2: 0, co2: 0, ch4: 0, temp: 0, humidity: 0, cloud: 0, rain: 0, wind: { x: 0, z: 0 }, smog: 0, soil: 0,
    pm: 0, chem: 0,
  };
}
