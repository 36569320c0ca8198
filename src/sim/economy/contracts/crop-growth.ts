// How long a crop will take in the coming weather, as the grocer reckons it when she sets a deadline.

import type { CropId } from "../../../core/items/crops";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, finiteOr } from "../../../core/math";
import { seasonOfDay, seasons, simDay } from "../../../core/time";
import { seasonalMeanTemp } from "../../common/climate";
import type { SimContext } from "../../kernel/context";

/** How slowly a crop grows against a carrot, and its temperatures in degrees C. */
type CropWindow = readonly [divisor: number, min: number, optimumLow: number, optimumHigh: number, max: number];
type GrocersCrop = Exclude<CropId, "sunflower" | "flower">;

// biome-ignore format: table
export const cropTempWindows: Readonly<Record<string, CropWindow>> = {
  carrot: [1, 1, 6, 22, 31],
  wheat: [3, 6, 12, 24, 34],
  potato: [3.5, 7, 12, 24, 32],
  pumpkin: [5, 10, 16, 29, 37],
  corn: [4.5, 10, 18, 30, 38],
  tomato: [4, 10, 18, 29, 35],
  strawberry: [4, 4, 12, 24, 32],
  bean: [3.5, 8, 16, 28, 35],
} satisfies Record<GrocersCrop, CropWindow>;

const daysLookedAhead = 56;
const fewestDays = 7;
const spareDays = 3;

/** How well a temperature suits a crop, 0 to 1. */
export function tempWindowFactor(temp: number, [, min, optimumLow, optimumHigh, max]: CropWindow): number {
  if (temp < optimumLow) return clamp01((temp - min) / (optimumLow - min));
  return temp <= optimumHigh ? 1 : clamp01((max - temp) / (max - optimumHigh));
}

/** From 7 to 59 days. */
export function estimateGrowthDays(ctx: SimContext, crop: string): number {
  const { weather, farm } = ctx.S;
  const window = ownValue(cropTempWindows, crop) ?? cropTempWindows.carrot;
  const [divisor, min, , , max] = window;
  const today = simDay(ctx);
  const aqi = finiteOr(ctx.aqiAt(farm.fieldCenter));
  const smog = aqi < 80 ? 1 : Math.max(0.25, 1 - (aqi - 80) / 260);
  const anomaly = clamp(weather.tempAnom, -3, 3);
  const deviation = clamp(weather.temp - seasonalMeanTemp(today) - anomaly, -8, 8);

  let growth = 0;
  for (let ahead = 0; ahead < daysLookedAhead; ahead++) {
    const day = today + ahead;
    // Today's odd weather fades within a few days.
    const temp = seasonalMeanTemp(day) + anomaly + deviation * Math.exp(-ahead / 2);
    if (temp < Math.max(5, min + 2) || temp >= max) continue;
    const light = seasonOfDay(day) === seasons.winter ? 0.45 : 1;
    growth += (0.59 * 0.75 * (0.15 + 0.85 * tempWindowFactor(temp, window)) * smog * light) / divisor;
    if (growth >= 1) return Math.max(fewestDays, ahead + 1 + spareDays);
  }
  return daysLookedAhead + spareDays;
}
