// The town's latest news, as the notice board shows it.

import type { NewsItem } from "../../../api/news";
import { escapeHtml } from "../../../core/text";
import { newsCategoryColors } from "../../theme";
import { bold, paragraph } from "../markup";

const itemsShown = 30;

export function newsList(news: readonly NewsItem[]): string {
  const items = news.slice(-itemsShown).reverse().map(newsItem);
  return `<div class="news-list">${items.join("") || paragraph("No news yet.", "mut")}</div>`;
}

function newsItem({ category, day, hour, paper, by, headline, body }: NewsItem): string {
  const colour = newsCategoryColors.get(category) ?? "var(--muted)";
  const source = paper ? ` · ${paper === "Ledger" ? "The Dazediraz Ledger" : "KMBK"}${by ? `, ${by}` : ""}` : "";
  const line = `${category} · day ${day} ${String(Math.floor(hour)).padStart(2, "0")}:00${source}`;
  return `<div class="news"><div class="c" style="color:${colour}">${escapeHtml(line)}</div>${bold(headline)}<div>${escapeHtml(body)}</div></div>`;
}
