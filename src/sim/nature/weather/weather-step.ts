// The weather from tick to tick. `weatherStep` eases wind, cloud and temperature toward the current system; the air
// step then makes rain of them; `snowStep` and `weatherCondition` sum up what came of it.

import type { WeatherCondition } from "../../../api/weather";
import { planeLength } from "../../../core/geometry";
import { clamp, clamp01, lerp, positivePart, roundTo, smoothstep, twoPi } from "../../../core/math";
import { hoursPerDay, seasonOfDay, seasons } from "../../../core/time";
import { daylight, fractionalHour, seasonalMeanTemp } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import { cellSize } from "../../kernel/grid";
import { ouStep, pushCapped } from "../../kernel/helpers";
import { rollWeatherSystem } from "./systems";
import type { WeatherState } from "./weather-state";

const smogAlertAqi = 150;
const historyDays = 60;

export function weatherStep(ctx: SimContext, dt: number): void {
  const { weather } = ctx.S;
  weather.sys.age += dt;
  if (weather.sys.age >= weather.sys.dur) beginNextSystem(ctx);

  weather.nDir = ouStep(weather.nDir, 0, 0.35, 0.22, dt, ctx.rngW);
  weather.nSpd = ouStep(weather.nSpd, 0, 0.5, 0.55, dt, ctx.rngW);
  weather.nTemp = ouStep(weather.nTemp, 0, 0.12, 0.45, dt, ctx.rngW);

  easeWind(weather, ctx.time().totalHours, dt);
  weather.cloudCover = lerp(weather.cloudCover, weather.sys.cloud, Math.min(1, dt / 2));
  weather.tOff = lerp(weather.tOff, weather.sys.tempOff, Math.min(1, dt / 8));
  const cloudCellsPerWind = ((ctx.ADV * dt) / cellSize) * 0.8;
  weather.cloudOffX = boundedDrift(weather.cloudOffX + weather.vx * cloudCellsPerWind);
  weather.cloudOffZ = boundedDrift(weather.cloudOffZ + weather.vz * cloudCellsPerWind);
  updateTemperature(ctx);

  const night = 1 - daylight(fractionalHour(ctx.time()));
  const calm = smoothstep(3, 0.5, windSpeed(weather));
  weather.stability = clamp01(weather.sys.stab * (0.45 + 0.55 * night) + 0.25 * calm * night);
  weather.lightning = clamp01(weather.lightning + (weather.sys.type === "storm" ? 0.5 : -1) * dt);
}

export function snowStep(ctx: SimContext, dt: number): void {
  const { weather } = ctx.S;
  const { temp, rainRate } = weather;
  weather.snowing = rainRate > 0.12 && temp < 1.2;
  if (weather.snowing) weather.snowCm += rainRate * dt * (temp < -4 ? 1.4 : 1);
  if (temp > 0) {
    const sun = daylight(fractionalHour(ctx.time())) * (1 - weather.cloudCover);
    const melt = 0.13 * temp + 0.35 * sun + (weather.snowing ? 0 : 0.1 * rainRate);
    weather.snowCm = positivePart(weather.snowCm - melt * dt);
  }
  weather.snowCm = ctx.time().season === seasons.summer ? 0 : Math.min(60, weather.snowCm);
}

/** Names the weather in a word, and moves the fog. */
export function weatherCondition(ctx: SimContext): void {
  const { weather } = ctx.S;
  const aqi = ctx.townAqi();
  const prev = weather.condition;
  weather.condition = conditionOf(weather, aqi);
  weather.smogAlert = aqi > smogAlertAqi;
  weather.fog = clamp01(lerp(weather.fog, fogTarget(weather, aqi, fractionalHour(ctx.time())), 0.2));
  if (weather.condition !== prev) ctx.emit("weather", { condition: weather.condition, prev });
}

/** At midnight: files the day that ended, and judges drought and heatwave. */
export function closeWeatherDay(ctx: SimContext): void {
  const { weather, hydro } = ctx.S;
  const { day } = ctx.time();
  const { todayMax: max, todayMin: min, todayRain: rain } = weather;
  weather.yMax = max;
  weather.yMin = min;
  weather.yRain = rain;
  pushCapped(
    weather.history,
    { day: day - 1, max: roundTo(max, 1), min: roundTo(min, 1), rain: roundTo(rain, 1), cond: weather.condition },
    historyDays,
  );

  weather.dryDays = rain > 2 ? 0 : weather.dryDays + 1;
  weather.drought = clamp01(0.75 * smoothstep(0.34, 0.14, hydro.soilMean) + 0.35 * smoothstep(6, 18, weather.dryDays));
  weather.heatDays = max >= Math.max(29, seasonalMeanTemp(day) + 10.5) ? weather.heatDays + 1 : 0;
  weather.heatwave = weather.heatDays >= 2;

  weather.todayMax = -99;
  weather.todayMin = 99;
  weather.todayRain = 0;
}

/** m/s at the last tick. */
export function windSpeed(weather: WeatherState): number {
  return planeLength(weather.vx, weather.vz);
}

/** Half the difference between a day's warmest and coldest hour: widest under a clear, still sky. */
export function dailySwing(cloud: number, stab: number): number {
  return 5.2 * (1 - 0.55 * cloud) * (1 + 0.25 * stab);
}

function beginNextSystem(ctx: SimContext): void {
  const { weather, atm } = ctx.S;
  const { sys: ended, drought } = weather;
  const [next, ...waiting] = weather.queue;
  // The system rolled now begins in about two days.
  const climate = { season: seasonOfDay(ctx.time().day + 2), warming: atm.bg.dT, drought };
  weather.sys = next;
  weather.queue = [...waiting, rollWeatherSystem(ctx.rngW, (waiting.at(-1) ?? ended).type, climate)];
  if (next.type === "high" && drought > 0.5) next.dur = Math.round(next.dur * (1 + 0.3 * drought));
  ctx.onSystemChange?.(ended, next);
}

function easeWind(weather: WeatherState, totalHours: number, dt: number): void {
  const { sys } = weather;
  const heading = lerp(sys.phi0, sys.phi1, clamp01(sys.age / Math.max(1, sys.dur))) + weather.nDir;
  // A system builds up over its first three hours and fades over its last hour and a half.
  const strength = smoothstep(0, 3, sys.age) * smoothstep(0, 3, sys.dur - sys.age + 1.5);
  const gust = sys.type === "storm" ? 1.5 * Math.sin(3.1 * totalHours) : 0;
  const speed = clamp(sys.speed * (0.75 + 0.25 * strength) + weather.nSpd + gust, 0.15, 13);
  const rate = Math.min(1, dt / 2.5);
  weather.pvx = weather.vx;
  weather.pvz = weather.vz;
  weather.vx = lerp(weather.vx, Math.cos(heading) * speed, rate);
  weather.vz = lerp(weather.vz, Math.sin(heading) * speed, rate);
}

/** Years of east wind must not carry the noise to coordinates where it loses precision. */
function boundedDrift(cells: number): number {
  return Math.abs(cells) > 100000 ? cells % 10000 : cells;
}

function updateTemperature(ctx: SimContext): void {
  const { weather, atm } = ctx.S;
  const time = ctx.time();
  const warmestHour = 15;
  const timeOfDay = Math.cos((twoPi * (fractionalHour(time) - warmestHour)) / hoursPerDay);
  weather.seasonMean = seasonalMeanTemp(time.day + time.hour / hoursPerDay);
  weather.tempAnom = atm.bg.dT + weather.tOff + weather.nTemp;
  weather.temp = weather.seasonMean + dailySwing(weather.cloudCover, weather.sys.stab) * timeOfDay + weather.tempAnom;
  weather.todayMax = Math.max(weather.todayMax, weather.temp);
  weather.todayMin = Math.min(weather.todayMin, weather.temp);
}

function conditionOf(weather: WeatherState, aqi: number): WeatherCondition {
  const { rainRate } = weather;
  if (weather.sys.type === "storm" && rainRate > 2) return "storm";
  if (rainRate > 0.35) return weather.snowing ? "snow" : "rain";
  if (aqi > smogAlertAqi) return "smog";
  if (weather.heatwave) return "heatwave";
  if (weather.drought > 0.55 && rainRate < 0.2) return "drought";
  return weather.cloudCover > 0.62 ? "cloudy" : "clear";
}

/** Mist in damp, still air, mostly by night and in the morning; and the haze of heavy smog. */
function fogTarget(weather: WeatherState, aqi: number, hour: number): number {
  const damp = clamp01((weather.humMean - 0.72) * 3.2);
  const still = smoothstep(3.5, 0.8, windSpeed(weather));
  const mist = damp * still * (hour < 10 || hour > 21 ? 1 : 0.2) * (0.4 + 0.6 * weather.stability);
  return mist + clamp01((aqi - 120) / 250) * 0.35;
}
