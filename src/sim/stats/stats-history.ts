// What is kept of each day: the short lists behind the weekly figures, and a snapshot for the charts.

import type { SnapshotFigure, SnapshotGrowthFigure, StatsSnapshot } from "../../api/stats";
import { finiteOr, meanOf, roundTo } from "../../core/math";
import type { SimContext } from "../kernel/context";
import { spots } from "../kernel/geography";
import { sampleGrid } from "../kernel/grid";
import { pushCapped } from "../kernel/helpers";
import { townAqiPoints } from "../nature/air/sampling";
import { newStatsAcc } from "./stats-state";

const historyDays = 400;
/** A day on which the town's air was worse than this in any hour is a day of smog. */
const smogAqi = 150;

// biome-ignore format: list
const figures: readonly SnapshotFigure[] = [
  "population", "employed", "unemployment", "avgWage", "foodPrice", "cpi", "avgHealth", "avgMood", "gdp",
  "powerDemandMW", "powerSupplyMW", "renewableShare", "globalCO2", "globalCH4", "globalO2", "globalAQI", "tempAnomaly",
  "forestCover", "cropYieldIndex", "lakeLevel", "approval", "budget", "townAQI7", "farmAQI7", "smogDays14",
  "powerPrice", "commuters", "hospitalized",
];
// biome-ignore format: list
const growthFigures: readonly SnapshotGrowthFigure[] = [
  "vacancy", "lotsBuilt", "businesses", "industries", "mineStage", "arrivals7", "departures7", "housingCapacity",
];
const species = ["deer", "rabbits", "birds", "butterflies", "bees", "fish"] as const;

/** The fields of a snapshot, all numbers. */
export const snapshotKeys = ["day", ...figures, "townAQIMax", ...growthFigures, ...species, "rain", "tmax"] as const;

/** At midnight, once the day's mean air is final. */
export function rollOverStats({ S: state }: SimContext): void {
  const { grids, statsAcc } = state;
  pushCapped(state.dailyTown, meanOf(townAqiPoints.map(([x, z]) => sampleGrid(grids.aqiDay, x, z))), 14);
  pushCapped(state.dailyFarm, sampleGrid(grids.aqiDay, ...spots.farm), 14);
  pushCapped(state.dailySmog, statsAcc.townMax > smogAqi ? 1 : 0, 14);
  pushCapped(state.dailyHosp, statsAcc.hosp, 7);
  pushCapped(state.dailyHeatHosp, statsAcc.heatHosp, 7);
  state.statsAcc = newStatsAcc();
}

export function recordStatsHistory({ S: state }: SimContext, day: number): void {
  const { stats, weather } = state;
  const weatherDay = weather.history.at(-1);
  const snapshot: StatsSnapshot = {
    day,
    ...rounded(stats, figures, 4),
    townAQIMax: roundTo(state.dailyTown.at(-1) ?? stats.townAQI, 1),
    ...rounded(stats, growthFigures, 3),
    ...rounded(state.wildlife, species, 3),
    rain: weatherDay?.rain ?? 0,
    tmax: weatherDay?.max ?? weather.temp,
  };
  pushCapped(state.statsHistory, snapshot, historyDays);
}

/** A figure that is not known yet is 0. */
function rounded<Key extends string>(
  source: Partial<Record<NoInfer<Key>, number>>,
  keys: readonly Key[],
  places: number,
) {
  return Object.fromEntries(keys.map((key) => [key, roundTo(finiteOr(source[key]), places)])) as Record<Key, number>;
}
