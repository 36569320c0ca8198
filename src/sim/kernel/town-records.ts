import type { NewsItem } from "../../api/news";
import type { Citizen } from "../../api/people";

export interface TownRecords {
  citizens: Citizen[];
}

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
