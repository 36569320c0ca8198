// What the panels remember while the valley stands, and what a tab is. None of it is saved.

import type { ActionResult } from "../../../api/civic";
import type { SimApi } from "../../../api/sim";
import type { Slots } from "./slots";

// biome-ignore format: list
export type TabId =
  | "economy" | "companies" | "government" | "people" | "water" | "contracts" | "involved" | "news" | "chronicle";

export interface PanelState {
  open: boolean;
  tab: TabId;
  /** The name of the chosen map layer. */
  layer: string | null;
  /** A category or "all", and how many items are listed. */
  newsFilter: string;
  newsLimit: number;
  /** The id of the newest item, and those of the offers, that the player has had before them. */
  seenNews: number;
  seenContracts: Set<string>;
  /** What was last typed into each amount field. */
  amounts: Map<string, string>;
  /** The town's answer to the last civic action, or to a refused contract. */
  lastMsg: ActionResult | null;
  /** Seconds since the last text and chart pass. */
  textAcc: number;
  chartAcc: number;
  /** The firms whose accounts are unfolded. */
  expanded: Set<string>;
}

/** Somewhere to fly to; `id` is a firm's. */
export interface FocusPlace {
  x: number;
  z: number;
  id?: string;
  citizenId?: number;
}

/** What a tab works with. */
export interface TabView {
  pane: Slots;
  sim: SimApi;
  state: PanelState;
  onFocus(place: FocusPlace): void;
}

export interface PanelTab {
  id: TabId;
  label: string;
  /** Written once; after that only its slots change. */
  paneMarkup(sim: SimApi): string;
  render(view: TabView): void;
  renderCharts?(view: TabView): void;
  /** By the `data-act` of its controls. The tab is rendered again after each. */
  actions?: Record<string, (view: TabView, id: string, control: HTMLElement) => void>;
}

export const firstNewsLimit = 120;

export function newPanelState(): PanelState {
  return {
    open: false,
    tab: "economy",
    layer: null,
    newsFilter: "all",
    newsLimit: firstNewsLimit,
    seenNews: 0,
    seenContracts: new Set(),
    amounts: new Map(),
    lastMsg: null,
    textAcc: 1,
    chartAcc: 2,
    expanded: new Set(),
  };
}
