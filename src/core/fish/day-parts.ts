// The angler's calendar: the part of the day that an hour lies in, and the year of a day.

import { daysPerYear } from "../time";
import { dayParts } from "./legends";

/** One of `dayParts`. */
export function timeOfDayBand(hour: number): number {
  if (hour < 5 || hour >= 20) return dayParts.night;
  return hour < 8 ? dayParts.dawn : hour < 17 ? dayParts.day : dayParts.dusk;
}

export function yearOfDay(day: number): number {
  return Math.floor((day - 1) / daysPerYear) + 1;
}
