// Rows of a label, one of the town's figures and a sparkline of its last days.

import type { SimApi } from "../../../api/sim";
import type { StatsSnapshot, TownStats } from "../../../api/stats";
import { sparkRow } from "./pieces";
import type { Slots } from "./slots";
import type { SparkOptions } from "./spark";

export interface TrendRow {
  key: string;
  label: string;
  tooltip: string;
  /** As markup. */
  value(stats: Readonly<TownStats>, history: readonly StatsSnapshot[]): string;
  /** The field of the daily snapshots that is drawn. */
  field: keyof StatsSnapshot;
  chart: SparkOptions;
}

export function trendRowsMarkup(rows: readonly TrendRow[]): string {
  return rows.map(({ key, label, tooltip }) => sparkRow(key, label, tooltip)).join("");
}

export function renderTrendRows(slots: Slots, rows: readonly TrendRow[], { stats, statsHistory }: SimApi): void {
  for (const { key, value } of rows) slots.setHtml(`m.${key}`, value(stats, statsHistory));
}

export function drawTrendRows(slots: Slots, rows: readonly TrendRow[], sim: SimApi, days: number): void {
  const recent = sim.statsHistory.slice(-days);
  for (const { key, field, chart } of rows) {
    const values = recent.map((day) => day[field]);
    slots.drawChart(`m.${key}`, values, chart);
  }
}
