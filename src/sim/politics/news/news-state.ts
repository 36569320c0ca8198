// The records of the press: what was published, what the news desk remembers, and the newspaper.

import type { LedgerView, NewsDesk, NewsItem } from "../../../api/news";

export interface NewsRecords {
  /** Oldest first. */
  news: NewsItem[];
  newsState: NewsState;
  ledger: LedgerState;
  /** Names of firms and people that have changed, in the order in which they are replaced. */
  renames?: [former: string, current: string][];
}

export type AlertName = "smog_town" | "smog_farm" | "heat" | "brownout" | "drought" | "unemp";
export type MilestoneName = "co2" | "o2" | "ch4" | "dT" | "forest" | "herd";

export interface NewsState {
  nextId: number;
  /** The day on which `count` items were published. */
  day: number;
  count: number;
  /** The day on which each cooldown key was last used. */
  keys: Record<string, number>;
  /** The alerts that are raised. */
  flags: Partial<Record<AlertName, boolean>> & {
    /** The housing builder's first start was reported. */
    crestFirst?: boolean;
    /** How many of its steps the lake has fallen. */
    lakeIdx?: number;
  };
  /** The highest step reported of each. */
  milestones: Partial<Record<MilestoneName, number>>;
  /** Admissions since midnight; far below zero once the clinic has been in the news. */
  hospToday: number;
  /** The day of the last story about a citizen. */
  lastHuman: number;
  /** The mayor's approval at the last weekly poll. */
  lastPoll?: number;
}

export interface LedgerState extends Pick<LedgerView, "status" | "subscribers" | "trust" | "buried" | "softened"> {
  v: number;
  /** "independent", "player" or a firm's id. */
  owner: string;
  /** The firm's name, or "you". */
  ownerName: string | null;
  /** The day of the last change of owner. */
  soldDay: number;
  editor: string;
  reporters: Record<NewsDesk, string>;
  /** The candidate last endorsed. */
  endorsed: string | null;
  /** The last 60 open days. */
  hist: { day: number; subs: number; trust: number }[];
}

/** The newspaper's lot, which is also the id of its firm. */
export const ledgerLot = "es_n1";
export const ledgerName = "The Dazediraz Ledger";

export function newNewsState(): NewsState {
  return { nextId: 1, day: 1, count: 0, keys: {}, flags: {}, milestones: {}, hospToday: 0, lastHuman: 0 };
}
