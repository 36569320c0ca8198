import type { Firm, MacroView } from "../../api/economy";
import type { NewsItem } from "../../api/news";
import type { Citizen } from "../../api/people";
import type { TownStats } from "../../api/sim";

export interface TownRecords {
  power: { peakToday: number; shortageHoursToday: number };
  firms: Record<string, Firm>;
  townhall: Employer;
  citizens: Citizen[];
  stats: TownStats;
  /** Today's hospital admissions, and those among them that heat caused. */
  statsAcc: { hosp: number; heatHosp: number };
  macro: MacroCycle;
}

export interface MacroCycle extends MacroView {
  /** The day on which the last boom or recession began. */
  lastShock: number;
}

/** A firm, the town hall or the player's farm. */
export interface Employer {
  id: string;
  name: string;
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
