// The labels that float over the valley. Their texts follow the town four times a second; every frame projects them,
// and places them by rank so that none covers another. A label is measured only when its text has changed length.

import { clamp } from "../../core/math";
import { makeElement } from "../dom";
import { panelZoom } from "./controls";
import type { LabelSite } from "./label-sites";
import { labelSites } from "./label-sites";
import type { LabelSources, LabelText } from "./label-texts";
import { describeLabel } from "./label-texts";

interface GodLabel extends LabelSite {
  e: HTMLElement;
  text: LabelText | null;
  /** The markup last written, and its size in pixels; a width of 0 is to be measured. */
  html: string;
  w: number;
  h: number;
  /** This frame's anchor on the screen, and its depth. */
  px: number;
  py: number;
  depth: number;
  /** Pixels from its middle to the anchor. */
  tail: number;
  /** As the element stands. */
  shown: { visible: boolean; px: number; py: number; opacity: number; tail: number };
}

const textSeconds = 0.25;
/** The pixels under the left and the right panel, at their plain size, and the gap between a panel and the view. */
const leftStrip = 345;
const rightStrip = 400;
const panelGap = 8;
/** Pixels kept free around a label. */
const margin = 3;

export class GodLabels {
  readonly layer = makeElement("div", "godlabels");
  private readonly labels: GodLabel[];
  /** Reused by every frame. */
  private readonly candidates: GodLabel[] = [];
  private readonly placed: GodLabel[] = [];
  private textAge = textSeconds;
  private zoom = 1;

  constructor(
    private readonly sources: LabelSources,
    onPick: (x: number, z: number) => void,
  ) {
    this.labels = labelSites().map((site) => {
      const { kind } = site.subject;
      const e = makeElement("div", kind === "you" || kind === "district" ? `godlabel ${kind}` : "godlabel");
      e.hidden = true;
      e.addEventListener("click", () => onPick(site.x, site.z));
      this.layer.append(e);
      const shown = { visible: false, px: 0, py: 0, opacity: 1, tail: 0 };
      return { ...site, e, text: null, html: "", w: 0, h: 0, px: 0, py: 0, depth: 0, tail: 0, shown };
    });
  }

  /** The next frame reads the town and measures every label anew. */
  invalidate(): void {
    this.textAge = textSeconds;
    this.zoom = panelZoom();
    for (const label of this.labels) label.w = 0;
  }

  frame(dt: number, dist: number, viewProj: ArrayLike<number>, width: number, height: number): void {
    const { candidates, placed } = this;
    this.readTown(dt);
    candidates.length = placed.length = 0;
    for (const label of this.labels) {
      const { text } = label;
      const seen = text && isInRange(label, text, dist) && projectLabel(label, viewProj, width, height);
      if (seen && label.px >= leftStrip * this.zoom && label.px <= width - rightStrip * this.zoom) {
        writeLabel(label, text.markup);
        candidates.push(label);
      } else showLabel(label, false);
    }
    // All writes, then all reads: the page lays itself out once at most.
    for (const label of candidates) if (label.w === 0) measureLabel(label);
    for (const label of candidates.sort(byRank)) {
      this.moveFromPanels(label, width);
      const free = !overlapsAny(label, placed);
      showLabel(label, free);
      if (!free) continue;
      placed.push(label);
      placeLabel(label, dist);
    }
  }

  /** None reaches under a panel: it steps aside, and its tail still points at the place. */
  private moveFromPanels(label: GodLabel, width: number): void {
    const { px, w } = label;
    const left = (leftStrip - panelGap) * this.zoom + w / 2;
    const right = width - (rightStrip - panelGap) * this.zoom - w / 2;
    label.px = Math.round(clamp(px, Math.min(left, right), Math.max(left, right)));
    label.tail = px - label.px;
  }

  private readTown(dt: number): void {
    this.textAge += dt;
    if (this.textAge < textSeconds) return;
    this.textAge = 0;
    for (const label of this.labels) {
      label.text = describeLabel(label, this.sources);
      if (label.text) label.prio = label.text.prio;
    }
  }
}

function isInRange({ subject, prio }: GodLabel, { beyond, within }: LabelText, dist: number): boolean {
  return dist > beyond && dist < within && (dist <= 520 || prio >= 3 || subject.kind === "district");
}

/** False when the anchor is behind the eye or off the screen. */
function projectLabel(label: GodLabel, m: ArrayLike<number>, width: number, height: number): boolean {
  const { x, y, z } = label;
  const depth = m[3] * x + m[7] * y + m[11] * z + m[15];
  if (depth < 1) return false;
  const across = (m[0] * x + m[4] * y + m[8] * z + m[12]) / depth;
  const up = (m[1] * x + m[5] * y + m[9] * z + m[13]) / depth;
  if (Math.abs(across) > 1.1 || Math.abs(up) > 1.1) return false;
  label.depth = depth;
  label.px = Math.round((across / 2 + 0.5) * width);
  label.py = Math.round((0.5 - up / 2) * height);
  return true;
}

function writeLabel(label: GodLabel, markup: string): void {
  if (markup !== label.html) {
    if (Math.abs(markup.length - label.html.length) > 4) label.w = 0;
    label.e.innerHTML = label.html = markup;
  }
  if (label.w === 0) showLabel(label, true);
}

function measureLabel(label: GodLabel): void {
  label.w = label.e.offsetWidth || 120;
  label.h = label.e.offsetHeight || 30;
}

function byRank(a: GodLabel, b: GodLabel): number {
  return b.prio - a.prio || a.depth - b.depth;
}

function overlapsAny({ px, py, w, h }: GodLabel, placed: readonly GodLabel[]): boolean {
  for (const other of placed) {
    const across = Math.abs(px - other.px) < (w + other.w) / 2 + 2 * margin;
    if (across && py - h < other.py + 2 * margin && other.py - other.h < py + 2 * margin) return true;
  }
  return false;
}

function showLabel({ e, shown }: GodLabel, visible: boolean): void {
  if (shown.visible === visible) return;
  shown.visible = visible;
  e.hidden = !visible;
}

function placeLabel({ e, shown, subject: { kind }, px, py, tail }: GodLabel, dist: number): void {
  if (px !== shown.px || py !== shown.py) e.style.transform = `translate(${px}px, ${py}px) translate(-50%, -100%)`;
  const opacity = kind === "district" ? 0.75 : kind !== "you" && dist > 650 ? 0.6 : 1;
  if (opacity !== shown.opacity) e.style.opacity = String(opacity);
  if (tail !== shown.tail) e.style.setProperty("--tail", `${tail}px`);
  shown.tail = tail;
  shown.px = px;
  shown.py = py;
  shown.opacity = opacity;
}
