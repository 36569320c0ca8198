// What the town has to talk about.

import type { BuzzEntry } from "../../../api/town-life";

export interface ChatterRecords {
  chatter: ChatterState;
}

export interface ChatterState {
  /** Oldest first. */
  buzz: BuzzEntry[];
  /** The game hours of the last storm, and of the last snowfall that settled. */
  storm: number;
  snow: number;
}

export function newChatter(): ChatterState {
  return { buzz: [], storm: -99, snow: -99 };
}
