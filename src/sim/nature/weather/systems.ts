// Which weather system follows which, and what each is like. Drought lengthens the highs and thins the fronts;
// warming brings storms and extremes. The order of the draws is behaviour: every later day depends on it.

import type { WeatherSystemType } from "../../../api/weather";
import { clamp01, positivePart, twoPi } from "../../../core/math";
import type { Rng } from "../../../core/rng";
import { seasons } from "../../../core/time";
import { weightedPick } from "../../kernel/helpers";
import type { WeatherState, WeatherSystem } from "./weather-state";

/** What a new system is rolled for. */
export interface Climate {
  season: number;
  /** Degrees of global warming. */
  warming: number;
  /** 0 to 1. */
  drought: number;
}

type Weights = [easterly: number, high: number, front: number, storm: number, westerly: number];

/** Toward the west and a little north: from the power plant over the town to the farm. */
const prevailingHeading = Math.PI + 0.3;
const towardNorth = -Math.PI / 2;

export function newWeatherState(rng: Rng): WeatherState {
  const mildSpring: Climate = { season: seasons.spring, warming: 0, drought: 0 };
  const heading = Math.PI + 0.4;
  // Every town opens on the same fair east wind; only the humidity and the stability stay as rolled.
  const sys: WeatherSystem = {
    ...rollWeatherSystem(rng, "westerly", mildSpring),
    ...{ type: "easterly", phi0: heading, phi1: heading, speed: 4, cloud: 0.35, rain: 0, tempOff: 0, dur: 30 },
  };
  const next = rollWeatherSystem(rng, sys.type, mildSpring);
  // biome-ignore format: table
  return {
    sys, queue: [next, rollWeatherSystem(rng, next.type, mildSpring)],
    vx: -4, vz: 0.4, pvx: -4, pvz: 0.4, nDir: 0, nSpd: 0, nTemp: 0, tOff: 0,
    cloudCover: 0.35, rainRate: 0, humMean: 0.6, cloudMean: 0.3, fog: 0, condition: "clear",
    temp: 8, seasonMean: 8, tempAnom: 0, stability: 0, cloudOffX: 0, cloudOffZ: 0,
    drought: 0, dryDays: 0, heatDays: 0, heatwave: false, smogAlert: false,
    todayMax: -99, todayMin: 99, todayRain: 0, yMax: 12, yMin: 4, yRain: 0, history: [],
    lightning: 0, snowCm: 0, snowing: false,
  };
}

export function rollWeatherSystem(rng: Rng, previous: WeatherSystemType, climate: Climate): WeatherSystem {
  const type = weightedPick(rng, transitionWeights(previous, climate));
  const traits = rollers[type](rng, climate);
  return { type, age: 0, ...traits, dur: Math.round(traits.dur) };
}

/** How likely each type is to follow `previous`. */
export function transitionWeights(previous: WeatherSystemType, climate: Climate): [WeatherSystemType, number][] {
  const [easterly, high, front, storm, westerly] = baseWeights(previous, climate);
  const winter = climate.season === seasons.winter;
  return [
    ["easterly", easterly],
    ["high", high * (winter ? 1.2 : 1)],
    ["front", front * (climate.season === seasons.autumn ? 1.35 : 1)],
    ["storm", storm * (winter ? 0.5 : 1) * (1 + 8 * extremeFactor(climate))],
    ["westerly", westerly],
  ];
}

function baseWeights(previous: WeatherSystemType, { season, warming, drought }: Climate): Weights {
  const dry = 1 + 1.4 * drought + 0.35 * positivePart(warming);
  const wet = 1 - 0.55 * drought;
  const summer = season === seasons.summer;
  switch (previous) {
    case "easterly":
      return [0.18, 0.34 * dry, 0.38 * wet, summer ? 0.09 : 0.03, 0.06];
    case "high":
      return [0.42, 0.1 * dry * (summer ? 1.4 : 1), 0.4 * wet, summer ? 0.1 : 0.02, 0.06];
    case "front":
      return [0.3, 0.08, 0.06 * wet, 0.08, 0.55];
    case "storm":
      return [0.2, 0.05, 0.2, 0.02, 0.55];
    case "westerly":
      return [0.58, 0.32 * dry, 0.1 * wet, 0.02, 0.04];
    default:
      return [1, 0, 0, 0, 0];
  }
}

/** 0 in today's climate, 1 from 1.6 degrees of warming. */
function extremeFactor(climate: Climate): number {
  return clamp01(climate.warming / 1.6);
}

type Traits = Omit<WeatherSystem, "type" | "age">;

const rollers: Record<WeatherSystemType, (rng: Rng, climate: Climate) => Traits> = {
  easterly: rollEasterly,
  high: rollHigh,
  front: rollFront,
  storm: rollStorm,
  westerly: rollWesterly,
};

function rollEasterly(rng: Rng): Traits {
  const dur = rng.range(22, 60);
  const heading = prevailingHeading + 0.28 * rng.gauss();
  return {
    dur,
    phi0: heading,
    phi1: heading,
    speed: rng.range(3, 6.2),
    cloud: rng.range(0.2, 0.55),
    rain: rng.chance(0.35) ? rng.range(0.2, 0.8) : 0,
    tempOff: rng.gauss(),
    hum: 0.62,
    stab: 0.35,
  };
}

function rollHigh(rng: Rng, climate: Climate): Traits {
  const dur = rng.range(36, 100) * (1 + 0.7 * climate.drought + 0.2 * positivePart(climate.warming));
  const heading = rng.range(0, twoPi);
  const high: Traits = {
    dur,
    phi0: heading,
    phi1: heading + 1.2 * rng.gauss(),
    speed: rng.range(0.5, 2.1),
    cloud: rng.range(0, 0.16),
    rain: 0,
    tempOff: rollClearSkyOffset(rng, climate),
    hum: 0.42 - 0.12 * climate.drought,
    stab: 0.88,
  };
  return { ...high, ...rollExtreme(rng, climate, high) };
}

function rollClearSkyOffset(rng: Rng, { season, drought }: Climate): number {
  if (season === seasons.summer) return rng.range(2.5, 5.5) + 1.4 * drought;
  return season === seasons.winter ? -rng.range(2, 5.5) : rng.range(0.8, 3.2);
}

/** What changes when a high turns into a heat dome, a cold snap or a late frost; most often nothing. */
function rollExtreme(rng: Rng, climate: Climate, { tempOff, dur }: Traits): Partial<Traits> {
  const factor = extremeFactor(climate);
  const summer = climate.season === seasons.summer;
  const winter = climate.season === seasons.winter;
  if (!rng.chance((summer || winter ? 0.8 : 0.4) * factor)) return {};
  if (summer) return { extreme: "heat", tempOff: tempOff + rng.range(2, 5.5) * factor, dur: dur * 1.3 };
  if (winter) return { extreme: "cold", tempOff: tempOff - rng.range(6, 14) * factor };
  return { extreme: "frost", tempOff: -rng.range(5, 10) * factor };
}

function rollFront(rng: Rng, climate: Climate): Traits {
  return {
    dur: rng.range(12, 30),
    phi0: towardNorth + 0.3 * rng.gauss() - 0.35,
    phi1: 0.3 * rng.gauss(),
    speed: rng.range(4.8, 8.8),
    cloud: rng.range(0.78, 1),
    rain: rng.range(0.7, 2.4) * (1 + 0.3 * extremeFactor(climate)),
    tempOff: -rng.range(0.8, 3),
    hum: 0.86,
    stab: 0.1,
  };
}

function rollStorm(rng: Rng, climate: Climate): Traits {
  return {
    dur: rng.range(5, 14),
    phi0: towardNorth + 0.6 * rng.gauss(),
    phi1: -Math.PI / 4 + 0.5 * rng.gauss(),
    speed: rng.range(8, 12) + rng.range(0, 3) * extremeFactor(climate),
    cloud: 1,
    rain: rng.range(3, 8.5) * (1 + 0.5 * extremeFactor(climate)),
    tempOff: -rng.range(2.5, 5),
    hum: 0.95,
    stab: 0,
  };
}

function rollWesterly(rng: Rng): Traits {
  const dur = rng.range(14, 36);
  const heading = 0.32 * rng.gauss();
  return {
    dur,
    phi0: heading,
    phi1: heading,
    speed: rng.range(3.5, 7),
    cloud: rng.range(0.1, 0.3),
    rain: 0,
    tempOff: rng.range(0.8, 2.8),
    hum: 0.34,
    stab: 0.3,
  };
}
