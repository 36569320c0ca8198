// The records of the economy, the people and the government, as far as the core reads or writes them.
// A module that owns one of them takes its type into its own folder and widens it there.

import type { Firm, LotState, MacroView, MineralPitView, MineView, TruckView } from "../../api/economy";
import type { Citizen } from "../../api/people";
import type { NewsItem, Project } from "../../api/politics";
import type { TownStats } from "../../api/sim";

export interface TownRecords {
  power: { peakToday: number; shortageHoursToday: number };
  growth: TownGrowth;
  mine: MineView;
  trucks: TruckView[];
  /** The id of the next truck. */
  truckSeq: number;
  gov: Government;
  projects: Record<string, Project>;
  firms: Record<string, Firm>;
  townhall: Employer;
  farmJob: Employer;
  citizens: Citizen[];
  news: NewsItem[];
  newsState: { hospToday: number };
  stats: TownStats;
  /** Today's hospital admissions, and those among them that heat caused. */
  statsAcc: { hosp: number; heatHosp: number };
  logging: LoggingState;
  macro: MacroCycle;
  westridge: MineralPitView;
  /** The share of homes that burn wood; known from the first midnight on. */
  heating?: { woodShare: number };
  wild?: { protect: { ridge?: boolean } };
}

export interface MacroCycle extends MacroView {
  /** The day on which the last boom or recession began. */
  lastShock: number;
}

export interface TownGrowth {
  /** The road groups opened so far. */
  roads: string[];
  lots: Record<string, LotState>;
  /** What the industrial lots give off in an hour; `co2` is in ppm, `co2t` in tonnes. */
  sources: { x: number; z: number; pm: number; chem: number; co2: number; co2t: number; ch4: number }[];
  /** A recycling plant is open. */
  recyclingOn?: boolean;
  /** A fire station is built. */
  fireDept?: boolean;
}

export interface Government {
  mayor: string;
  mayorParty: "growth" | "green" | "player";
  nextElectionDay: number;
  /** Those in force, with the day of enactment. */
  laws: { id: string; since: number }[];
  /** The town has committed itself to replanting the world's forests. */
  worldReforest?: boolean;
}

export interface Bill {
  id: string;
}

/** A firm, the town hall or the player's farm. */
export interface Employer {
  id: string;
  name: string;
}

/** The timber company's work in the woods. */
export interface LoggingState {
  status: string;
  treesCutTotal: number;
  perDay: number;
  /** The trees that it may cut, and those of them that stand. */
  forest0: number;
  forestLeft: number;
  /** It has leased the forestry hills. */
  leased?: boolean;
  /** Its crews replant what they cut. */
  replant?: boolean;
}

/** One hour's power, in MW. */
export type DispatchResult = Record<"coal" | "exp" | "imp" | "short" | "demand" | "renew", number>;

/** What the households earned and paid in a day, in dollars. */
export interface DailyTally {
  wages: number;
  tax: number;
}

export interface NewsOptions {
  /** Items of one key share a cooldown, in days. */
  key?: string;
  cooldown?: number;
  /** Posted even past the day's limit. */
  force?: boolean;
}

/** News of the food supply, queued during the day. */
export interface TradePost extends Pick<NewsItem, "headline" | "body" | "severity"> {
  key: string;
  cooldown: number;
}
