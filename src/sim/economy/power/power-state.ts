// The grid's record, and the size of what feeds it.

import type { PowerState } from "../../../api/power";

export interface PowerRecords {
  power: PowerState;
}

/** One hour's MW: burned, exported, imported, not served, wanted, and from sun and wind. */
export type DispatchResult = Record<"coal" | "exp" | "imp" | "short" | "demand" | "renew", number>;

/** Ratings in MW: the two coal units, the solar and the wind farm, and the line to the region. */
export const gridRatings = { unit1: 120, unit2: 160, solar: 36, wind: 42, imports: 35, exports: 150 } as const;

/** What a kWh costs against what it usually does. */
export function retailPowerRatio({ power }: PowerRecords): number {
  return power.retail / 0.1176;
}

export function newPowerState(): PowerState {
  // biome-ignore format: table
  return {
    demandMW: 66, supplyMW: 66, coalMW: 66, solarMW: 0, windMW: 0, importMW: 0, exportMW: 0, shortageMW: 0, localMW: 66,
    demandBy: { homes: 0, shops: 0, factory: 0, datacenter: 0, water: 0, newIndustry: 0 },
    renewableShare: 0, capacityMW: 120, coalAvailMW: 120, curtailed: false, outage: 0, outage2: 0,
    price: 47, exportPrice: 48, importPrice: 75, retail: 0.111, basePrice: 47, mc: 38, regional: 60,
    coalPrice: 72, coalNoise: 0, regionalNoise: 0, mineStrike: 0,
    peakToday: 0, peakWeek: [], shortageHoursToday: 0, shortageHoursWeek: [], lastShortageHours: 0,
    importHoursToday: 0, renewToday: 0, demandToday: 0, history: [],
  };
}
