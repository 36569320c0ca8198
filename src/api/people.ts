// The townspeople as the game sees them.

import type { Point } from "../core/geometry";

export type CitizenState = "home" | "commuting" | "work" | "leisure" | "shopping" | "hospital" | "moved_away";

/** One step of a citizen's day. */
export interface AgendaEntry {
  /** Total game hours. */
  t: number;
  /** A place id. */
  dest: string;
  state: CitizenState;
}

export interface Citizen {
  /** Never used twice. */
  id: number;
  name: string;
  age: number;
  /** Place ids. */
  homeId: string;
  workId: string | null;
  locationId: string;
  /** A job title, "student", "retired" and the like. */
  role: string;
  state: CitizenState;
  /** 0 to 1. */
  health: number;
  /** Works in the valley but lives outside it. */
  commuter: boolean;
  deceased: boolean;
  /** The trip under way: the same array from its start to its end, for traffic knows a trip by it. */
  route: readonly Point[] | null;
  agenda: AgendaEntry[];
  /** What the citizen has been exposed to today; `tmax` is the highest temperature. */
  exp: { aqi: number; n: number; tmax: number; o2min: number };
  /** The mean AQI that the citizen breathed yesterday. */
  lastAqi?: number;
}

/** The town at the end of a year. */
export interface YearSummary {
  year: number;
  pop: number;
  births: number;
  deaths: number;
  stayed: number;
  left: number;
  aqi: number;
  /** Share of the first forest, 0 to 1. */
  forest: number;
  mayor: string;
}

export interface ChronicleEntry {
  day: number;
  kind: string;
  title: string;
  text: string;
  /** Severity, 0 to 3. */
  sev: number;
}

/** The town's life over the years. The counts are totals since the start. */
export interface PeopleView {
  births: number;
  deaths: number;
  /** Graduates who stayed in the valley, and who left it. */
  stayed: number;
  left: number;
  years: readonly YearSummary[];
  /** Oldest first. */
  chronicle: readonly ChronicleEntry[];
  start: { pop: number; forest: number; co2: number };
  /** How fast people age, 0.25 to 4. */
  ageRate: number;
}

/** A harvested crop's measure, entered for the autumn fair. */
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

