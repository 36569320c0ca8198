// The Companies tab: a card for each of the founding firms, and a row for every other business.

import type { Firm, FirmStatus } from "../../../api/firms";
import type { SimApi } from "../../../api/sim";
import { rectCentre } from "../../../core/geometry";
import { roundTo } from "../../../core/math";
import { escapeMarkup } from "../../../core/text";
import { buildingById } from "../../../core/valley/buildings";
import { compactMoney, dotted, formatFixed, formatPercent, largestFirst } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import type { Pair } from "../panels/pieces";
import {
  boldText,
  chartSlot,
  clickableAttributes,
  markupSlot,
  panelSection,
  smallLine,
  spreadLine,
  statusPill,
  textSlot,
  tinted,
} from "../panels/pieces";
import type { ThemeColour, Tone } from "../panels/tones";
import { goodOrBad } from "../panels/tones";

// biome-ignore format: list
const dashboardFirms = ["powerplant", "datacenter", "factory", "supermarket", "electronics", "diner", "clinic", "office"];
/**
 * The cash line follows `status` alone, so a closed firm's chart keeps its status colour while its
 * pill says closed.
 */
const cashColours: Record<FirmStatus, ThemeColour> = { ok: "good", struggling: "warn", bankrupt: "bad" };

export const companiesTab: PanelTab = {
  id: "companies",
  label: "Companies",
  // The cards are laid out once in the order of `dashboardFirms`, and rendering then fills their
  // slots. The `firm` action that a click names must match the key in `actions`.
  paneMarkup: () =>
    smallLine("Click a company to fly there. Figures are for the last full day.") +
    dashboardFirms.map(cardMarkup).join("") +
    panelSection("Every other business", markupSlot("others"), "by revenue · click to fly there"),
  render: renderCompanies,
  renderCharts: renderCompanyCharts,
  actions: { firm: visitFirm },
};

/**
 * Slot keys begin with the firm's id, because all cards share one pane. The chart's key is the
 * bare id, as `renderCompanyCharts` expects.
 */
function cardMarkup(id: string): string {
  return `<div class="qmg-card click" ${clickableAttributes("firm", id)}>
    <div class="qmg-cardh">${textSlot(`${id}.name`, "qmg-cardt")}${markupSlot(`${id}.pill`)}</div>
    ${markupSlot(`${id}.figures`, "qmg-grid3")}${chartSlot(id, "qmg-chart")}${textSlot(`${id}.footer`, "qmg-small")}
    ${markupSlot(`${id}.breakdown`, "qmg-kv breakdown")}</div>`;
}

/**
 * A dashboard firm that the sim lacks is skipped, so its card stays in place and its slots are not
 * written.
 */
function renderCompanies({ pane, sim: { firms }, state }: TabView): void {
  pane.setHtml("others", otherFirms(firms).map(firmRow).join(""));
  for (const id of dashboardFirms) {
    const firm = firms[id];
    if (!firm) continue;
    pane.setText(`${id}.name`, firm.name);
    pane.setHtml(`${id}.pill`, firmPill(firm));
    pane.setPairs(`${id}.figures`, firmFigures(firm));
    pane.setText(`${id}.footer`, firmFooter(firm));
    // A collapsed card gets an empty list, so its breakdown is worked out only while the id is in
    // `state.expanded`.
    pane.setPairs(`${id}.breakdown`, state.expanded.has(id) ? firmBreakdown(firm) : []);
  }
}

function renderCompanyCharts({ pane, sim: { firms } }: TabView): void {
  for (const id of dashboardFirms) {
    const firm = firms[id];
    if (firm) pane.drawChart(id, firm.history.cash, { color: cashColours[firm.status] });
  }
}

/**
 * Serves both the cards and the rows. The firm's own centre comes first, then the middle of the
 * building with the same id; with neither, the view does not move but the id is still toggled.
 */
function visitFirm({ sim, state, onFocus }: TabView, id: string): void {
  const building = buildingById.get(id);
  const centre = sim.firms[id]?.center ?? (building && rectCentre(building));
  if (centre) onFocus({ x: centre[0], z: centre[1], id });
  // `delete` returns true only if the id was in the set, so one click removes it and the next adds
  // it.
  if (!state.expanded.delete(id)) state.expanded.add(id);
}

/**
 * Leaves out the dashboard firms, which have cards, and firms that are both closed and have a
 * `lot`; a closed firm without one still gets a row. Sorting works on the filtered copy, so the
 * sim's record keeps its order.
 */
function otherFirms(firms: SimApi["firms"]): Firm[] {
  return Object.values(firms)
    .filter((firm) => firm !== undefined)
    .filter(({ id, closed, lot }) => !dashboardFirms.includes(id) && !(closed && lot))
    .sort((a, b) => b.revenue - a.revenue);
}

/**
 * The facts are joined first and escaped as a whole, which covers the chief's name too. A profit
 * of exactly zero counts as good.
 */
function firmRow(firm: Firm): string {
  const facts = dotted(`${firm.employees}/${firm.jobs} staff`, `cash ${compactMoney(firm.cash)}`, firm.ceo);
  const about = `${boldText(firm.name)} ${firmPill(firm)}${smallLine(escapeMarkup(facts))}`;
  const profit = tinted(goodOrBad(firm.profit >= 0), `${compactMoney(Math.round(firm.profit))}/day`);
  return `<div class="qmg-vig click" ${clickableAttributes("firm", firm.id)}>${spreadLine(about, profit)}</div>`;
}

/**
 * Being closed outranks the status.
 */
function firmPill({ closed, status }: Firm): string {
  return statusPill(closed ? "closed" : status);
}

/**
 * Debt is marked only when it is both over twice the cash and over 100,000. With 150,000 owed,
 * cash of 60,000 gives a warning (limit 120,000) but cash of 80,000 does not (limit 160,000).
 * Temporary jobs count towards the places here, unlike in `firmRow`.
 */
function firmFigures({ cash, debt, profit, revenue, expenses, employees, jobs, tempJobs }: Firm): Pair[] {
  return [
    ["Cash", compactMoney(cash)],
    ["Debt", compactMoney(debt), debt > 2 * cash && debt > 100_000 ? "warn" : ""],
    ["Profit/day", compactMoney(profit), goodOrBad(profit >= 0)],
    ["Revenue", compactMoney(revenue)],
    ["Expenses", compactMoney(expenses)],
    ["Staff", `${employees}/${jobs + tempJobs}`],
  ];
}

/**
 * An output below 100 keeps one decimal and a larger one has none; zero or no output shows a dash.
 * The owner is named only when it differs from the firm's name.
 */
function firmFooter(firm: Firm): string {
  const { output, waterUseML, owner } = firm;
  return dotted(
    `Output ${output ? `${formatFixed(output, output < 100 ? 1 : 0)} ${firm.outputUnit}` : "–"}`,
    plantFacts(firm),
    `CO₂ ${formatFixed(firm.emissions.co2)} t`,
    `power ${formatFixed(firm.powerDemandMW, 1)} MW`,
    waterUseML !== 0 && `water ${formatFixed(waterUseML)} ML`,
    owner && owner !== firm.name && `owner ${owner}`,
  );
}

/**
 * Chosen by the firm's id, so other firms add an empty text to the footer. A missing `itCap` is
 * shown as 0 MW.
 */
function plantFacts(firm: Firm): string {
  switch (firm.id) {
    case "powerplant":
      return dotted(`cap ${formatFixed(firm.capacity)} MW`, firm.scrubbers && "scrubbers");
    case "datacenter":
      return `${formatPercent(firm.util)} of ${roundTo(firm.itCap ?? 0, 1)} MW`;
    case "factory":
      return dotted(`backlog ${formatFixed(firm.backlog)}`, firm.filters && "filters");
    default:
      return "";
  }
}

/**
 * Income and costs are ordered separately, so every revenue line stands before the first expense
 * line, whatever the amounts.
 */
function firmBreakdown({ breakdown }: Firm): Pair[] {
  const lines = (amounts: Record<string, number>, tone: Tone) =>
    largestFirst(amounts).map(([name, dollars]): Pair => [name, compactMoney(dollars), tone]);
  return [...lines(breakdown.revenue, "good"), ...lines(breakdown.expenses, "bad")];
}
