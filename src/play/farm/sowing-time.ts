// Whether a crop that is sown now lives to be harvested. It is grown ahead, hour by hour and by its own rules, in the
// weather that the time of year brings.
import type { CropId, FarmSim } from "../../api/farm";
import type { Point } from "../../core/geometry";
import { twoPi } from "../../core/math";
import { makeRng } from "../../core/rng";
import { hoursPerDay, timeAt } from "../../core/time";
import { seasonalMeanTemp } from "../../sim/common/climate";
import { type GrowingAir, growCrop, growingHour } from "./crop-growth";
import { newTile, type PlantedTile } from "./tiles";

/** Whatever has not ripened by then was sown too late. */
const longestDays = 14;
const usualAir: GrowingAir = { temp: 0, cloud: 0.4, rain: 0, aqi: 40, co2: 420 };
/** Degrees between a clear day's mean and its warmest and coldest hours: it is the clear nights that kill. */
const usualSwing = 6;
const warmestHour = 15;
/** Today's odd weather fades within a few days. */
const hoursToFade = 48;
const tendedMoisture = 0.6;

export function canRipen(crop: CropId, [x, z]: Point, sim: Pick<FarmSim, "time" | "sampleAir" | "economy">): boolean {
  const now = Math.floor(sim.time.totalHours);
  const oddity = sim.sampleAir(x, z).temp - usualTemp(now);
  const hardy = sim.economy.hardySeeds;
  const noDraws = makeRng(0);
  // Whether it will be a giant is never asked.
  const tile: PlantedTile = { ...newTile(x, 0, z, tendedMoisture), crop, giant: -1 };
  for (let ahead = 1; ahead <= longestDays * hoursPerDay && tile.health > 0; ahead++) {
    const { hour, season } = timeAt(now + ahead);
    const air = { ...usualAir, temp: usualTemp(now + ahead) + oddity * Math.exp(-ahead / hoursToFade) };
    growCrop(tile, air, growingHour(hour, season, hardy), noDraws);
    if (tile.growth >= 1) return tile.health > 0;
  }
  return false;
}

function usualTemp(totalHours: number): number {
  const timeOfDay = Math.cos((twoPi * ((totalHours % hoursPerDay) - warmestHour)) / hoursPerDay);
  return seasonalMeanTemp(1 + totalHours / hoursPerDay) + usualSwing * timeOfDay;
}
