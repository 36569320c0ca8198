// The one way into the news. It keeps the news readable: a subject rests after it was told, a day has only so many
// routine items, and old names give way to new ones. The newspaper has its say, and great events are chronicled.

import type { Employer, Firm } from "../../../api/firms";
import type { NewsCategory, NewsItem } from "../../../api/news";
import { ownValue } from "../../../core/json";
import { clamp, finiteOr, roundTo } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { newsByline } from "./byline";
import { addChronicle } from "./chronicle";
import { dramaticHeadline } from "./headline-words";

const mostItems = 1500;
/** Once a day has this many items, only major and forced ones follow, and the player's own. */
const dailyLimit = 8;

export interface NewsOptions {
  /** Items of one key share a cooldown, in days (3 unless given). It holds for forced items too. */
  key?: string;
  cooldown?: number;
  /** Posted even past the day's limit. */
  force?: boolean;
  /** Former names stay as they are. */
  raw?: boolean;
  about?: NewsSubject;
  /** One of `core/news-subjects.ts`: the player's page of it takes the place of an older one on the same. */
  subject?: string;
}

/**
 * Whom an item is about: the player, or a firm, which may be theirs. Their own news is posted even past the day's
 * limit, and its page comes before the town's.
 */
export type NewsSubject = "player" | (Employer & Partial<Pick<Firm, "playerOwned">>);

/** Returns null when the item was dropped: by its cooldown, by the day's limit or by the newspaper's owner. */
export function postNews(
  ctx: SimContext,
  category: NewsCategory,
  headline: string,
  body: string,
  severity = 0,
  { key, cooldown = 3, force = false, raw = false, about, subject }: NewsOptions = {},
): NewsItem | null {
  const { news, newsState: desk } = ctx.S;
  const own = about === "player" || about?.playerOwned === true;
  const { day, hour, minute } = ctx.time();
  if (desk.day !== day) {
    desk.day = day;
    desk.count = 0;
  }
  const lastUsed = key ? ownValue(desk.keys, key) : undefined;
  if (lastUsed !== undefined && day - lastUsed < cooldown) return null;
  if (!force && !own && desk.count >= dailyLimit && severity < 2) return null;

  const texts = raw ? { headline, body } : { headline: applyRenames(ctx.S, headline), body: applyRenames(ctx.S, body) };
  const byline = newsByline(ctx, category, texts.headline, texts.body, severity);
  if (byline === "buried") return null;

  if (key) desk.keys[key] = day;
  const item: NewsItem = {
    id: desk.nextId++,
    day,
    hour: roundTo(hour + minute / 60, 2),
    category,
    ...texts,
    severity: clamp(Math.trunc(finiteOr(byline.severity ?? severity)), 0, 3),
    by: byline.by,
    paper: byline.paper,
    ...(own && { own }),
  };
  if (isHistoric(item)) addChronicle(ctx, category, item.headline, item.body, item.severity);
  desk.count++;
  pushCapped(news, item, mostItems);
  ctx.emit("news", subject ? { ...item, subject } : item);
  return item;
}

/** The text with every former name replaced. Later renames see the result of earlier ones. */
export function applyRenames({ renames = [] }: Pick<SimState, "renames">, text: string): string {
  // Splitting takes both names as they stand; `replaceAll` would read a "$" in the new one.
  return renames.reduce((result, [former, current]) => (former ? result.split(former).join(current) : result), text);
}

function isHistoric({ category, severity, headline }: NewsItem): boolean {
  return category !== "weather" && (severity === 3 || (severity === 2 && dramaticHeadline.test(headline)));
}
