// The town's news, and the newspaper that prints it.

export interface SimNews {
  /** Live, oldest first. */
  readonly news: readonly NewsItem[];
  readonly ledger: LedgerView;
}

export type NewsCategory = "business" | "city" | "environment" | "farm" | "market" | "politics" | "weather";

/** Its texts are plain text, never markup. */
export interface NewsItem {
  id: number;
  day: number;
  /** The hour of the day, with its fraction. */
  hour: number;
  category: NewsCategory;
  headline: string;
  /** May be empty. */
  body: string;
  /** 0 routine, 1 notable, 2 major, 3 critical. */
  severity: number;
  /** The byline; the radio signs only its weather. */
  by?: string | null;
  /** It tells of the player: their farm, their contracts, their ribbons. */
  own?: boolean;
  /** The town's newspaper or the radio station. */
  paper?: "Ledger" | "KMBK";
}

export type NewsDesk = "town hall" | "business" | "environment" | "farm & food" | "city desk";

/** The Dazediraz Ledger. */
export interface LedgerView {
  /** It stays "open" even when its firm has failed. */
  status: "none" | "building" | "open";
  /** "its staff", "you" or a firm's name. */
  owner: string | null;
  independent: boolean;
  subscribers: number;
  /** The readers' trust, 0.15 to 0.95. */
  trust: number;
  /** The items that its owners have kept out of print, and toned down. */
  buried: number;
  softened: number;
  editor: string;
  reporters: Readonly<Record<NewsDesk, string>>;
  /** Of its firm; 0 without one. */
  cash: number;
  profit: number;
  /** The candidate that it last endorsed. */
  endorsed: string | null;
}
