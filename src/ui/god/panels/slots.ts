// A panel's fixed markup has slots: `data-b` for a text, `data-h` for markup and `data-c` for a chart.
// A slot is written only when what it gets differs from what it got last.

import { escapeMarkup } from "../../../core/text";
import { makeElement } from "../../dom";
import { patchMarkup } from "../../patch-markup";
import type { Pair } from "./pieces";
import { pairRows } from "./pieces";
import type { SparkOptions } from "./spark";
import { drawSpark } from "./spark";
import type { ThemeColors } from "./tones";

const lastWritten = new WeakMap<Element, string>();
const flashMs = 2500;

export class Slots {
  private readonly texts: Map<string | null, HTMLElement>;
  private readonly markups: Map<string | null, HTMLElement>;
  private readonly charts: Map<string | null, HTMLCanvasElement>;

  constructor(
    readonly element: HTMLElement,
    private readonly colours: Readonly<ThemeColors>,
  ) {
    this.texts = slotsBy(element, "data-b");
    this.markups = slotsBy(element, "data-h");
    this.charts = slotsBy(element, "data-c");
  }

  setText(key: string, text: string): void {
    const slot = this.texts.get(key);
    if (slot && isNewFor(slot, text)) slot.textContent = text;
  }

  setHtml(key: string, markup: string): void {
    const slot = this.markups.get(key);
    if (slot && isNewFor(slot, markup)) patchMarkup(slot, markup);
  }

  setPairs(key: string, pairs: readonly (Pair | false | null)[]): void {
    this.setHtml(key, pairRows(pairs));
  }

  /** For markup that is costly to make: `build` runs only when `stamp` has changed. */
  setStamped(key: string, stamp: string, build: () => string): void {
    const slot = this.markups.get(key);
    if (slot && isNewFor(slot, stamp)) patchMarkup(slot, build());
  }

  drawChart(key: string, values: readonly number[], options: SparkOptions): void {
    const canvas = this.charts.get(key);
    if (canvas) drawSpark(canvas, values, options, this.colours);
  }

  /** A red box on top of everything else, for a moment. */
  flashFail(text: string): void {
    const box = makeElement("div", "qmg-msg fail qmg-flash", escapeMarkup(text));
    this.element.prepend(box);
    setTimeout(() => box.remove(), flashMs);
  }
}

function slotsBy<Slot extends HTMLElement>(root: HTMLElement, attribute: string): Map<string | null, Slot> {
  return new Map(
    [...root.querySelectorAll<Slot>(`[${attribute}]`)].map((slot) => [slot.getAttribute(attribute), slot]),
  );
}

function isNewFor(slot: Element, content: string): boolean {
  if ((lastWritten.get(slot) ?? "") === content) return false;
  lastWritten.set(slot, content);
  return true;
}
