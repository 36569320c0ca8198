// The town's life over the years, and what its people say about it: births and deaths, floods, and gossip.

export interface SimTownLife {
  readonly people: PeopleView;
  /** 0.25 to 4. Above 1 people age faster; at any rate the odds of births and deaths follow it. */
  setAgeRate(rate: number): void;
  /** What a citizen says to the player in passing, if anything. It changes nothing in the town. */
  greet(citizenId: number): Greeting | null;
  /** Gives the town something to talk about. */
  gossip<Kind extends BuzzKind>(kind: Kind, details: BuzzDetails[Kind]): void;
  /** Somebody caught the player in their kitchen: they and the other grown-ups of the house think less of them. */
  caughtTrespassing(catcherId: number, otherIds: readonly number[]): void;
  /** Moves the fine from the player, who may be left with less than nothing, to the town's budget. */
  fineTrespasser(dollars: number): void;
  /** A citizen pays a grocer from their savings, which may go below zero. */
  payGrocer(citizenId: number, firmId: string, dollars: number): void;
  /** A name and a line on what they do and how they stand with the player; `female` picks gendered words. */
  whoIs(id: number, female?: boolean | null): { name: string; line: string } | null;
}

/** `cold` marks the grunt of somebody who dislikes the player. */
export interface Greeting {
  text: string;
  warm?: boolean;
  cold?: boolean;
}

/** What each kind of gossip tells. */
export interface BuzzDetails {
  /** The last word of the species, and a size such as "4-pound". */
  fish: { what: string; lb: string };
  legend: { name: string };
  derby: { name: string };
  fair: { what: string; record?: boolean };
  /** A record buck's points, or else the kind of record. */
  game: { points?: number; what?: string };
  /** Of the player. */
  engaged: { name: string; cid: number };
  married: { name: string; cid: number };
  baby: { name: string };
  /** The householder who caught the player in the kitchen, and a possessive such as "the neighbours'". */
  trespass: { name: string; label: string };
  death: { name: string; age: number; cid: number };
  election: { mayor: string; flipped: boolean; playerWon: boolean };
  /** Among the townspeople. */
  tbaby: { name: string; family: string; parents: number[] };
  tengaged: { a: number; b: number; names: string };
  twed: { a: number; b: number; names: string };
}

export type BuzzKind = keyof BuzzDetails;

export type BuzzEntry<Kind extends BuzzKind = BuzzKind> = {
  [Each in Kind]: { kind: Each; day: number } & BuzzDetails[Each];
}[Kind];

/** The counts are totals since the start. */
export interface PeopleView {
  ageRate: number;
  births: number;
  deaths: number;
  /** Graduates who stayed in the valley, and who left it. */
  stayed: number;
  left: number;
  retired: number;
  /** Residents under 18, to 39, to 66, to 79, and older. */
  ages: number[];
  funeral: FuneralCounts & { status: FuneralHomeStatus; pending: number };
  /** `recent` graves come newest first. */
  cemetery: { status: CemeteryStatus; plots: number; used: number; outOfTown: number; recent: Grave[] };
  /** `boarded` counts the homes that are boarded up now. */
  floods: { risk: number; last: FloodEvent | null; count: number; damage: number; boarded: number };
  /** The last five, newest first. */
  estates: EstateEntry[];
  /** Oldest first. */
  chronicle: readonly ChronicleEntry[];
  years: readonly YearRecord[];
  start: TownAtStart;
}

export type FuneralHomeStatus = "none" | "building" | "open";
export type CemeteryStatus = "none" | "approved" | "open";
export type FuneralKind = "crypt" | "cremation" | "burial";
export type FuneralCounts = Record<"services" | "cremations" | "burials" | "crypts", number>;

export interface Grave {
  name: string;
  age: number;
  /** The day. */
  died: number;
  cause: string;
  crypt: boolean;
}

/** What somebody left behind. */
export interface EstateEntry {
  day: number;
  name: string;
  age: number;
  cause: string;
  /** Their savings, before the funeral was paid. */
  estate: number;
  heir: string | null;
  /** A sentence on the family home, or "". */
  note: string;
  kind: FuneralKind;
}

export interface FloodEvent {
  day: number;
  /** Severity, 0.25 to 1. */
  sev: number;
  /** How many it reached, and how many of the homes were boarded up. */
  homes: number;
  firms: number;
  boarded: number;
  /** The repairs that were paid for, in dollars. */
  damage: number;
  cause: "the lake over its banks" | "three days of heavy rain";
  /** Logging upstream made it worse. */
  logged: boolean;
}

/** A year's births, deaths, and graduates who stayed and who left. */
export type YearCounts = Record<"births" | "deaths" | "stayed" | "left", number>;

/** The town at the end of a year. */
export interface YearRecord extends YearCounts {
  year: number;
  pop: number;
  aqi: number;
  /** Fractions: of the labour force, of the first forest, of the voters. */
  unemp: number;
  forest: number;
  approval: number;
  /** In ppm. */
  co2: number;
  mayor: string;
  budget: number;
}

export interface TownAtStart {
  day: number;
  pop: number;
  forest: number;
  co2: number;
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
