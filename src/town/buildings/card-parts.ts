// The lines that a building's card is made of. A `text` is escaped here; everything else is markup.

import { clamp01 } from "../../core/math";
import { escapeHtml, percent } from "../../core/text";

/** A label, and its value as markup. */
export type CardFigure = readonly [label: string, value: string];

export function cardHeading(text: string): string {
  return `<div class="bc-h">${escapeHtml(text)}</div>`;
}

/** `tail` follows the text. */
export function cardSubline(text: string, tail = ""): string {
  return text || tail ? `<div class="bc-s">${escapeHtml(text)}${tail}</div>` : "";
}

export function cardParagraph(text: string): string {
  return text && `<div class="bc-p">${escapeHtml(text)}</div>`;
}

export function cardAside(text: string): string {
  return text && `<div class="bc-p mut">${escapeHtml(text)}</div>`;
}

/** A paragraph that opens with a name in bold. */
export function cardEntry(before: string, nameText: string, after: string): string {
  return `<div class="bc-p">${before}<b>${escapeHtml(nameText)}</b>${after}</div>`;
}

export function cardGrid(rows: readonly (CardFigure | false)[]): string {
  return `<div class="bc-g">${rows.map((row) => (row ? `<span>${row[0]}</span><span>${row[1]}</span>` : "")).join("")}</div>`;
}

export function toned(tone: "good" | "warn" | "bad", text: string): string {
  return `<span style="color:var(--${tone})">${escapeHtml(text)}</span>`;
}

/** `value` is 0 to 1, and high is good. */
export function meterBar(value: number): string {
  const tone = value > 0.55 ? "good" : value > 0.3 ? "warn" : "bad";
  return `<span class="prog" style="display:block"><i style="width:${percent(clamp01(value))};background:var(--${tone})"></i></span>`;
}
