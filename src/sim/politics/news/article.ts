// An item as its writer hands it in: the texts together with the way in which they are to be posted.

import type { NewsCategory } from "../../../api/news";
import type { SimContext } from "../../kernel/context";
import type { NewsOptions } from "./post-news";
import { postNews } from "./post-news";

/** The sentences of a body. One whose fact is missing or does not apply is left out. */
export type Sentences = readonly (string | false | null | undefined)[];

export interface Article extends NewsOptions {
  category: NewsCategory;
  severity: number;
  /** At most 80 characters. Mind the words of `headline-words.ts`. */
  headline: string;
  body: Sentences;
}

export function publish(ctx: SimContext, article: Article | null): void {
  if (!article) return;
  const { category, severity, headline, body, ...options } = article;
  postNews(ctx, category, headline, body.filter(Boolean).join(" "), severity, options);
}
