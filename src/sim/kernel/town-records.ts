import type { Firm, LotState, MacroView, MineralPitView } from "../../api/economy";
import type { NewsItem } from "../../api/news";
import type { Citizen } from "../../api/people";
import type { TownStats } from "../../api/sim";

export interface TownRecords {
  power: { peakToday: number; shortageHoursToday: number };
  growth: TownGrowth;
  firms: Record<string, Firm>;
  townhall: Employer;
  farmJob: Employer;
  citizens: Citizen[];
  stats: TownStats;
  /** Today's hospital admissions, and those among them that heat caused. */
  statsAcc: { hosp: number; heatHosp: number };
  logging: LoggingState;
  macro: MacroCycle;
  westridge: MineralPitView;
  /** The share of homes that burn wood; known from the first midnight on. */
  heating?: { woodShare: number };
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

/** News of the food supply, queued during the day. */
export interface TradePost extends Pick<NewsItem, "headline" | "body" | "severity"> {
  key: string;
  cooldown: number;
}
