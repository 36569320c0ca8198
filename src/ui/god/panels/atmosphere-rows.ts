// The ten figures of the left panel's "Atmosphere" section.

import type { StatsSnapshot } from "../../../api/stats";
import { numOrZero, totalOf } from "../../../core/math";
import { formatFixed, formatSigned, isFigure } from "./formats";
import { tinted } from "./pieces";
import type { Tone } from "./tones";
import { aqiClass, goodOrBad, toneAbove, toneBelow } from "./tones";
import type { TrendRow } from "./trend-rows";

// biome-ignore format: table
export const atmosphereRows: readonly TrendRow[] = [
  {
    key: "co2", label: "CO₂", tooltip: "Background carbon dioxide (ppm). Started at 420.",
    // Gives the cell's markup: the reading, then its change against weekAgo. With an empty history
    // the optional chaining yields undefined, and changeMark adds nothing.
    value: ({ globalCO2: now }, history) =>
      reading(formatFixed(now, 1), "ppm", toneAbove(now, 500, 450)) + changeMark(now, weekAgo(history)?.globalCO2, 1),
    field: "globalCO2", chart: { color: "bad", minSpan: 2 },
  },
  {
    key: "ch4", label: "Methane", tooltip: "Background methane (ppm). Cows, wetlands, permafrost.",
    value: ({ globalCH4: now }, history) =>
      reading(formatFixed(now, 2), "ppm") + changeMark(now, weekAgo(history)?.globalCH4, 2),
    field: "globalCH4", chart: { color: "warn", minSpan: 0.02 },
  },
  {
    key: "o2", label: "Oxygen",
    tooltip: "The valley's O₂ (%): what its forests and fields give back minus what it burns. Normal 20.9; people struggle below 19.5.",
    // Here a fall is the bad direction, hence "fall": from 20.90 down to 20.85 reads ▼0.05 in the
    // bad tone.
    value: ({ globalO2: now }, history) =>
      reading(formatFixed(now, 2), "%", toneBelow(now, 19.5, 20.5)) + changeMark(now, weekAgo(history)?.globalO2, 2, "fall"),
    field: "globalO2", chart: { color: "blue", minSpan: 0.05 },
  },
  {
    key: "dT", label: "Warming", tooltip: "Long-term temperature anomaly (°C).",
    value: ({ tempAnomaly: now }) => reading(formatSigned(now, 2), "°C", toneAbove(now, 1.5, 0.7)),
    field: "tempAnomaly", chart: { color: "bad", minSpan: 0.2, ref: 0 },
  },
  {
    key: "aqi", label: "Town air (7d)", tooltip: "Average AQI where people live, last 7 days.",
    // The weekly mean is the main figure and decides the colour; the present value stands beside
    // it in small type, untinted.
    value: ({ townAQI7: mean, townAQI }) => reading(formatFixed(mean), `now ${formatFixed(townAQI)}`, aqiClass(mean)),
    field: "townAQIMax", chart: { color: "warn", minSpan: 20, floor: 0, ref: 100 },
  },
  {
    key: "farm", label: "Farm air (7d)", tooltip: "Average AQI over the farm, last 7 days.",
    value: ({ farmAQI7: mean, farmAQI }) => reading(formatFixed(mean), `now ${formatFixed(farmAQI)}`, aqiClass(mean)),
    field: "farmAQI7", chart: { color: "warn", minSpan: 10, floor: 0 },
  },
  {
    key: "forest", label: "Forest cover", tooltip: "Local woodland vs. the start (%).",
    // The cover is a fraction. Only the printed figure is multiplied by 100, so 0.912 reads 91.2,
    // while the tone limits stay on the fraction's scale.
    value: ({ forestCover: now }) => reading(formatFixed(now * 100, 1), "%", toneBelow(now, 0.85, 0.95)),
    field: "forestCover", chart: { color: "good", minSpan: 0.02 },
  },
  {
    key: "rain", label: "Rainfall", tooltip: "Regional rain per day (mm).",
    // Adds up the last seven entries of the history and ignores the current snapshot. A shorter
    // history gives the sum of what there is.
    value: (_, history) => reading(formatFixed(totalOf(history.slice(-7).map(({ rain }) => numOrZero(rain)))), "mm / 7d"),
    field: "rain", chart: { color: "blue", floor: 0, minSpan: 5 },
  },
  {
    key: "lake", label: "Lake level", tooltip: "Lake Dazediraz vs. normal (%). Cooling water for the plant.",
    // This level is already a percentage, so its limits are 65 and 85 rather than fractions. With
    // no decimals, a change below 0.5 reads ±0.
    value: ({ lakeLevel: now }, history) =>
      reading(formatFixed(now), "%", toneBelow(now, 65, 85)) + changeMark(now, weekAgo(history)?.lakeLevel, 0, "fall"),
    field: "lakeLevel", chart: { color: "blue", minSpan: 5 },
  },
  {
    key: "yield", label: "Crop outlook", tooltip: "Regional harvest index (100% = normal).",
    value: ({ cropYieldIndex: now }) => reading(formatFixed(now * 100), "%", toneBelow(now, 0.8, 0.93)),
    field: "cropYieldIndex", chart: { color: "good", minSpan: 0.1, ref: 1 },
  },
];

/** How a figure has moved, coloured by whether that is for the worse. */
function changeMark(now: number, before: number | undefined, decimals: number, worse: "rise" | "fall" = "rise") {
  // No mark without two finite figures, as when there is no history yet.
  if (!isFigure(now) || !isFigure(before)) return "";
  const change = Math.abs(now - before);
  // Half a unit of the last printed decimal: with 2 decimals the limit is 0.005. A smaller change
  // would otherwise show an arrow beside 0.00.
  if (change < 10 ** -decimals / 2) return " <small>±0</small>";
  const rose = now > before;
  const mark = (rose ? "▲" : "▼") + formatFixed(change, decimals);
  // The change is good when its direction differs from `worse`. With "rise", a fall gives false
  // === false, which is true and so good; a rise gives true === false, and so bad.
  return ` <small>${tinted(goodOrBad(rose === (worse === "fall")), mark)}</small>`;
}

/**
 * tinted escapes the figure, but `unit` goes into the markup as it is.
 */
function reading(figure: string, unit: string, tone: Tone = ""): string {
  return `${tinted(tone, figure)} <small>${unit}</small>`;
}

/**
 * The eighth entry from the end lies seven before the newest. Of 10 entries that is index 2; with
 * fewer than 8 the oldest serves, and an empty history gives undefined.
 */
function weekAgo(history: readonly StatsSnapshot[]): StatsSnapshot | undefined {
  return history.at(-8) ?? history.at(0);
}
