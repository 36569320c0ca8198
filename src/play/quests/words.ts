// What all trackers write with: the player's own keys, notices, and the journal's markup.
// In the markup helpers a parameter called `text` is escaped; all others are markup.

import type { GameApi } from "../../api/game";
import type { NoticeInput, QuestCard } from "../../api/hud";
import { keyForCode, keyLabel } from "../../core/keys";
import { escapeMarkup } from "../../core/text";

const jobKeyPattern = /\{([A-Z])\}/g;

const wordJoiner = "\u2060";

/**
 * Turns "{J}" into the label of the key that now does the job of J. Notices and the card pass their texts through
 * `remapKeyHints`, so a key that has moved gets an invisible mark before it, which keeps it from being moved again.
 */
export function withKeys(text: string): string {
  return text.replace(jobKeyPattern, (_, letter) => {
    const label = keyLabel(keyForCode(`Key${letter}`));
    return label === letter ? label : wordJoiner + label;
  });
}

/** The number key of the hotbar slot that holds an item. */
export function slotNumber({ hotbar }: Pick<GameApi, "hotbar">, item: string): string | null {
  return hotbar.includes(item) ? String((hotbar.indexOf(item) + 1) % 10) : null;
}

/** An ordinary notice of the farm. Empty paragraphs are left out. */
export function farmNotice(headline: string, ...paragraphs: string[]): NoticeInput {
  return { category: "farm", headline, body: paragraphs.filter(Boolean).join("\n\n"), severity: 1 };
}

/** A tracker's word on its next step, which takes the place of what it said about the last. */
export function stepNotice(subject: string, headline: string, ...paragraphs: string[]): NoticeInput {
  return { ...farmNotice(headline, ...paragraphs), subject };
}

/** "Title · 2/3: action". */
export function cardLine(card: QuestCard | null): string {
  if (!card) return "";
  return `${card.title}${card.step ? ` · ${card.step}/${card.total}` : ""}: ${card.action}`;
}

export function tagged(tag: string, className: string, text: string): string {
  return `<${tag}${className && ` class="${className}"`}>${escapeMarkup(text)}</${tag}>`;
}

export const headingTag = (text: string) => tagged("h3", "", text);
export const boldTag = (text: string) => tagged("b", "", text);
export const mutedTag = (text: string) => tagged("span", "mut", text);
export const descTag = (text: string) => tagged("div", "desc", text);
/** The player's own success. */
export const successTag = (text: string) => tagged("span", "you", text);

export function rowTag(main: string, right = ""): string {
  return `<div class="fk-row"><div>${main}</div>${right && `<div>${right}</div>`}</div>`;
}

/** Folded until the player opens it. By its key it stays open when the tab is drawn again. */
export function foldedTag(key: string, summary: string, content: string): string {
  return `<details data-key="${key}"><summary data-key="${key}:summary">${summary}</summary>${content}</details>`;
}

export interface ChapterFrame {
  tracking: boolean;
  title: string;
  count: string;
  /** Markup: what stands at the right of the head, and what follows below it. */
  right: string;
  body: string;
}

export function chapterTag({ tracking, title, count, right, body }: ChapterFrame): string {
  return `<section class="onboard-chapter${tracking ? " tracked" : ""}"><div class="onboard-head">
    <div>${boldTag(title)}${tagged("div", "onboard-count", count)}</div>${right}</div>${body}</section>`;
}

/** `mark` is the name of the data attribute that carries the chapter's id. */
export function chapterButton(mark: string, id: string, label: string, pressed?: boolean): string {
  const state = pressed === undefined ? "" : ` aria-pressed="${pressed}"`;
  return `<button class="btn${pressed ? " pri" : ""}" data-${mark}="${id}" data-key="${mark}:${id}"${state}>${label}</button>`;
}

export function onChapterButtons(tab: HTMLElement, mark: string, press: (id: string) => void): void {
  for (const button of tab.querySelectorAll(`[data-${mark}]`)) {
    button.addEventListener("click", () => press(button.getAttribute(`data-${mark}`) ?? ""));
  }
}
