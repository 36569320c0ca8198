// When the player finds somebody where the guides and the journal say. The town's rules read these hours, and the texts
// name them through `hoursText`, so that what is said of a person is also what that person does.

import { clockText } from "./time";

/** Hours of the day, the last one excluded. */
export interface DayHours {
  from: number;
  until: number;
}

const townHall: DayHours = { from: 9, until: 19 };

export const meetingHours = {
  /** By the farmhouse door, each day until the player has begun. */
  mabel: { from: 6, until: 20 },
  /** In Harvest Market. */
  rosa: { from: 8, until: 18 },
  /** Behind the counter of the harbor's shops, and of every firm without hours of its own. */
  shopkeepers: { from: 8, until: 18 },
  /** The clerk and the councillors. */
  townHall,
  /** By the farmhouse door, on the days of her visit. */
  fischerVisit: { from: 8, until: 18 },
  /** Before that she sees her patients. She, the notices and the campaign's goal also call these hours the afternoon. */
  fischerAtHall: { from: 13, until: townHall.until },
} as const satisfies Record<string, DayHours>;

/** In the bed at home. Outside these hours one sleeps until they begin. */
export const napHours: DayHours = { from: 6, until: 18 };

export function isDuring({ from, until }: DayHours, hour: number): boolean {
  return hour >= from && hour < until;
}

/** "08:00–18:00". */
export function hoursText({ from, until }: DayHours): string {
  return `${clockText(from)}–${clockText(until)}`;
}

/** "08:00 and 18:00", to follow "between". */
export function betweenText({ from, until }: DayHours): string {
  return `${clockText(from)} and ${clockText(until)}`;
}
