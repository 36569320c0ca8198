// The Chronicle tab: the town's years in a table, and its big moments.

import type { ChronicleEntry, YearRecord } from "../../../api/town-life";
import { escapeMarkup } from "../../../core/text";
import { formatPercent } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import { boldText, markupSlot, panelSection, rowsOr, smallLine } from "../panels/pieces";

/**
 * Each render reads the years and the chronicle from `sim.people` and hands the pane one string of
 * markup for each of two slots. `paneMarkup` puts those slots in place under the same keys, so a
 * key changed in one must change in the other. Both lists are turned round before display, and an
 * empty one gives a sentence instead.
 */
const entriesShown = 80;
const figureHeadings = ["Pop", "Born", "Died", "Air", "Forest"];

export const chronicleTab: PanelTab = {
  id: "chronicle",
  label: "Chronicle",
  paneMarkup: () =>
    smallLine("Dazediraz's big moments, recorded as they happen.") +
    panelSection("Year by year", markupSlot("years")) +
    panelSection("The chronicle", markupSlot("entries"), "newest first"),
  render: renderChronicle,
};

function renderChronicle({ pane, sim }: TabView): void {
  const { years, chronicle } = sim.people;
  // `slice` makes a copy, so `reverse` leaves the sim's own chronicle in order.
  const entries = chronicle.slice(-entriesShown).reverse().map(momentLines);
  pane.setHtml("years", years.length > 0 ? yearsTable(years) : rowsOr([], "The first year ends on day 28."));
  pane.setHtml("entries", rowsOr(entries, "Nothing yet. Big moments will be recorded here."));
}

/**
 * The heading and the year rows share `row`, which keeps their columns aligned. Only the mayor is
 * escaped there.
 */
function yearsTable(years: readonly YearRecord[]): string {
  const row = (year: string | number, figures: (string | number)[], mayor: string) =>
    `<td>${year}</td>${figures.map((figure) => `<td class="r">${figure}</td>`).join("")}<td>${escapeMarkup(mayor)}</td>`;
  const rows = years.map(
    ({ year, pop, births, deaths, aqi, forest, mayor }) =>
      `<tr>${row(year, [pop, births, deaths, aqi, formatPercent(forest)], mayor)}</tr>`,
  );
  return `<table class="qmg-tbl"><tr class="qmg-mut">${row("Year", figureHeadings, "Mayor")}</tr>${rows.reverse().join("")}</table>`;
}

function momentLines({ day, kind, title, text }: ChronicleEntry): string {
  const lines = smallLine(escapeMarkup(`Day ${day} · ${kind}`)) + boldText(title) + smallLine(escapeMarkup(text));
  // Day and title make up the key, so they are escaped for use inside an attribute.
  return `<div class="qmg-news" data-key="${escapeMarkup(`${day} ${title}`)}">${lines}</div>`;
}
