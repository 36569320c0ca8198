// The angler's whole record, which is also the save's `fishing` section. Weights are pounds, lengths inches, and a
// day is a game day.

import type { FightDifficulty } from "../core/fish/difficulties";
import type { CoolerKind, RodId } from "../core/fish/gear";
import type { FishVariant, HotSpot } from "../core/fish/species-types";
import type { TackleId } from "../core/fish/tackle";
import type { TackleCounts } from "../core/fish/tackle-box";
import type { WaterKind } from "../core/fish/waters";

export type FishingJournal = {
  v: number;
  /** The rod in hand, and those owned. */
  rod: RodId;
  rods: Partial<Record<RodId, 1>>;
  tackle: TackleCounts;
  /** What goes on the line, and the natural bait that every cast uses up. */
  sel: TackleId | null;
  castBait: TackleId | null;
  difficulty: FightDifficulty;
  /** By the id of a species, of a legend, and of a piece of junk. */
  species: Record<string, SpeciesLog | undefined>;
  legends: Record<string, LandedLegend | undefined>;
  junk: Record<string, number | undefined>;
  /** The notes found in bottles, in order. */
  bottles: string[];
  cooler: CoolerFish[];
  /** The legends on the farmhouse wall. */
  mounts: string[];
  /** The day on which each was gained: "finder", "luckystone". */
  charms: Record<string, number | undefined>;
  /** Dollars received for invasive fish. */
  bounty: number;
  stats: FishingStats;
  /** The first cooler when missing. */
  coolerKind?: CoolerKind;
  /** The starter goals' state and the strongbox's day. They come back from a save unchecked: their owners read them. */
  starter?: unknown;
  hunt?: unknown;
};

export interface FishingStats {
  casts: number;
  /** Fish settled on the catch card, legends included. */
  caught: number;
  kept: number;
  released: number;
  snapped: number;
  /** Fish that got away, snapped lines included. */
  lostFish: number;
  junk: number;
  /** Real seconds with the rod out. */
  secs: number;
  /** Legends do not count. */
  heaviest: { sp: string; w: number } | null;
}

export interface LandedLegend {
  day: number;
  w: number;
  len: number;
  kept: boolean;
}

/** One fish of a species' log. `water` is the water's label, not its kind. */
export interface LoggedFish {
  w: number;
  len?: number;
  day?: number;
  water?: string;
}

/** An older log lacks the optional parts until its next fish. */
export interface SpeciesLog {
  n: number;
  first?: { day: number; water: string };
  /** The heaviest, the lightest, the longest and the healthiest. */
  best: LoggedFish;
  small: LoggedFish;
  long?: LoggedFish;
  healthy?: LoggedFish & { h: number };
  variants?: Partial<Record<FishVariant, number>>;
  /** The sum of all its fishes' health. */
  hsum?: number;
  /** Fish landed by tackle, by part of the day, by season and by hot spot. */
  baits?: Partial<Record<TackleId, number>>;
  tods?: number[];
  seasons?: number[];
  hots?: Partial<Record<HotSpot, number>>;
  waters: Partial<Record<WaterKind, 1>>;
}

export interface CoolerFish {
  species: string;
  w: number;
  len: number;
  water: WaterKind;
  /** Its quality, 0.3 to 1.1. */
  q: number;
  day: number;
  /** Its health, 0 to 1. */
  h: number;
  variant?: FishVariant;
  /** Too much mercury, or caught under an advisory. */
  unsafe?: true;
  /** Years. */
  age?: number;
}
