// The autumn fair: the year's best specimen of each crop against the valley's old-timers. A class is named by its crop.

export interface SimFair {
  readonly fair: FairView;
  /** Null for a crop that has no class at the fair. */
  fairOp(op: "specimen", specimen: FairSpecimen): FairEntryResult | null;
}

/** A harvested crop's measure. */
export interface FairSpecimen {
  crop: string;
  v: number;
  giant?: boolean;
}

export interface FairEntryResult {
  /** The player's best this year. */
  best: boolean;
  /** The first of its class this year. */
  first: boolean;
  /** Above the valley record. */
  record: boolean;
  /** The measure with its unit. */
  label: string;
  /** The class's name. */
  what: string;
}

/** The player's best of a class since the last judging. */
export interface FairEntry {
  v: number;
  day: number;
  giant: boolean;
}

/** The best that the valley has seen. */
export interface FairRecord {
  v: number;
  who: string;
  /** A number such as 1974 from before the player came, then a text such as "Year 2". */
  year: number | string;
  player?: boolean;
}

export interface FairClassResult {
  crop: string;
  /** The player's place from 1, and measure; 0 and null without an entry. */
  place: number;
  v: number | null;
  winner: string;
  winV: number;
  /** How many competed. */
  n: number;
  /** Dollars, when the player placed. */
  prize?: number;
  /** The winner set a valley record. */
  record?: boolean;
}

export interface FairResults {
  year: number;
  classes: FairClassResult[];
  /** Dollars won in all. */
  prize: number;
}

export interface NewFairRecord {
  crop: string;
  who: string;
  v: number;
  /** The beaten record, in words. */
  was: string;
  player: boolean;
}

export interface FairEvent extends FairResults {
  records: NewFairRecord[];
}

export type Ribbons = Record<"blue" | "red" | "white", number>;

export interface FairClassView {
  crop: string;
  what: string;
  unit: string;
  entry: (FairEntry & { label: string }) | null;
  record: FairRecord & { label: string };
}

export interface FairView {
  next: { year: number; daysAway: number };
  today: boolean;
  /** This year's fair is over. */
  judged: boolean;
  /** The judging's hour, and its day of autumn. */
  hour: number;
  day: number;
  classes: FairClassView[];
  /** The last six fairs, newest first. */
  results: FairResults[];
  /** Since the start. */
  ribbons: Ribbons;
  prizes: number;
}
