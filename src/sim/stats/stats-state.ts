// The town's figures, the day's counters, and the short lists behind the 7-day and 14-day figures.

import type { StatsSnapshot, TownStats } from "../../api/stats";

export interface StatsRecords {
  stats: TownStats;
  /** Today's highest hourly AQI in town, its hospital admissions, and those among them that heat caused. */
  statsAcc: { townMax: number; hosp: number; heatHosp: number };
  /** Up to 400 days, oldest first. */
  statsHistory: StatsSnapshot[];
  /** The last 14 days: the mean AQI of town and farm, and 1 for a day of smog. */
  dailyTown: number[];
  dailyFarm: number[];
  dailySmog: number[];
  /** The admissions of the last seven days. */
  dailyHosp: number[];
  dailyHeatHosp: number[];
}

export function newStatsRecords(): StatsRecords {
  // biome-ignore format: table
  return {
    stats: assumedStats(), statsAcc: newStatsAcc(), statsHistory: [],
    dailyTown: [], dailyFarm: [], dailySmog: [], dailyHosp: [], dailyHeatHosp: [],
  };
}

export function newStatsAcc(): StatsRecords["statsAcc"] {
  return { townMax: 0, hosp: 0, heatHosp: 0 };
}

/** What the founding goes by until the town is first counted; the first prices are set for 105 people. */
function assumedStats(): TownStats {
  // biome-ignore format: table
  return {
    townAQI: 40, farmAQI: 25, plantAQI: 0, townAQI7: 40, farmAQI7: 25, smogDays14: 0,
    population: 105, labor: 0, employed: 0, commuters: 0, unemployment: 0.05, avgWage: 0, occupancy: 0.9, elderly: 0,
    avgHealth: 0, avgMood: 0, avgLeaning: 0.1, hospitalized: 0, hospital7: 0, heatHosp7: 0, heatDeaths: 0, deathsTotal: 0,
    foodPrice: 1, cpi: 1, gdp: 0, approval: 0, budget: 0, mineStage: 0, dcUtil: 0,
    powerDemandMW: 0, powerSupplyMW: 0, renewableShare: 0, powerPrice: 0, shortageMW: 0, coalMW: 0,
    globalCO2: 0, globalCH4: 0, globalO2: 0, globalAQI: 0, tempAnomaly: 0, worldEmissions: 1,
    forestCover: 1, cropYieldIndex: 1, lakeLevel: 0,
    wildlife: { deer: 0, rabbits: 0, birds: 0, butterflies: 0, bees: 0, fish: 0 },
  };
}
