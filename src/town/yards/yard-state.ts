// What the yards' activities and their drawing share.

import type { GameApi } from "../../api/game";
import type { SimApi } from "../../api/sim";
import { planeLength } from "../../core/geometry";
import { daysPerSeason, hoursPerDay } from "../../core/time";
import type { YardPose } from "../../worldgen/yards/yard-plan";
import type { Swings } from "./swings";
import type { YardBook } from "./yard-book";

export interface YardGame extends Pick<GameApi, "world" | "sim" | "townsfolk" | "figures" | "realT"> {
  readonly renderer: Pick<GameApi["renderer"], "eye">;
  readonly particles: Pick<GameApi["particles"], "spawn">;
}

/** The day as a yard feels it. */
export interface YardClimate {
  season: number;
  /** Of the season, 0 to 1. */
  progress: number;
  day: number;
  hour: number;
  temp: number;
  wet: boolean;
  snowing: boolean;
  snowCm: number;
  /** 0.25 to 1.4, and the wind's direction. */
  windFactor: number;
  windX: number;
  windZ: number;
}

export interface YardState {
  readonly game: YardGame;
  readonly book: YardBook;
  readonly swings: Swings;
  /** The garden spots that are being watered in this frame. */
  readonly watering: YardPose[];
  /** As of the last drawing. */
  climate: YardClimate;
}

export function yardClimate({ time, weather }: Pick<SimApi, "time" | "weather">): YardClimate {
  const { condition, temp, snowCm, wind } = weather;
  const hour = time.totalHours % hoursPerDay;
  const speed = planeLength(wind.x, wind.z);
  // biome-ignore format: table
  return {
    season: time.season, progress: (time.dayOfSeason - 1 + hour / hoursPerDay) / daysPerSeason, day: time.day, hour,
    temp, wet: condition === "rain" || condition === "storm", snowing: condition === "snow", snowCm,
    windFactor: Math.min(1.4, 0.25 + speed / 7), windX: speed > 0.05 ? wind.x / speed : 1, windZ: speed > 0.05 ? wind.z / speed : 0,
  };
}
