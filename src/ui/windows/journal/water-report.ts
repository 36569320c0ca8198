// How the town's waters are doing: the lake's stocks, advisories and snakeheads, and the fishes' health by season.

import type { FisheryView, SeasonHealth } from "../../../api/fishery";
import type { SimApi } from "../../../api/sim";
import { healthWord } from "../../../core/fish/habitat";
import { waterKinds, waterLabels } from "../../../core/fish/waters";
import { finiteOr, nonNegativeWhole, pickWrapped } from "../../../core/math";
import { counted, escapeMarkup } from "../../../core/text";
import { seasonNames } from "../../../core/time";
import { bold, heading, note } from "../markup";
import { pill } from "./journal-page";

/**
 * Makes two independent pieces of markup from the town's fishery and the current time. One is a
 * sentence on the lake's stocks, followed by advisories and any snakehead invasion; the other is a
 * block for each water with a bar per season and a verdict. Both turn raw numbers into words or
 * whole percents before showing them, and leave out whatever has no data.
 */
type Town = Pick<SimApi, "fishery" | "time">;

const advisedWaters = ["pond", "lake", "river", "creek"] as const;
/**
 * Limits the bars only; the comparison with past years searches the whole history.
 */
const seasonsShown = 16;

/**
 * Conditions that don't hold leave falsy entries, which are filtered out before joining. An
 * advisory is stored as the day it ends: one of 40 still shows on day 39 and is gone on day 40.
 */
export function lakeReport({ fishery, time }: Town): string {
  const { cold, general, tolerant } = fishery.stock.lake;
  const report = [
    `Lake report: trout water ${stockWord(cold)}, bass and walleye ${stockWord(general)}, carp and bullheads ${tolerant > 1.05 ? "taking over" : stockWord(tolerant)}`,
    fishery.ice && "the lake is frozen (ice fishing!)",
    fishery.iceTamarack && "Tamarack Lake is frozen",
    fishery.stocked?.year === time.year && "trout stocked this spring",
  ];
  const advisories = advisedWaters
    .filter((water) => fishery.advisory[water] > time.day)
    .map((water) => pill(`Advisory: ${waterLabels[water]}`, "bad"));
  return `<p>${report.filter(Boolean).join(" · ")}. ${advisories.join(" ")}</p>${invasionLine(fishery)}`;
}

/**
 * The bounds are strict, so exactly 0.85 is "fair" and exactly 0.3 is "very poor".
 */
function stockWord(stock: number): string {
  return stock > 0.85 ? "good" : stock > 0.55 ? "fair" : stock > 0.3 ? "poor" : "very poor";
}

function invasionLine({ invasion }: FisheryView): string {
  if (!invasion) return "";
  const warning = pill(`Snakeheads in ${invasion.body === "lake" ? "the lake" : "the farm pond"}`, "bad");
  return `<p>${warning} The county pays $25 for every one you keep. ${finiteOr(invasion.caught)} pulled out so far.</p>`;
}

/**
 * The current reading is preferred, with the last logged season as the fallback. A water with no
 * logged seasons is skipped even if it has a current reading, and with no rows the heading goes
 * too.
 */
export function waterReport({ fishery, time }: Town): string {
  const rows = waterKinds.flatMap((water) => {
    const history = fishery.healthLog[water] ?? [];
    const health = fishery.healthNow[water] ?? history.at(-1)?.h;
    if (history.length === 0 || health === undefined) return [];
    const bars = history.slice(-seasonsShown).map(seasonBar);
    const verdict = `${healthWord(health)} · fish health ${percentOf(health)}%${comparison(history, health, time)}`;
    return `<div class="fk-water">${bold(waterLabels[water])}<div class="fk-bars">${bars.join("")}</div>${note(verdict)}</div>`;
  });
  return rows.length > 0 ? heading("Water report · how healthy the fish are, season by season") + rows.join("") : "";
}

/**
 * Bars, verdict and trend all round here, so a trend never contradicts the figures printed beside
 * it.
 */
const percentOf = (health: number) => Math.round(health * 100);

/**
 * A bar is at least 6% high so that a season near zero can still be seen; its tooltip keeps the
 * real figure.
 */
function seasonBar({ y, s, h }: SeasonHealth): string {
  const tooltip = `Year ${y} ${pickWrapped(seasonNames, nonNegativeWhole(s)).toLowerCase()}: ${percentOf(h)}%`;
  return `<i style="height:${Math.max(6, percentOf(h))}%" title="${escapeMarkup(tooltip)}"></i>`;
}

/** With the same season three years ago, or else last year. */
function comparison(history: readonly SeasonHealth[], health: number, { year, season }: Town["time"]): string {
  // In year 5 this looks for the same season of year 2, then of year 4, and stops at the first it
  // finds. Equal percents count as "up": 0.704 against 0.696 are both 70.
  for (const years of [3, 1]) {
    const then = history.find(({ y, s }) => y === year - years && s === season);
    if (!then) continue;
    const trend = percentOf(health) >= percentOf(then.h) ? "up" : "down";
    return ` · ${trend} from ${percentOf(then.h)}% ${counted(years, "year")} ago`;
  }
  return "";
}
