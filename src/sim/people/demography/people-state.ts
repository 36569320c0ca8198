// The town's record of its own life: births and deaths, funerals and graves, floods, years and the chronicle.

import type {
  CemeteryStatus,
  ChronicleEntry,
  EstateEntry,
  FloodEvent,
  FuneralCounts,
  FuneralHomeStatus,
  FuneralKind,
  Grave,
  TownAtStart,
  YearCounts,
  YearRecord,
} from "../../../api/town-life";

export interface PeopleRecords {
  people: PeopleState;
}

/** The counts are totals since the start. */
export interface PeopleState extends YearCounts {
  v: number;
  /** 0.25 to 4. */
  ageRate: number;
  /** Deaths of old age. */
  naturalDeaths: number;
  retired: number;
  funeral: FuneralState;
  cemetery: CemeteryState;
  floods: FloodState;
  /** Oldest first. */
  estates: EstateEntry[];
  chronicle: ChronicleEntry[];
  years: YearRecord[];
  /** The running year (0 before the first midnight), and its counts so far. */
  lastYear: number;
  yearAcc: YearCounts;
  start: TownAtStart;
}

export interface FuneralState extends FuneralCounts {
  /** Of the funeral home. */
  status: FuneralHomeStatus;
  pending: PendingFuneral[];
  /** The day of the last one in town. */
  lastCremation: number;
}

export interface PendingFuneral {
  cid: number;
  name: string;
  lastName: string;
  age: number;
  cause: string;
  home: string;
  kind: FuneralKind;
  price: number;
  /** The days of the death and of the service. */
  day: number;
  due: number;
}

export interface CemeteryState {
  status: CemeteryStatus;
  sections: number;
  graves: Grave[];
  /** Burials for which the town had no plot. */
  outOfTown: number;
  /** The first day on which more room may be asked for again. */
  expansionAsked: number;
}

export interface FloodState {
  /** 0 to 1.5: today's, and that of the last 60 days. */
  risk: number;
  riskHist: number[];
  events: FloodEvent[];
  lastDay: number;
  damageTotal: number;
  /** What the last flood will take from everybody's mood at the next midnight. */
  moodShock: number;
}

export const plotsPerSection = 48;

export function newPeopleState(start: TownAtStart): PeopleState {
  // biome-ignore format: table
  return {
    v: 1, ageRate: 1, ...noYearCounts(), naturalDeaths: 0, retired: 0,
    funeral: { status: "none", pending: [], cremations: 0, burials: 0, crypts: 0, services: 0, lastCremation: -99 },
    cemetery: { status: "none", sections: 0, graves: [], outOfTown: 0, expansionAsked: 0 },
    floods: { risk: 0, events: [], lastDay: -99, damageTotal: 0, riskHist: [], moodShock: 0 },
    estates: [], chronicle: [], years: [], lastYear: 0, yearAcc: noYearCounts(), start,
  };
}

export function noYearCounts(): YearCounts {
  return { births: 0, deaths: 0, stayed: 0, left: 0 };
}

/** Counts one for the town's life and for the running year. */
export function countLifeEvent(people: PeopleState, event: keyof YearCounts): void {
  people[event]++;
  people.yearAcc[event]++;
}

export function freePlots({ status, sections, graves }: CemeteryState): number {
  return status === "open" ? Math.max(0, plotsPerSection * sections - graves.length) : 0;
}

/** The place id of a service, or null when the family has to leave town for it. */
export function funeralPlace({ cemetery, funeral: home }: PeopleState, { kind }: PendingFuneral): string | null {
  if (kind !== "cremation" && cemetery.status === "open") return "cemetery";
  return home.status === "open" ? "funeral" : null;
}
