// The curves of the year and the day that weather, air, lake and plants all follow, and the words for a wind.

import type { CompassPoint } from "../../api/weather";
import { twoPi, wrapIndex } from "../../core/math";
import { daysPerYear, hoursPerDay, type SimTime } from "../../core/time";

/** The mean temperature of a day, which may have a fraction: 24.5 degrees on day 11, -1.2 on day 25.5. */
export function seasonalMeanTemp(day: number): number {
  const yearFraction = wrapIndex(day - 1, daysPerYear) / daysPerYear;
  // A plain cosine gives too mild a winter, so the last three tenths of the year dip below it.
  const intoDip = ((yearFraction - 0.735 + 1) % 1) / 0.3;
  const dip = intoDip < 1 ? 4.8 * Math.sin(Math.PI * intoDip) ** 1.5 : 0;
  return 14 + 10.5 * Math.cos(twoPi * (yearFraction - 0.36)) - dip;
}

/** The strength of the sun, 0 to 1: it rises at 06:00 and sets at 20:00 all year. */
export function daylight(hour: number): number {
  const hourOfDay = wrapIndex(hour, hoursPerDay);
  return hourOfDay > 6 && hourOfDay < 20 ? Math.sin((Math.PI * (hourOfDay - 6)) / 14) : 0;
}

/** The hour of the day with its minutes as a fraction. */
export function fractionalHour(time: Readonly<SimTime>): number {
  return time.hour + time.minute / 60;
}

// biome-ignore format: table
const windWords = [
  "northerly", "north-easterly", "easterly", "south-easterly", "southerly", "south-westerly", "westerly", "north-westerly",
];
const compassPoints: readonly CompassPoint[] = ["N", "NE", "E", "SE", "S", "SW", "W", "NW"];

/** Where a wind of this velocity comes from: one that blows toward -x is "easterly". */
export function windWord(vx: number, vz: number): string {
  return windWords[windOctant(vx, vz)];
}

export function windCompass(vx: number, vz: number): CompassPoint {
  return compassPoints[windOctant(vx, vz)];
}

function windOctant(vx: number, vz: number): number {
  return wrapIndex(Math.round(Math.atan2(-vx, vz) / (Math.PI / 4)), 8);
}
