// How large everything is drawn, from the window's size and the player's "Interface size".

import { clamp } from "../../core/math";

export interface InterfaceScale {
  /** The zoom of the overlay. */
  overlay: number;
  /** The scale of the quest and notice cards, which are read at length: never below 1. */
  reading: number;
  /** The zoom of God Mode's panels. */
  godPanels: number;
  /** The zoom that windows get where there is room. */
  windows: number;
  /** In the overlay's own pixels. */
  compassWidth: number;
  /** The corner cards no longer fit beside the bottom bar. */
  narrow: boolean;
}

/** The window size at which the overlay is drawn at its natural size. */
const naturalWidth = 1700;
const naturalHeight = 960;

/** The quest and notice cards side by side, and the margin that they leave. */
const readingWidth = 836;
const readingMargin = 48;

/** God Mode's two panels side by side, and the view that they leave between them. */
const godPanelsWidth = 724;
const godViewWidth = 420;

/** What the time and money cards take of the top edge. */
const topCardsWidth = 604;
const narrowBelow = 1260;

export function interfaceScale(width: number, height: number, multiplier: number): InterfaceScale {
  const automatic = clamp(Math.min(width / naturalWidth, height / naturalHeight), 0.85, 1.35);
  const overlay = clamp(automatic * multiplier, 0.6, 2);
  const windows = Math.max(1, automatic) * multiplier;
  const layoutWidth = width / overlay;
  return {
    overlay,
    reading: Math.max(1, Math.min(overlay, (width - readingMargin) / readingWidth)),
    godPanels: zoomWithin(windows, (width - godViewWidth) / godPanelsWidth),
    windows,
    compassWidth: Math.round(clamp(layoutWidth - topCardsWidth, 200, 640)),
    narrow: layoutWidth < narrowBelow,
  };
}

/** The wanted zoom, lowered to the largest that fits. Want of room alone never takes it below 1. */
export function zoomWithin(wanted: number, fitting: number): number {
  return Math.max(Math.min(wanted, fitting), Math.min(wanted, 1));
}
