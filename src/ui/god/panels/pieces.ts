// The pieces that the panels' markup is made of. A `text`, `label` or `name` is escaped here; all else is markup.

import type { ActionResult } from "../../../api/civic";
import { clamp01, positivePart, totalOf } from "../../../core/math";
import { escapeMarkup } from "../../../core/text";
import { formatPercent } from "./formats";
import type { ThemeColour, Tone } from "./tones";

/** A label, its value as markup, and the value's tone. */
export type Pair = readonly [label: string, value: string, tone?: Tone];

export interface MixPart {
  colour: string;
  value: number;
  /** Its tooltip on the bar, and its entry in the legend; no entry without one. */
  title?: string;
  legend?: string;
}

export function tinted(tone: Tone, text: string): string {
  return tone ? `<span class="qmg-${tone}">${escapeMarkup(text)}</span>` : escapeMarkup(text);
}

export function boldText(text: string, tone: Tone = ""): string {
  return `<b>${tinted(tone, text)}</b>`;
}

export function smallLine(markup: string): string {
  return `<div class="qmg-small">${markup}</div>`;
}

export function descriptionLine(text: string): string {
  return `<div class="qmg-desc">${escapeMarkup(text)}</div>`;
}

/** A line with one part at each end. */
export function spreadLine(left: string, right: string): string {
  return `<div class="qmg-lob"><span>${left}</span><span>${right}</span></div>`;
}

/** The rows, or the line that says there are none. */
export function rowsOr(rows: readonly string[], text: string): string {
  return rows.join("") || `<div class="qmg-empty">${escapeMarkup(text)}</div>`;
}

export function statusPill(kind: string, text = kind): string {
  return `<span class="qmg-pill ${escapeMarkup(kind)}">${escapeMarkup(text)}</span>`;
}

/** The pill of a bill, by whether it is for growth or green. */
export function directionPill(direction: number, text: string): string {
  return statusPill(direction > 0 ? "growth" : direction < 0 ? "green" : "neutral", text);
}

/** `key` tells the card from its neighbours when their list changes. */
export function keyedCard(key: string | number, name: string, aside: string, body: string): string {
  const head = `<div class="qmg-cardh"><span class="qmg-cardt">${escapeMarkup(name)}</span>${aside}</div>`;
  return `<div class="qmg-card" data-key="${escapeMarkup(String(key))}">${head}${body}</div>`;
}

/** The attributes of a control that the click dispatcher knows. */
export function actionAttributes(action: string, id: string | number = ""): string {
  return `data-act="${action}" data-id="${escapeMarkup(String(id))}"`;
}

/** The same for a card or a row, which the keyboard must reach too. */
export function clickableAttributes(action: string, id: string | number): string {
  return `${actionAttributes(action, id)} data-key="${escapeMarkup(String(id))}" role="button" tabindex="0"`;
}

export function panelButton(label: string, kind: string, attributes: string): string {
  return `<button type="button" class="qmg-btn ${kind}" ${attributes}>${escapeMarkup(label)}</button>`;
}

export function panelSection(heading: string, body: string, aside = ""): string {
  const head = `<div class="qmg-sech"><span>${heading}</span><span>${aside}</span></div>`;
  return `<div class="qmg-sec">${head}<div class="qmg-secb">${body}</div></div>`;
}

export function textSlot(key: string, className = ""): string {
  return `<span class="${className}" data-b="${key}"></span>`;
}

export function markupSlot(key: string, className = ""): string {
  return `<div class="${className}" data-h="${key}"></div>`;
}

export function chartSlot(key: string, className: "qmg-spark" | "qmg-chart"): string {
  return `<canvas class="${className}" data-c="${key}"></canvas>`;
}

export function sparkRow(key: string, label: string, tooltip: string): string {
  const cells = markupSlot(`m.${key}`, "qmg-val") + chartSlot(`m.${key}`, "qmg-spark");
  return `<div class="qmg-row" title="${escapeMarkup(tooltip)}"><span class="qmg-lbl">${escapeMarkup(label)}</span>${cells}</div>`;
}

/** The rows of a "qmg-kv" list, or the cells of "qmg-grid3" and "qmg-hstat". */
export function pairRows(pairs: readonly (Pair | false | null)[]): string {
  const row = ([label, value, tone]: Pair) =>
    `<div><span>${escapeMarkup(label)}</span><b class="${tone ? `qmg-${tone}` : ""}">${value}</b></div>`;
  return pairs.map((pair) => (pair ? row(pair) : "")).join("");
}

/** `fraction` is 0 to 1; a "mid" bar has a mark at its centre. */
export function fillBar(fraction: number, colour: ThemeColour, kind: "mid" | "" = "", from = 0): string {
  const place = `left:${formatPercent(from, 1)};width:${formatPercent(clamp01(fraction), 1)}`;
  return `<div class="qmg-bar ${kind}"><i style="${place};background:var(--${colour})"></i></div>`;
}

/** Grows from the middle: to the right for a `value` up to 1, to the left for one down to -1. */
export function leaningBar(value: number, right: ThemeColour, left: ThemeColour): string {
  const half = Math.min(1, Math.abs(value)) / 2;
  return value >= 0 ? fillBar(half, right, "mid", 0.5) : fillBar(half, left, "mid", 0.5 - half);
}

/** A stacked bar and its legend. A negative part has no width. */
export function mixBar(parts: readonly MixPart[]): string {
  const total = Math.max(1, totalOf(parts.map(({ value }) => positivePart(value))));
  const segments = parts.map(({ colour, value, title = "" }) => {
    const width = formatPercent(positivePart(value) / total, 1);
    return `<i style="width:${width};background:${colour}" title="${escapeMarkup(title)}"></i>`;
  });
  const entries = parts.map(({ colour, legend }) =>
    legend ? `<span><i style="background:${colour}"></i>${escapeMarkup(legend)}</span>` : "",
  );
  return `<div class="qmg-mix">${segments.join("")}</div><div class="qmg-leg">${entries.join("")}</div>`;
}

export function messageBox({ ok, message }: ActionResult): string {
  return `<div class="qmg-msg ${ok ? "ok" : "fail"}">${escapeMarkup(message)}</div>`;
}
