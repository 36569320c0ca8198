// The town's headline figures, and their history by day.

export type WildlifeIndices = Record<"deer" | "rabbits" | "birds" | "butterflies" | "bees" | "fish", number>;

/** Refreshed every game hour; the slower figures at midnight. */
export interface TownStats extends HourlyStats, DailyStats, Partial<GrowthStats> {
  /** Deaths so far, by heat, by smog, by cold and in all. */
  heatDeaths: number;
  smogDeaths?: number;
  coldDeaths?: number;
  deathsTotal: number;
  contractsDone?: number;
}

export interface HourlyStats {
  townAQI: number;
  farmAQI: number;
  plantAQI: number;
  population: number;
  /** Residents of working age, and those of them with a job. */
  labor: number;
  employed: number;
  commuters: number;
  /** A fraction of the labour force. */
  unemployment: number;
  /** Dollars a day. */
  avgWage: number;
  avgHealth: number;
  avgMood: number;
  /** Of the adults; -1 green to 1 growth. */
  avgLeaning: number;
  hospitalized: number;
  /** Homes lived in, against the 35 of the old town. */
  occupancy: number;
  elderly: number;
  /** Price levels; 1 at the start. */
  foodPrice: number;
  cpi: number;
  powerDemandMW: number;
  powerSupplyMW: number;
  renewableShare: number;
  powerPrice: number;
  shortageMW: number;
  /** The world's air beyond the valley. */
  globalCO2: number;
  globalCH4: number;
  globalO2: number;
  globalAQI: number;
  tempAnomaly: number;
  worldEmissions: number;
  cropYieldIndex: number;
  /** Percent. */
  lakeLevel: number;
  approval: number;
  budget: number;
  /** 0 unless the coal mine works. */
  mineStage: number;
  wildlife: WildlifeIndices;
}

export interface DailyStats {
  /** Woodland against the start; 1 is unchanged. */
  forestCover: number;
  /** Yesterday's dollars. */
  gdp: number;
  /** Means of the last seven days. */
  townAQI7: number;
  farmAQI7: number;
  /** Days of the last 14 on which the town's AQI passed 150. */
  smogDays14: number;
  /** Hospital admissions of the last seven days, and those that heat caused. */
  hospital7: number;
  heatHosp7: number;
  dcUtil: number;
  coalMW: number;
}

/** Known once the town's growth has been summed up for the first time. */
export interface GrowthStats {
  vacancy: number;
  lotsBuilt: number;
  lotsBuilding: number;
  businesses: number;
  industries: number;
  housingCapacity: number;
  arrivals7: number;
  departures7: number;
  attractiveness: number;
}

// biome-ignore format: list
export type SnapshotFigure =
  | "population" | "employed" | "unemployment" | "avgWage" | "foodPrice" | "cpi" | "avgHealth" | "avgMood" | "gdp"
  | "powerDemandMW" | "powerSupplyMW" | "renewableShare" | "globalCO2" | "globalCH4" | "globalO2" | "globalAQI"
  | "tempAnomaly" | "forestCover" | "cropYieldIndex" | "lakeLevel" | "approval" | "budget" | "townAQI7" | "farmAQI7"
  | "smogDays14" | "powerPrice" | "commuters" | "hospitalized";
export type SnapshotGrowthFigure = Exclude<keyof GrowthStats, "lotsBuilding" | "attractiveness"> | "mineStage";

/** The figures at the end of one day. */
export interface StatsSnapshot extends Record<SnapshotFigure | SnapshotGrowthFigure, number>, WildlifeIndices {
  /** 0 for the founding. */
  day: number;
  /** The day's mean AQI in town. */
  townAQIMax: number;
  rain: number;
  tmax: number;
}
