// The counts of unseen offers and news on their tabs, and the town panel's subtitle.

import type { SimApi } from "../../../api/sim";
import { countWhere } from "../../../core/lists";
import { compactMoney, dotted, formatPercent } from "./formats";
import type { PanelState } from "./panel-state";
import type { Slots } from "./slots";

export function renderBadges(panel: Slots, sim: SimApi, state: PanelState): void {
  const { news, stats, gov, player } = sim;
  const offers = sim.contracts.available;
  if (state.tab === "contracts") for (const { id } of offers) state.seenContracts.add(id);
  // By id, not by count: the list stops growing at its cap.
  if (state.tab === "news") state.seenNews = news.at(-1)?.id ?? 0;
  panel.setHtml("badge.contracts", badge(countWhere(offers, ({ id }) => !state.seenContracts.has(id))));
  panel.setHtml("badge.news", badge(countWhere(news, ({ id }) => id > state.seenNews)));
  panel.setText(
    "subtitle",
    dotted(`pop ${stats.population}`, `approval ${formatPercent(gov.approval)}`, compactMoney(player.money)),
  );
}

function badge(count: number): string {
  return count === 0 ? "" : `<span class="qmg-badge">${count > 99 ? "99+" : count}</span>`;
}
