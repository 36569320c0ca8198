// The one air that everybody shares: grids of what is in it, the world's background beyond the valley,
// and how hard the big emitters are running.

import type { BackgroundAir } from "../../../api/weather";
import type { SimGeography } from "../../kernel/geography";
import { gridOf, makeGrid } from "../../kernel/grid";

export interface AirGrids {
  /** CO2 and methane in ppm, and oxygen in percentage points, above the background. */
  co2a: Float32Array;
  ch4a: Float32Array;
  o2a: Float32Array;
  /** Smoke and dust, chemicals and ozone, each in AQI points. */
  pm: Float32Array;
  chem: Float32Array;
  oz: Float32Array;
  /** Humidity and cloud cover, 0 to 1. */
  hum: Float32Array;
  cloud: Float32Array;
  /** mm an hour. */
  rain: Float32Array;
  /** Degrees Celsius. */
  temp: Float32Array;
  /** Soil moisture, vegetation cover, its health, and fire, each 0 to 1. */
  soil: Float32Array;
  veg: Float32Array;
  vegH: Float32Array;
  fire: Float32Array;
  /** Sums over today's hours of AQI, temperature and soil moisture. */
  accAqi: Float32Array;
  accT: Float32Array;
  accSoil: Float32Array;
  /** Today's highest and lowest temperature. */
  tMax: Float32Array;
  tMin: Float32Array;
  /** Yesterday's mean AQI and highest temperature. */
  aqiDay: Float32Array;
  tMaxDay: Float32Array;
}

/** A point source that gives off its amounts every hour until its `hours` have run out. */
export type AdhocEmission = Record<"x" | "z" | "co2" | "ch4" | "aqi" | "o2" | "hours", number>;

/** Tonnes of CO2, AQI-point hours of smoke and of chemicals, and ppm hours of methane. */
export type EmissionTotals = Record<"co2t" | "pm" | "chem" | "ch4", number>;

export interface AtmosphereState {
  bg: BackgroundAir;
  /** The valley's CO2 in tonnes an hour, smoothed over about a day. */
  localCO2tph: number;
  emisToday: EmissionTotals;
  emisYesterday: EmissionTotals;
  adhoc: AdhocEmission[];
  humMean: number;
  /** The hours that the grids' sums cover. */
  accN: number;
  /** A random walk in the trend of the world's emissions. */
  wNoise: number;
  /** Smoke and chemicals given off in this tick. */
  tickPM: number;
  /** The clouds' drift when their pattern was last laid out, so that a loaded town lays out the same. */
  noiseAt: [offsetX: number, offsetZ: number, tick: number] | null;
}

/** How hard the big emitters run. The power grid and the firms write it every hour. */
export interface EmissionInputs {
  /** Output of the two coal units. */
  pp1MW: number;
  pp2MW: number;
  /** The share of their smoke that scrubbers remove. */
  scrub: number;
  /** Use of the factory's two lines, 0 to 1, and the share of its fumes that filters remove. */
  facUtil: number;
  fac2Util: number;
  facFilter: number;
  /** The data centre's waste heat, and the plumes of its two halls, 0 to 1. */
  dcHeatMW: number;
  dcCool: number;
  dcCool2: number;
  /** MW from its backup generators. */
  diesel: number;
  /** Its cooling water in percent of the lake a day: drawn, lost as vapour, and returned warm. */
  dcWater: number;
  dcVapor?: number;
  dcBlowdown?: number;
}

/** The patterns of cloud and of summer thunder cells, each with the tick that it was laid out for. */
export interface NoiseCache {
  cloud: Float32Array;
  cloudTick: number;
  convection: Float32Array;
  convectionTick: number;
}

/** What a source gives off in a game hour for each unit of its driver, in the units of the grids. */
// biome-ignore format: table
export const emissionCoefficients = {
  /** Metres that the air moves in a game hour for each m/s of wind. */
  ADV: 10,
  /** For a MW of coal. */
  ppCO2: 17, ppPM: 12, ppO2: -0.0045,
  /** For a factory line in full use. */
  facChem: 190, facPM: 18, facCO2: 110,
  /** For a MW of diesel. */
  dieselPM: 3.2, dieselCO2: 9, dieselO2: -0.006,
  carPM: 1.6, carCO2: 6,
  cowCH4: 0.03,
  /** For a cell in full blaze. */
  firePM: 320, fireCO2: 1400, fireO2: -1.6,
  /** For a resident's heating on a freezing day. */
  townPM: 0.08, townCO2: 0.9,
  /** The valley's usual CO2 in tonnes an hour. */
  REF_CO2_TPH: 110,
} as const;

/** The world's air before the game begins. */
export const cleanAir = { co2: 420, ch4: 1.9, o2: 20.9, aqi: 14 } as const;

/** Degrees lost with each metre of height. */
export const lapseRate = 0.065;

/** What a day's highest and lowest temperature read before its first tick. */
export const unsetMax = -99;
const unsetMin = 99;

export function newAirState(geography: SimGeography): { grids: AirGrids; atm: AtmosphereState } {
  const { town, industry, elev, water, forest0 } = geography;
  const grids: AirGrids = {
    co2a: makeGrid(),
    ch4a: makeGrid(),
    o2a: makeGrid(),
    pm: gridOf((cell) => 6 * town[cell] + 15 * industry[cell]),
    chem: makeGrid(),
    hum: makeGrid(0.6),
    cloud: makeGrid(0.3),
    rain: makeGrid(),
    temp: gridOf((cell) => 8 - lapseRate * elev[cell]),
    oz: makeGrid(),
    soil: gridOf((cell) => (water[cell] > 0.5 ? 1 : 0.52 + 0.06 * forest0[cell])),
    veg: geography.veg0.slice(),
    vegH: makeGrid(1),
    fire: makeGrid(),
    accAqi: makeGrid(),
    accT: makeGrid(),
    tMax: makeGrid(unsetMax),
    tMin: makeGrid(unsetMin),
    accSoil: makeGrid(),
    aqiDay: makeGrid(25),
    tMaxDay: makeGrid(12),
  };
  const atm: AtmosphereState = {
    bg: { ...cleanAir, dT: 0, W: 1, Wag: 1, worldForest: 1, ocean: 1, smoke: 0, dust: 0, permafrost: 0 },
    localCO2tph: emissionCoefficients.REF_CO2_TPH,
    emisToday: noEmissions(),
    emisYesterday: noEmissions(),
    adhoc: [],
    humMean: 0.6,
    accN: 0,
    wNoise: 0,
    tickPM: 0,
    noiseAt: null,
  };
  return { grids, atm };
}

export function newEmissionInputs(): EmissionInputs {
  // biome-ignore format: table
  return {
    pp1MW: 70, pp2MW: 0, scrub: 0, facUtil: 0.78, fac2Util: 0, facFilter: 0,
    dcHeatMW: 30, dcCool: 0.7, dcCool2: 0, diesel: 0, dcWater: 0.15,
  };
}

export function noEmissions(): EmissionTotals {
  return { co2t: 0, pm: 0, chem: 0, ch4: 0 };
}

/** Starts the sums and extremes of a new day. */
export function resetDailySums(grids: AirGrids, atm: AtmosphereState): void {
  grids.accAqi.fill(0);
  grids.accT.fill(0);
  grids.accSoil.fill(0);
  grids.tMax.fill(unsetMax);
  grids.tMin.fill(unsetMin);
  atm.accN = 0;
}

/** The data centre's cooling water that leaves as vapour. */
export function coolingVapour(emis: EmissionInputs): number {
  return emis.dcVapor ?? 0.75 * emis.dcWater;
}

/** The output of both coal units. */
export function coalMW(emis: EmissionInputs): number {
  return emis.pp1MW + emis.pp2MW;
}
