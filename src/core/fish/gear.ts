// An angler's rods, coolers and licences. Prices are dollars.

import { ownValue } from "../json";

export interface RodDef {
  label: string;
  /** The longest cast, in metres. */
  reach: number;
  /** Divides a hooked fish's pull. */
  power: number;
  /** How well it shows a bite: more bites, and longer to strike them. */
  sense: number;
  /** Raises the tension at which the reel gives line. */
  drag: number;
  /** Metres reeled in a second. */
  speed: number;
  cost: number;
  /** It casts flies and nothing else. */
  flies?: true;
  desc: string;
}

export const rodKeys = ["cane", "spinning", "baitcast", "fly", "surf", "boat"] as const;
export type RodId = (typeof rodKeys)[number];

// biome-ignore format: table
export const rods: Readonly<Record<RodId, RodDef>> = {
  cane: {
    label: "Cane pole", reach: 9, power: 0.8, sense: 0.55, drag: 0.8, speed: 2.2, cost: 0,
    desc: "Grandpa's old cane pole. Short, simple, surprisingly fun.",
  },
  spinning: {
    label: "Spinning rod", reach: 17, power: 1.1, sense: 0.8, drag: 1, speed: 3.2, cost: 45,
    desc: "The all-rounder. Casts lures and bait.",
  },
  baitcast: {
    label: "Baitcaster", reach: 19, power: 1.45, sense: 0.8, drag: 1.3, speed: 3.6, cost: 120,
    desc: "Heavy line, heavy fish. Bass, pike, catfish.",
  },
  fly: {
    label: "Fly rod", reach: 13, power: 0.95, sense: 1, drag: 0.85, speed: 2.8, cost: 140, flies: true,
    desc: "Delicate and deadly on trout. Flies only.",
  },
  surf: {
    label: "Surf rod", reach: 30, power: 1.6, sense: 0.7, drag: 1.5, speed: 3.4, cost: 170,
    desc: "Launches bait past the breakers.",
  },
  boat: {
    label: "Offshore rod", reach: 14, power: 2.6, sense: 0.7, drag: 2.4, speed: 3, cost: 420,
    desc: "A winch with a handle. For tuna and halibut.",
  },
};

export interface CoolerDef {
  label: string;
  /** The fish that it holds. */
  cap: number;
  /** The first cooler is not for sale, and has neither. */
  cost?: number;
  desc?: string;
  /** What the shop allows for it toward a bigger one. */
  trade: number;
}

export const coolerKinds = ["std", "big", "marine"] as const;
export type CoolerKind = (typeof coolerKinds)[number];

// biome-ignore format: table
export const coolers: Readonly<Record<CoolerKind, CoolerDef>> = {
  std: { label: "Your first cooler", cap: 16, trade: 8 },
  big: {
    label: "Big cooler", cap: 32, cost: 140, trade: 35,
    desc: "A 70-quart cooler with a drain plug and rope handles. Holds 32 fish.",
  },
  marine: {
    label: "Wheeled marine cooler", cap: 48, cost: 320, trade: 80,
    desc: "120 quarts on two wheels, with rod holders and a measuring rule on the lid. Holds 48 fish.",
  },
};

/** A journal with no cooler, or with one that is not listed, has the first. */
export function coolerCapacity(journal: { coolerKind?: string }): number {
  return (ownValue(coolers, journal.coolerKind ?? "") ?? coolers.std).cap;
}

export type LicenseKind = "fresh" | "salt";

/** A licence lapses with the year in which it was bought. */
export const licensePrices: Readonly<Record<LicenseKind, number>> = { fresh: 18, salt: 22 };
