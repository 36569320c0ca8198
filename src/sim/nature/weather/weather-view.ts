// The weather as the game reads it: the view of the moment, and the forecast.

import type { ForecastDay, WeatherSystemType, WeatherView, Wind } from "../../../api/weather";
import { planeLength } from "../../../core/geometry";
import { clamp01, lerp } from "../../../core/math";
import { hoursPerDay } from "../../../core/time";
import { seasonalMeanTemp, windCompass, windWord } from "../../common/climate";
import type { SimContext } from "../../kernel/context";
import { type SimState, tickHours } from "../../kernel/state";
import type { WeatherSystem } from "./weather-state";
import { dailySwing } from "./weather-step";

const systemLabels: Record<WeatherSystemType, string> = {
  easterly: "steady east wind",
  high: "high pressure",
  front: "a rain front",
  storm: "a storm",
  westerly: "dry west wind",
};

/** The wind between the last two ticks' winds, so that smoke and grass do not jump at every tick. */
export function windLerp({ weather, t, tick }: SimState, out: Wind = { x: 0, z: 0 }): Wind {
  const intoTick = clamp01((t - tick * tickHours) / tickHours);
  out.x = lerp(weather.pvx, weather.vx, intoTick);
  out.z = lerp(weather.pvz, weather.vz, intoTick);
  return out;
}

/** A record for `fillWeatherView`: the game reads the weather many times a frame, so one record is reused. */
export function makeWeatherView(): WeatherView {
  // biome-ignore format: table
  return {
    wind: { x: 0, z: 0 }, cloudCover: 0, rainRate: 0, fog: 0, condition: "clear", tempAnomaly: 0, temp: 0, humidity: 0,
    system: "easterly", systemLabel: "", windFrom: "E", windSpeed: 0, heatwave: false, arctic: false, drought: 0, smogAlert: false,
    stability: 0, lightning: 0, snowCm: 0, snowing: false,
  };
}

export function fillWeatherView(state: SimState, view: WeatherView): WeatherView {
  const { weather } = state;
  const wind = windLerp(state, view.wind);
  view.cloudCover = weather.cloudCover;
  view.rainRate = weather.rainRate;
  view.fog = weather.fog;
  view.condition = weather.condition;
  view.tempAnomaly = weather.tempAnom;
  view.temp = weather.temp;
  view.humidity = weather.humMean;
  view.system = weather.sys.type;
  view.systemLabel = systemLabels[weather.sys.type];
  view.arctic = weather.sys.extreme === "cold";
  view.windFrom = windCompass(wind.x, wind.z);
  view.windSpeed = planeLength(wind.x, wind.z);
  view.heatwave = weather.heatwave;
  view.drought = weather.drought;
  view.smogAlert = weather.smogAlert;
  view.stability = weather.stability;
  view.lightning = weather.lightning;
  view.snowCm = weather.snowCm;
  view.snowing = weather.snowing;
  return view;
}

/** Today by the current system; tomorrow by the next one, unless the current one lasts past tomorrow's noon. */
export function forecast(ctx: SimContext): [ForecastDay, ForecastDay] {
  const { sys, queue } = ctx.S.weather;
  const { day, hour } = ctx.time();
  const warming = ctx.S.atm.bg.dT;
  const tomorrow = sys.dur - sys.age > hoursPerDay - hour + 12 ? sys : queue[0];
  return [forecastDay(sys, day, warming), forecastDay(tomorrow, day + 1, warming)];
}

function forecastDay(system: WeatherSystem, day: number, warming: number): ForecastDay {
  const { type, rain, stab, speed, phi0, tempOff } = system;
  const mean = seasonalMeanTemp(day) + warming;
  const swing = dailySwing(system.cloud, stab);
  const hi = mean + swing + tempOff;
  const lo = mean - swing + 0.6 * tempOff;
  const dir = windWord(Math.cos(phi0) * speed, Math.sin(phi0) * speed);
  const sky = winterSkyText(system, hi, lo) ?? skyText(system);
  return { type, hi, lo, sky, wind: windText(speed, dir), rain, stab, speed, dir, extreme: system.extreme ?? null };
}

function skyText({ type, rain, cloud }: WeatherSystem): string {
  switch (type) {
    case "storm":
      return "thunderstorms and damaging gusts";
    case "front":
      return rain > 3 ? "heavy rain" : "rain";
    case "high":
      return cloud < 0.08 ? "clear skies" : "mostly sunny";
    case "westerly":
      return "dry and breezy";
    case "easterly":
      if (rain > 0) return "scattered showers";
      return cloud > 0.45 ? "cloudy spells" : "sun and cloud";
  }
}

/** The words for rain that will fall as snow, or null when it will not. */
function winterSkyText({ type, rain }: WeatherSystem, hi: number, lo: number): string | null {
  if (hi < 2.5 && (rain > 0 || type === "storm")) {
    if (type === "storm") return "a blizzard: heavy snow and damaging gusts";
    if (type === "front") return rain > 3 ? "heavy snow" : "snow";
    return "snow flurries";
  }
  return lo < 0.5 && type === "front" ? "rain turning to snow" : null;
}

function windText(speed: number, dir: string): string {
  if (speed < 2.2) return "light and variable winds";
  if (speed > 7) return `strong ${dir} wind`;
  return `${speed > 4.5 ? "brisk" : "moderate"} ${dir} wind`;
}
