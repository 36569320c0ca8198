// The Economy tab: prices, the town's trends and its power grid, and under them its trades.

import type { MarketApi } from "../../../api/economy";
import type { MacroCycle } from "../../../api/firms";
import type { ShopEntry } from "../../../api/market";
import type { PowerState } from "../../../api/power";
import type { SimApi } from "../../../api/sim";
import type { TownStats } from "../../../api/stats";
import { totalOf } from "../../../core/math";
import { counted, escapeMarkup } from "../../../core/text";
import { compactMoney, formatFixed, formatPercent, formatSignedPercent } from "../panels/formats";
import type { PanelTab, TabView } from "../panels/panel-state";
import type { Pair } from "../panels/pieces";
import { boldText, chartSlot, markupSlot, panelSection, sparkRow, textSlot, tinted } from "../panels/pieces";
import type { Tone } from "../panels/tones";
import { goodOrBad, toneAbove } from "../panels/tones";
import type { TrendRow } from "../panels/trend-rows";
import { drawTrendRows, renderTrendRows, trendRowsMarkup } from "../panels/trend-rows";
import { housingPairs, researchLines, trashPairs } from "./economy-trades";
import { gridMix } from "./power-mix";

/**
 * One list drives the produce table in all three stages: paneMarkup names slots after these keys,
 * renderEconomy fills them, and renderEconomyCharts draws into them. An item added here gets its
 * row, price, trend and chart with no other change in this tab, provided the market knows its key.
 */
const produceItems = ["wheat", "carrot", "potato", "pumpkin", "milk", "beef"];

// biome-ignore format: table
const economyRows: readonly TrendRow[] = [
  {
    key: "cpi", label: "Consumer prices (CPI)", tooltip: "Basket of food, rent, energy and goods; 1.00 = start.",
    // Three decimals keep small moves of the index in view: 1.004 would read as a flat 1.00 with
    // two. The headline uses the same precision.
    value: ({ cpi }) => formatFixed(cpi, 3),
    field: "cpi", chart: { color: "warn", minSpan: 0.02, ref: 1 },
  },
  {
    key: "foodidx", label: "Food price index", tooltip: "Retail food prices vs. the start.",
    // The limit of 1.2 is a fifth above the starting level of 1, which is also the chart's
    // reference.
    value: ({ foodPrice }) => tinted(toneAbove(foodPrice, 1.2), formatFixed(foodPrice, 2)),
    field: "foodPrice", chart: { color: "warn", minSpan: 0.05, ref: 1 },
  },
  {
    key: "unemp", label: "Unemployment", tooltip: "Share of working-age residents without a job.",
    // Unemployment is a fraction, so the limit 0.08 means 8%. The People tab's hardship figures
    // use the same limit; change both together or the two tabs will disagree.
    value: ({ unemployment }) => tinted(toneAbove(unemployment, 0.08), formatPercent(unemployment, 1)),
    field: "unemployment", chart: { color: "bad", floor: 0, minSpan: 0.05 },
  },
  {
    key: "gdp", label: "Town output / day", tooltip: "Sum of firm revenues + public spending + farm sales.",
    value: ({ gdp }) => compactMoney(gdp),
    field: "gdp", chart: { color: "good" },
  },
];

/**
 * Markup, values and charts are tied together by slot names that are plain strings. A slot renamed
 * in paneMarkup must be renamed in the render functions too, as the compiler won't notice a
 * mismatch.
 */
export const economyTab: PanelTab = {
  id: "economy",
  label: "Economy",
  paneMarkup,
  render: renderEconomy,
  renderCharts: renderEconomyCharts,
};

/**
 * Lays out the slots with no values in them; produce labels are the one thing read from the sim
 * here, and renderEconomy does not refresh them.
 */
function paneMarkup({ market }: SimApi): string {
  // For wheat this makes the slots price.wheat and trend.wheat, and a chart slot named plain
  // wheat.
  const produce = produceItems.map(
    (item) => `<tr><td>${escapeMarkup(market.label(item))}</td><td class="r" data-h="price.${item}"></td>
      <td class="r trend" data-h="trend.${item}"></td><td class="spark">${chartSlot(item, "qmg-spark")}</td></tr>`,
  );
  // The key is pprice here, but the render functions address the row as m.pprice.
  const powerPrice = sparkRow("pprice", "Power price", "Wholesale electricity price ($/MWh).");
  return [
    markupSlot("headline", "qmg-hstat"),
    markupSlot("region", "qmg-small"),
    panelSection("Farm produce", `<table class="qmg-tbl">${produce.join("")}</table>`, "what Harvest Market pays"),
    panelSection("Farm supplies", '<table class="qmg-tbl"><tbody data-h="supplies"></tbody></table>'),
    panelSection("Economy", trendRowsMarkup(economyRows) + powerPrice, "60 days"),
    panelSection("Power grid", markupSlot("mix") + markupSlot("power", "qmg-kv"), textSlot("demand")),
    panelSection("Products &amp; research", markupSlot("research")),
    panelSection("Housing, pensions &amp; land", markupSlot("housing", "qmg-kv")),
    panelSection("Trash &amp; the landfill", markupSlot("trash", "qmg-kv")),
  ].join("");
}

/**
 * Fills the slots that paneMarkup laid out, apart from the charts, which renderEconomyCharts
 * draws.
 */
function renderEconomy({ pane, sim }: TabView): void {
  const { stats, market, power, economy } = sim;
  pane.setPairs("headline", [
    ["CPI", formatFixed(stats.cpi, 3)],
    ["Food", formatFixed(stats.foodPrice, 2)],
    ["Jobless", formatPercent(stats.unemployment, 1)],
    ["Wage/day", compactMoney(stats.avgWage)],
  ]);
  pane.setHtml("region", regionLine(sim.macro, stats));
  for (const item of produceItems) {
    // Read once because the number and its tone must come from the same trend.
    const trend = market.trend(item);
    pane.setHtml(`price.${item}`, boldText(compactMoney(market.price(item))));
    pane.setHtml(`trend.${item}`, tinted(gainTone(trend), formatSignedPercent(trend)));
  }
  // Supplies are rebuilt whole from the catalog, so entries may come and go. Produce rows differ:
  // their slots are fixed when the pane is laid out.
  pane.setHtml("supplies", market.catalog.map((entry) => supplyRow(entry, market)).join(""));
  renderTrendRows(pane, economyRows, sim);
  pane.setHtml("m.pprice", `${compactMoney(power.price)}<small>/MWh</small>`);
  pane.setText("demand", `${formatFixed(power.demandMW)} MW demand`);
  pane.setHtml("mix", gridMix(power));
  pane.setPairs("power", powerPairs(power, stats));
  pane.setHtml("research", researchLines(economy, sim.time.day));
  pane.setPairs("housing", housingPairs(economy, sim.logging));
  pane.setPairs("trash", trashPairs(sim.trash));
}

function renderEconomyCharts({ pane, sim }: TabView): void {
  const { market, power } = sim;
  for (const item of produceItems) {
    // The last 21 entries are drawn. The least span is 5% of the current price, 0.4 for an item at
    // 8 and 10 for one at 200, so cheap and dear goods are scaled alike.
    pane.drawChart(item, market.history(item).slice(-21), { minSpan: 0.05 * market.price(item) });
  }
  // The 60 here and in the power history below has to agree with the "60 days" written in the
  // section's heading.
  drawTrendRows(pane, economyRows, sim, 60);
  // A history shorter than 60 entries is drawn as far as it goes.
  const prices = power.history.slice(-60).map(({ price }) => price);
  pane.drawChart("m.pprice", prices, { color: "blue", minSpan: 5 });
}

/**
 * A normal phase shows the world index and no countdown. Any other phase shows the days left,
 * toned bad for a recession and good otherwise.
 */
function regionLine({ phase, days }: MacroCycle, { worldEmissions }: TownStats): string {
  if (phase === "normal") return `Regional economy steady · world output index ${formatFixed(worldEmissions, 2)}`;
  return `${tinted(goodOrBad(phase !== "recession"), `● Regional ${phase}`)} · ${counted(days, "day")} left`;
}

/** By what the farmer gains from a price's move. */
function gainTone(gain: number): Tone {
  // Moves within half a percent either way stay muted, limits included: 0.005 is muted, 0.012 good
  // and -0.012 bad.
  return gain > 0.005 ? "good" : gain < -0.005 ? "bad" : "mut";
}

/**
 * The farmer buys these goods, so the trend is negated for the tone but not for the text: a rise
 * of 0.03 still reads as a rise, but gainTone gets -0.03 and answers bad.
 */
function supplyRow({ item, label, desc, category }: ShopEntry, market: MarketApi): string {
  const trend = market.trend(item);
  return `<tr title="${escapeMarkup(desc)}"><td>${escapeMarkup(label)}</td><td class="r qmg-small">${category}</td>
    <td class="r">${boldText(compactMoney(market.price(item)))}</td>
    <td class="r change">${tinted(gainTone(-trend), formatSignedPercent(trend, 0))}</td></tr>`;
}

/**
 * The third member of a pair is its tone, and an empty string leaves it plain. The retail rate is
 * multiplied by 100 to turn dollars into cents, so 0.145 shows as 14.5¢.
 */
function powerPairs(power: PowerState, { renewableShare }: TownStats): Pair[] {
  // The week's shortage hours are summed once, for both the figure and its tone, which has a limit
  // of 0.
  const blackoutHours = totalOf(power.shortageHoursWeek);
  return [
    ["Supply available", `${formatFixed(power.supplyMW)} MW`],
    ["Coal available (cooling-limited)", `${formatFixed(power.coalAvailMW)} MW`, power.coalAvailMW < 60 ? "warn" : ""],
    ["Exported to region", `${formatFixed(power.exportMW)} MW`],
    ["Renewable share", formatPercent(renewableShare), renewableShare > 0.2 ? "good" : ""],
    ["Blackout hours (7 days)", String(blackoutHours), toneAbove(blackoutHours, 0)],
    ["Household rate", `${formatFixed(power.retail * 100, 1)}¢/kWh`],
    ["Coal price", `${compactMoney(power.coalPrice)}/t`],
    ["Regional export price", `${compactMoney(power.exportPrice)}/MWh`],
  ];
}
