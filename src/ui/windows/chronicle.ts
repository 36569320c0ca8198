// The town's chronicle: a table of its finished years, and the events that it remembers.

import type { ChronicleEntry, YearRecord } from "../../api/town-life";
import { escapeHtml } from "../../core/text";
import { find } from "../dom";
import { openWindowKind } from "../hud/modals";
import type { WindowHost } from "../hud-game";
import { openMenu } from "./frame";

/**
 * Headings and cells are both made from this list, so a new figure takes one entry and the columns
 * can't drift apart. The year and the mayor stand outside it, at either end. A forest share of
 * 0.347 shows as "35%".
 */
const figureColumns: readonly [heading: string, figure: (year: YearRecord) => number | string][] = [
  ["People", (year) => year.pop],
  ["Born", (year) => year.births],
  ["Died", (year) => year.deaths],
  ["Stayed", (year) => year.stayed],
  ["Left", (year) => year.left],
  ["Town air", (year) => `AQI ${year.aqi}`],
  ["Forest", (year) => `${Math.round(year.forest * 100)}%`],
];

export function openChronicle({ hud, game }: WindowHost): void {
  // Has to be read before `openMenu` below, which makes the chronicle the open window. It decides
  // both where the way back leads and what its button says.
  const fromPauseMenu = openWindowKind(hud) === "pause";
  // Without a running sim both lists are empty, and the window shows the two placeholder
  // sentences.
  const people = game.sim?.people;
  const modal = openMenu(hud, {
    kind: "chronicle",
    title: "The Dazediraz Chronicle",
    body: yearTable(people?.years ?? []) + entryList(people?.chronicle ?? []),
    // Goes back to the pause menu if the chronicle was opened from there, and otherwise closes the
    // interface.
    back: () => (fromPauseMenu ? hud.openPause() : game.closeUI()),
    backId: "ch-x",
    backLabel: fromPauseMenu ? "Back (Esc)" : "Close (Esc)",
  });
  // It holds no control, so the keyboard could not scroll it otherwise.
  find(modal, ".body").tabIndex = 0;
}

function yearTable(years: readonly YearRecord[]): string {
  if (years.length === 0) return '<p class="mut">The first year ends on day 28.</p>';
  const headings = figureColumns.map(([heading]) => `<th class="num">${heading}</th>`).join("");
  // The newest year comes first. The list is copied because `reverse` works in place and would
  // turn round the sim's own records.
  const rows = [...years].reverse().map(yearRow).join("");
  return `<table class="year-table"><tr><th>Year</th>${headings}<th>Mayor</th></tr>${rows}</table>`;
}

/**
 * The figures may be numbers or texts, so each is made a string before it is escaped. Their order
 * follows `figureColumns`, as the headings do.
 */
function yearRow(year: YearRecord): string {
  const figures = figureColumns.map(([, figure]) => `<td class="num">${escapeHtml(String(figure(year)))}</td>`);
  return `<tr><td>${escapeHtml(String(year.year))}</td>${figures.join("")}<td>${escapeHtml(year.mayor)}</td></tr>`;
}

/**
 * Newest first, on a copy for the same reason as the years. No entries join to an empty string,
 * which brings up the placeholder.
 */
function entryList(entries: readonly ChronicleEntry[]): string {
  return [...entries].reverse().map(entryRow).join("") || '<p class="mut">Nothing recorded yet.</p>';
}

function entryRow({ day, kind, title, text }: ChronicleEntry): string {
  return `
    <div class="news">
      <div class="c">${escapeHtml(`day ${day} · ${kind}`)}</div>
      <b>${escapeHtml(title)}</b>
      <div class="desc">${escapeHtml(text)}</div>
    </div>`;
}
