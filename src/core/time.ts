// The game's calendar. All time is a count of game hours since day 1, 00:00: a Monday in spring.
// A season is one week and a year is four of them.

import { wrapIndex } from "./math";

/** Seconds of play at normal speed. */
export const secondsPerGameHour = 30;
/** The speeds of time that God Mode offers; 0 stops it. */
export const godTimeScales: readonly number[] = [0, 1, 4, 16, 60, 240];
export const hoursPerDay = 24;
export const daysPerSeason = 7;
export const daysPerYear = 28;
/** The beats of the town's "farmclock" event, which are the field hands' steps of work. */
export const clockStepsPerHour = 600;

/** The values of `SimTime.season`. */
export const seasons = { spring: 0, summer: 1, autumn: 2, winter: 3 } as const;
export const seasonNames = ["Spring", "Summer", "Autumn", "Winter"] as const;
const dayNames = ["Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"] as const;
export const weekdayNames = ["Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday", "Sunday"] as const;

export type SeasonName = (typeof seasonNames)[number];

/** One moment as the calendar shows it. Every field but `totalHours` is a whole number. */
export interface SimTime {
  totalHours: number;
  /** From 1. */
  day: number;
  /** 0 to 23. */
  hour: number;
  /** 0 to 59. */
  minute: number;
  /** 1 to 7. */
  dayOfSeason: number;
  /** 0 spring to 3 winter. */
  season: number;
  seasonName: SeasonName;
  /** From 1. */
  year: number;
  /** 0 is Monday. */
  dayOfWeek: number;
  dayName: (typeof dayNames)[number];
}

/** The calendar reading of a count of game hours. */
export function timeAt(totalHours: number): SimTime {
  const day = Math.floor(totalHours / hoursPerDay) + 1;
  const hoursToday = totalHours - (day - 1) * hoursPerDay;
  // The small additions keep a sum of fractions that falls just short of 07:00 from reading 06:59.
  const hour = Math.min(23, Math.floor(hoursToday + 1e-9));
  const minute = Math.min(59, Math.floor((hoursToday - hour) * 60 + 1e-6));
  const season = seasonOfDay(day);
  const dayOfWeek = wrapIndex(day - 1, dayNames.length);
  return {
    totalHours,
    day,
    hour,
    minute,
    dayOfSeason: wrapIndex(day - 1, daysPerSeason) + 1,
    season,
    seasonName: seasonNames[season],
    year: Math.floor((day - 1) / daysPerYear) + 1,
    dayOfWeek,
    dayName: dayNames[dayOfWeek],
  };
}

/** Whatever tells the time, such as the town's context. */
interface Clock {
  time(): Readonly<SimTime>;
}

export function simDay(clock: Clock): number {
  return clock.time().day;
}

/** Game hours since day 1, 00:00. */
export function simHours(clock: Clock): number {
  return clock.time().totalHours;
}

/** The season, 0 spring to 3 winter, that a day falls in. */
export function seasonOfDay(day: number): number {
  return Math.floor(wrapIndex(day - 1, daysPerYear) / daysPerSeason);
}

/** The time of day of a count of hours, as "06:30". */
export function clockText(hours: number): string {
  const hour = Math.floor(wrapIndex(hours, hoursPerDay));
  const minute = Math.floor((hours - Math.floor(hours)) * 60);
  return `${String(hour).padStart(2, "0")}:${String(minute).padStart(2, "0")}`;
}

/** The time of day in hours, to the minute: 18.5 at half past six in the evening. */
export function hourOfDay({ hour, minute }: Readonly<SimTime>): number {
  return hour + minute / 60;
}

/** The day, from 1, that a game hour falls in. */
export function dayOfHour(totalHours: number): number {
  return Math.floor(totalHours / hoursPerDay) + 1;
}

/** The game hour at which a day begins. */
export function midnightOf(day: number): number {
  return (day - 1) * hoursPerDay;
}
