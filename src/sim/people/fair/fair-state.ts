// The fair's record. Entries gather all year and are cleared by the judging; records stand until they are beaten.

import type { FairEntry, FairRecord, FairResults, Ribbons } from "../../../api/fair";
import type { SimTime } from "../../../core/time";
import { seasons } from "../../../core/time";

export interface FairRecords {
  fair: FairState;
}

export interface FairState {
  v: number;
  /** By crop. */
  records: Record<string, FairRecord>;
  entries: Record<string, FairEntry>;
  /** Newest first. */
  results: FairResults[];
  /** Won since the start. */
  ribbons: Ribbons;
  prizes: number;
  /** The years of the last announcement and the last judging. */
  announced: number;
  judged: number;
  /** Specimens measured since the start. */
  picked: number;
}

/** The judging's day of autumn, and its hour. */
export const fairDay = 5;
export const fairHour = 15;

export function isFairDay({ season, dayOfSeason }: Readonly<SimTime>): boolean {
  return season === seasons.autumn && dayOfSeason === fairDay;
}
