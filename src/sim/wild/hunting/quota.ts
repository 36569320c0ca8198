// The year's deer tags. The first midnight or purchase sets them; only midnight tells the town.

import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { postNews } from "../../politics/news/post-news";
import { huntStore, wardenName } from "./hunt-rules";

/** What the warden would allow today. */
export function deerQuota({ hunt, wildlife }: SimState): number {
  // A herd of 1 gives 36 tags, or 45 with hunting grounds. The floor of 6 applies even to the
  // thinnest herd.
  return Math.max(6, Math.round(36 * wildlife.deer * (hunt.grounds ? 1.25 : 1)));
}

export function ensureDeerQuota(ctx: SimContext, announce: boolean): void {
  const { hunt, wildlife } = ctx.S;
  const { year, day } = ctx.time();
  if (hunt.quotaYear === year) return;
  // Marking the year first makes the rest run once a year. If a purchase gets here before
  // midnight, the midnight call returns above and no story is posted.
  hunt.quotaYear = year;
  hunt.quota = hunt.tagsLeft = deerQuota(ctx.S);
  // The first day of the game sets its quota without any news.
  if (!announce || day <= 1) return;

  const store = huntStore(ctx.S);
  // This limit only picks the wording; the quota itself falls smoothly with the herd.
  const thin = wildlife.deer < 0.45;
  const advice = thin
    ? "Fewer deer in the woods means fewer tags."
    : `When they're gone, they're gone. "Keep the wind in your face and your blaze orange on," she says.`;
  const body = `${wardenName} has set the year's quota at ${hunt.quota} deer tags${store ? `, sold at ${store.name}` : ""}. ${advice}`;
  postNews(
    ctx,
    "environment",
    thin ? "Warden cuts deer tags: the herd is thin" : "This year's deer tags are out",
    body,
    1,
  );
}
