// What is written down about a species of fish. Weights are pounds, lengths inches and prices dollars.

import type { TackleId } from "./tackle";
import type { WaterKind } from "./waters";

/** Species that thrive and suffer together. The town keeps one stock for each in every body of water. */
export const fishGuilds = ["cold", "general", "tolerant", "marine"] as const;
export type FishGuild = (typeof fishGuilds)[number];

export type FightStyle = "bulldog" | "runner" | "jumper" | "diver" | "snagger";
export const fishVariants = ["albino", "golden", "blue", "tiger"] as const;
export type FishVariant = (typeof fishVariants)[number];
export type VariantOdds = readonly [variant: FishVariant, oneIn: number];
export const hotSpotKinds = ["drain", "outfall", "dock", "lights"] as const;
export type HotSpot = (typeof hotSpotKinds)[number];
export type FishColours = readonly [back: string, belly: string, fin: string];
export type FishNotes = readonly [looks: string, tip: string, lore: string];
export type BaitFactors = Readonly<Partial<Record<TackleId, number>>>;

// biome-ignore format: list
export type FishShape =
  | "panfish" | "trout" | "bass" | "catfish" | "carp" | "pike" | "eel" | "salmon" | "flat" | "tuna" | "shark" | "sword"
  | "sturgeon";

/** What every row says. */
export interface SpeciesFacts {
  name: string;
  /** Where it bites; the first is its home. */
  water: readonly WaterKind[];
  guild: FishGuild;
  rarity: 1 | 2 | 3 | 5;
  w: readonly [least: number, typical: number, most: number];
  /** Its length is this times the cube root of its weight. */
  k: number;
  col: FishColours;
  /** How well each tackle works on it. */
  bait: BaitFactors;
}

/** What a row may leave to the defaults. */
export interface SpeciesHabits {
  /** Factors on its bites. */
  time: readonly [dawn: number, day: number, dusk: number, night: number];
  season: readonly [spring: number, summer: number, autumn: number, winter: number];
  weather: Readonly<Partial<Record<"overcast" | "rain" | "front" | "clear", number>>>;
  depth: "shallow" | "mid" | "deep" | "any";
  /** Its liking for weeds, logs and rock, 0 to 1. */
  cover: number;
  fight: FightStyle;
  /** Its strength against a rod's. */
  power: number;
  /** Seconds in which a bite can be struck. */
  hook: number;
  /** For a pound. */
  price: number;
  /** The body of its icon and of its stand-by model. */
  shape: FishShape;
  /** It may be photographed, but never kept or sold. */
  release: boolean;
  /** Its spawning run: in other seasons it hardly bites. */
  run: { season: number; water: WaterKind } | null;
}

export interface SpeciesRow extends SpeciesFacts, Partial<SpeciesHabits> {
  /** Its bite weight, where that is not the one of its rarity. */
  weightMul?: number;
}

export interface HabitatLikes {
  /** The band of temperatures that it likes. */
  t: readonly [low: number, high: number];
  /** How much it suffers from algae, chemicals and silt; below 0 it thrives on them. */
  a: number;
  c: number;
  s: number;
  /** Its liking for current. */
  f: number;
  /** A level that the water must reach before it bites. */
  need: { algae?: number; dirtySea?: number } | null;
  /** Above 1 it seeks such a spot, below 1 it avoids it. */
  hot: Readonly<Partial<Record<HotSpot, number>>>;
}
