// The News tab: the town's news, newest first, with a filter by category.

import type { NewsItem } from "../../../api/news";
import { escapeMarkup } from "../../../core/text";
import { dotted, hoursAndMinutes } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import { firstNewsLimit } from "../panels/panel-state";
import { actionAttributes, markupSlot, panelButton, rowsOr, tinted } from "../panels/pieces";

// biome-ignore format: table
const panelNewsColors: ReadonlyMap<string, string> = new Map([
  ["weather", "#6fb3e0"], ["market", "#f0b54a"], ["politics", "#c49bea"], ["business", "#e0a36f"],
  ["environment", "#7cc68a"], ["farm", "#d9d27a"], ["city", "#9fb4c8"],
]);

/**
 * Added to the limit at each press of the "Show older" button.
 */
const olderAtOnce = 150;

export const newsTab: PanelTab = {
  id: "news",
  label: "News",
  paneMarkup: () => markupSlot("chips", "qmg-chips") + markupSlot("list"),
  render: renderNews,
  actions: {
    // The limit goes back to its first value with each choice of filter, so a list opened far back
    // in one category doesn't carry over to the next.
    nf: ({ state }, category) => Object.assign(state, { newsFilter: category, newsLimit: firstNewsLimit }),
    "more-news": ({ state }) => {
      // The limit is part of the list's stamp, so raising it is enough to have the list built
      // afresh.
      state.newsLimit += olderAtOnce;
    },
  },
};

function renderNews({ pane, sim: { news }, state: { newsFilter, newsLimit } }: TabView): void {
  const chips = ["all", ...panelNewsColors.keys()].map((category) => filterChip(category, category === newsFilter));
  pane.setHtml("chips", chips.join(""));
  // The stamp names what the list depends on: filter, limit, length and newest id. Length alone
  // would miss a new item that arrives as an old one is dropped. An empty list uses 0 for the id.
  pane.setStamped("list", [newsFilter, newsLimit, news.length, news.at(-1)?.id ?? 0].join("|"), () => {
    const matching = news.filter(({ category }) => newsFilter === "all" || category === newsFilter);
    // Counted after filtering. With 200 matches and a limit of 60, 140 are older; one press makes
    // the limit 210, the count falls to -10 and the button goes.
    const older = matching.length - newsLimit;
    const more = panelButton(`Show older (${older})`, "more", 'data-act="more-news" data-key="more"');
    // News is stored oldest first, so the tail is taken and reversed; the slice is a copy, which
    // keeps the order of the source.
    return rowsOr(matching.slice(-newsLimit).reverse().map(newsItem), "No news yet.") + (older > 0 ? more : "");
  });
}

/**
 * "all" is not a category and has no colour, so it gets a plain label without a dot.
 */
function filterChip(category: string, chosen: boolean): string {
  return `<button type="button" class="qmg-chip${chosen ? " on" : ""}" ${actionAttributes("nf", category)}
    aria-pressed="${chosen}">${category === "all" ? "All" : categoryMark(category)}</button>`;
}

/**
 * A category missing from the colour table gets a grey dot.
 */
function categoryMark(category: string): string {
  return `<i class="qmg-dot" style="background:${panelNewsColors.get(category) ?? "#999"}"></i>${escapeMarkup(category)}`;
}

/**
 * The hour is fractional: 13.5 gives 13 and 30 minutes. At 13.995 the minutes would round to 60,
 * so they are capped at 59 while the hour stays 13. Severity 2 shows one dot and 3 shows two;
 * below 2 there are none. Without a paper, no outlet is named.
 */
function newsItem({ id, day, hour, category, severity, headline, body, paper, by }: NewsItem): string {
  const outlet = paper === "Ledger" ? "The Ledger" : "KMBK";
  const meta = dotted(
    categoryMark(category),
    `day ${day} ${hoursAndMinutes(Math.floor(hour), Math.min(59, Math.round((hour % 1) * 60)))}`,
    severity >= 2 && tinted("bad", "●".repeat(severity - 1)),
    paper && escapeMarkup(by ? `${outlet}, ${by}` : outlet),
  );
  return (
    `<div class="qmg-news qmg-sev${severity}" data-key="${id}"><div class="qmg-newsm">${meta}</div>` +
    `<div class="qmg-newsh">${escapeMarkup(headline)}</div><div class="qmg-newsb">${escapeMarkup(body)}</div></div>`
  );
}
