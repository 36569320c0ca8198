// The valley's power grid. MW are means over a game hour, and prices are dollars for a MWh.

export interface PowerState {
  /** The last hour's dispatch. `localMW` is the demand that was served. */
  demandMW: number;
  supplyMW: number;
  coalMW: number;
  solarMW: number;
  windMW: number;
  importMW: number;
  exportMW: number;
  shortageMW: number;
  localMW: number;
  demandBy: Record<"homes" | "shops" | "factory" | "datacenter" | "water" | "newIndustry", number>;
  /** The share of demand that sun and wind met. */
  renewableShare: number;
  /** What is installed and not broken down. */
  capacityMW: number;
  /** What the coal units could give, after cooling, curtailment and staffing. */
  coalAvailMW: number;
  /** Coal is cut back for a smog alert. */
  curtailed: boolean;
  /** The share of this hour's coal that the local mine delivered. */
  mineShare?: number;
  /** Hours left of an outage of each unit. */
  outage: number;
  outage2: number;

  /** The local wholesale price, and the region's. */
  price: number;
  exportPrice: number;
  importPrice: number;
  /** Dollars for a kWh. */
  retail: number;
  /** What a price cap is measured against. */
  basePrice: number;
  /** The plant's marginal cost. */
  mc: number;
  regional: number;
  /** Dollars for a tonne. */
  coalPrice: number;
  coalNoise: number;
  regionalNoise: number;
  /** Days left of a strike at the coal mines outside the valley. */
  mineStrike: number;

  /** The highest demand of today, and of each of the last seven days. */
  peakToday: number;
  peakWeek: number[];
  /** Hours with a shortage: today, on each of the last seven days, and yesterday. */
  shortageHoursToday: number;
  shortageHoursWeek: number[];
  lastShortageHours: number;
  importHoursToday: number;
  /** Today's MWh of renewables used, and of demand. */
  renewToday: number;
  demandToday: number;
  /** The last 60 days. */
  history: PowerDay[];
}

export interface PowerDay {
  day: number;
  /** Mean and highest MW. */
  demand: number;
  peak: number;
  price: number;
  /** Hours. */
  shortage: number;
  /** The renewable share. */
  renew: number;
}
