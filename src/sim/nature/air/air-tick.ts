// What holds for every cell of one tick, worked out once before the passes over the grid. The passes read nothing
// else of the weather: its records change their shape as systems come and go, and each change would throw away the
// compiled code of a loop that touches them.

import { clamp, clamp01, positivePart } from "../../../core/math";
import { seasons } from "../../../core/time";
import { daylight, fractionalHour } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import { cellSize } from "../../kernel/grid";
import type { WeatherState } from "../weather/weather-state";
import { windSpeed } from "../weather/weather-step";
import { coalMW } from "./air-state";

/** How hard plants work in each season. */
const photosynthesisBySeason = [0.75, 1, 0.55, 0.08];

/** Its numbers start as NaN: a field that starts as 0 changes the shape of the record with its first fraction. */
export class AirTick {
  /** Its length in game hours. */
  dt = Number.NaN;
  /** The sun's strength above the clouds, 0 to 1. */
  light = Number.NaN;

  /** Cells that the free wind moves the air. */
  shiftX = Number.NaN;
  shiftZ = Number.NaN;
  /** How much of the wind blows against the west and the north wall, 0 to 1. */
  westward = Number.NaN;
  northward = Number.NaN;
  /** The share of a cell's air that it trades with each neighbour. */
  mixing = Number.NaN;
  /** How well a still, stable sky holds smoke on the valley's floor, 0 to 1. */
  trapping = Number.NaN;

  /** The weather system's cloud cover, humidity, and rain in mm an hour under full cloud. */
  systemCloud = Number.NaN;
  systemHum = Number.NaN;
  systemRain = Number.NaN;
  /** How far the noise pattern moves a cell's cloud from the system's. */
  patchiness = Number.NaN;
  /** A hot summer afternoon, on which humid cells storm by themselves. */
  thundery = false;

  /** Shares of the air that go upward in an hour: by the wind, and by the sun under a clear sky. */
  windVenting = Number.NaN;
  sunVenting = Number.NaN;
  photosynthesis = Number.NaN;
  backgroundAqi = Number.NaN;

  /** The weather's own temperature and cloud cover, from which each cell's departs. */
  valleyTemp = Number.NaN;
  cloudCover = Number.NaN;
  /** Degrees added for each unit of a cell's `heatBase`, `industry` and `water`. */
  urbanHeat = Number.NaN;
  wasteHeat = Number.NaN;
  waterPull = Number.NaN;
}

const reused = new AirTick();

/** The same record every time: it holds until the next call. */
export function readAirTick(ctx: SimContext, dt: number): Readonly<AirTick> {
  const { weather, atm, emis } = ctx.S;
  const { sys, stability } = weather;
  const time = ctx.time();
  const hour = fractionalHour(time);
  const speed = windSpeed(weather);
  const tick = reused;
  tick.dt = dt;
  tick.light = daylight(hour);

  tick.shiftX = (weather.vx * ctx.ADV * dt) / cellSize;
  tick.shiftZ = (weather.vz * ctx.ADV * dt) / cellSize;
  tick.westward = westwardShare(weather);
  tick.northward = northwardShare(weather);
  tick.mixing = clamp((0.05 + 0.3 * (1 - stability) + 0.07 * speed) * dt, 0, 0.21);
  tick.trapping = sys.stab * (1 - clamp01(speed / 3.5));

  tick.systemCloud = sys.cloud;
  tick.systemHum = sys.hum;
  tick.systemRain = sys.rain * (0.55 + 0.45 * (1 - weather.drought));
  // A half-covered sky is the most broken one.
  tick.patchiness = (1.05 * (1 - Math.abs(2 * sys.cloud - 1) ** 1.5) + 0.22) * 1.6;
  tick.thundery = time.season === seasons.summer && hour > 12 && hour < 20 && weather.temp > 26;

  tick.windVenting = 0.006 + 0.012 * speed * (1 - 0.6 * stability);
  tick.sunVenting = 0.13 * (1 - 0.55 * stability - 0.4 * sys.stab) * tick.light;
  tick.photosynthesis = photosynthesisBySeason[time.season];
  tick.backgroundAqi = atm.bg.aqi;

  tick.valleyTemp = weather.temp;
  tick.cloudCover = weather.cloudCover;
  tick.urbanHeat = 0.6 + 0.7 * (1 - tick.light);
  tick.wasteHeat = 0.9 * (1 + (0.012 * (coalMW(emis) + emis.dcHeatMW)) / 3);
  // Water follows the season, not the hour.
  tick.waterPull = (weather.seasonMean + atm.bg.dT + weather.tOff - weather.temp) * 0.45;
  return tick;
}

/** How much of the wind blows toward the west wall, 0 to 1. */
export function westwardShare(weather: WeatherState): number {
  return positivePart(-weather.vx) / (windSpeed(weather) + 1e-6);
}

export function northwardShare(weather: WeatherState): number {
  return positivePart(-weather.vz) / (windSpeed(weather) + 1e-6);
}
