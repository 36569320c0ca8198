// The weather's record: a chain of weather systems, and the values that ease toward the current one.

import type { WeatherCondition, WeatherExtreme, WeatherSystemType } from "../../../api/weather";

/** A spell of one kind of weather, lasting hours to days. */
export interface WeatherSystem {
  type: WeatherSystemType;
  /** Hours since it began, and whole hours that it lasts. */
  age: number;
  dur: number;
  /** Where the wind blows at its start and at its end: toward (cos phi, sin phi) in x and z. */
  phi0: number;
  phi1: number;
  /** m/s. */
  speed: number;
  /** The cloud cover that it brings, 0 to 1. */
  cloud: number;
  /** mm an hour under full cloud. */
  rain: number;
  /** Degrees above the season's curve. */
  tempOff: number;
  /** The humidity of its air, 0 to 1. */
  hum: number;
  /** How well its air traps smoke, 0 to 1. */
  stab: number;
  extreme?: WeatherExtreme;
}

export interface WeatherDay {
  day: number;
  max: number;
  min: number;
  /** mm. */
  rain: number;
  /** At the day's end. */
  cond: WeatherCondition;
}

export interface WeatherState {
  sys: WeatherSystem;
  /** The next two systems: rolled ahead so that the forecast can be right. */
  queue: WeatherSystem[];
  /** The wind in m/s now, and at the tick before. */
  vx: number;
  vz: number;
  pvx: number;
  pvz: number;
  /** Random walks added to the wind's heading and speed and to the temperature. */
  nDir: number;
  nSpd: number;
  nTemp: number;
  /** The system's `tempOff`, eased. */
  tOff: number;
  cloudCover: number;
  /** Means over the air grids, written by the air step. */
  rainRate: number;
  humMean: number;
  cloudMean: number;
  fog: number;
  condition: WeatherCondition;
  temp: number;
  seasonMean: number;
  /** `temp` less the curves of the year and the day. */
  tempAnom: number;
  stability: number;
  /** How far the cloud pattern has drifted, in cells. */
  cloudOffX: number;
  cloudOffZ: number;
  drought: number;
  /** Dry days and hot days in a row. */
  dryDays: number;
  heatDays: number;
  heatwave: boolean;
  smogAlert: boolean;
  todayMax: number;
  todayMin: number;
  todayRain: number;
  /** Yesterday's. */
  yMax: number;
  yMin: number;
  yRain: number;
  history: WeatherDay[];
  lightning: number;
  snowCm: number;
  snowing: boolean;
}
