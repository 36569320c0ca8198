// The three places where the player's dealings are written down: the news, the chronicle and the player's own record.

import type { SimContext } from "../../kernel/context";
import { addChronicle } from "../../politics/news/chronicle";
import { postNews } from "../../politics/news/post-news";
import { addLegacyLine } from "./ownership-state";

export interface Dealing {
  headline: string;
  body: string;
  severity: number;
  /** One of `core/news-subjects.ts`. */
  subject?: string;
  chronicle?: { title: string; text: string };
  legacy?: string;
}

/** Its news is posted even past the day's limit. */
export function reportDealing(ctx: SimContext, dealing: Dealing): void {
  const { headline, body, severity, subject, chronicle, legacy } = dealing;
  postNews(ctx, "business", headline, body, severity, { about: "player", subject });
  if (chronicle) addChronicle(ctx, "business", chronicle.title, chronicle.text, 2);
  if (legacy) addLegacyLine(ctx.S.own, ctx.time().day, legacy);
}
