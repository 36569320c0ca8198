// The small pieces of markup that windows are made of. Parameters called `text` are escaped here; all others are markup.

import { clamp01, finiteOr } from "../../core/math";
import { escapeHtml } from "../../core/text";

/** A column's heading, and whether it holds figures, a picture or buttons. */
export type Column = string | readonly [heading: string, kind: "num" | "pic" | "acts"];

export const pictureColumn: Column = ["", "pic"];
export const buttonsColumn: Column = ["", "acts"];

export function figures(heading: string): Column {
  return [heading, "num"];
}

export function table(columns: readonly Column[], rows: readonly (readonly (string | number)[])[]): string {
  const classes = columns.map((column) => (typeof column === "string" ? "" : ` class="${column[1]}"`));
  const heads = columns.map(
    (column, at) => `<th${classes[at]}>${typeof column === "string" ? column : column[0]}</th>`,
  );
  const lines = rows.map((row) => `<tr>${row.map((cell, at) => `<td${classes[at]}>${cell}</td>`).join("")}</tr>`);
  return `<table><thead><tr>${heads.join("")}</tr></thead><tbody>${lines.join("")}</tbody></table>`;
}

export function heading(text: string): string {
  return `<h3>${escapeHtml(text)}</h3>`;
}

/** A heading that folds away what stands under it. `id` keeps it as the player left it. */
export function folded(id: string, text: string, content: string, open = false): string {
  return `<details id="${id}"${open ? " open" : ""}><summary>${heading(text)}</summary>${content}</details>`;
}

export function paragraph(text: string, className = ""): string {
  return text ? `<p${className && ` class="${className}"`}>${escapeHtml(text)}</p>` : "";
}

/** A small line under a name or a figure. */
export function note(text: string): string {
  return text ? `<div class="desc">${escapeHtml(text)}</div>` : "";
}

export function styled(className: "up" | "down" | "mut", text: string): string {
  return `<span class="${className}">${escapeHtml(text)}</span>`;
}

export function bold(text: string): string {
  return `<b>${escapeHtml(text)}</b>`;
}

/** In the rising style from zero up, else in the falling one. */
export function bySign(amount: number, text: string): string {
  return styled(amount >= 0 ? "up" : "down", text);
}

export function progressBar(fraction: number, colour = "var(--accent)"): string {
  const width = Math.round(clamp01(finiteOr(fraction)) * 100);
  return `<div class="prog"><i style="width:${width}%;background:${colour}"></i></div>`;
}

/** A row of buttons that wraps. */
export function choices(parts: readonly string[]): string {
  return `<div class="choices">${parts.join("")}</div>`;
}
