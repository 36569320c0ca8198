// The water where a line lies, and all that decides what bites there.

import type { NamedWater } from "../core/fish/classify-water";
import type { LegendConditions } from "../core/fish/legends";
import type { FishSpecies } from "../core/fish/species";
import type { HotSpot } from "../core/fish/species-types";
import type { TackleId } from "../core/fish/tackle";
import type { WaterEnv, WaterKind } from "../core/fish/waters";
import type { Invasion } from "./fishery";

/** `y` is the level above the top block, or above the top cell of water or ice. */
export type WaterColumn =
  { land: true; y: number; block: number } | { land: false; y: number; depth: number; ice: boolean };

/** The strength, 0 to 1, of each hot spot nearby. */
export type HotSpots = Partial<Record<HotSpot, number>>;

/** A place in the water, as far as a bite goes. */
export interface BitePlace {
  type: WaterKind;
  /** Cells of water. */
  depth: number;
  /** Weeds, rocks, wood and banks, 0 to 1. */
  cover: number;
  x: number;
  z: number;
  hot: HotSpots;
}

export interface FishingSpot extends BitePlace, NamedWater {
  /** The surface level. */
  y: number;
  ice: boolean;
}

/** Factors on the bites near a rising fish: by species id, and for all others. */
export type RiseBoost = { all: number } & Partial<Record<string, number>>;

export interface FishingContext extends LegendConditions {
  cover: number;
  hour: number;
  year: number;
  weather: Record<"rain" | "overcast" | "clear" | "front" | "storm", boolean>;
  /** How big the fish run. */
  size: number;
  /** Its fish are not to be eaten. */
  advisory: boolean;
  env: WaterEnv;
  trash: number;
  mercury: number;
  invasion: Readonly<Invasion> | null;
  /** Each species' habitat score, once it has been asked for. */
  suit: Map<string, number>;
  mayfly: boolean;
  chum: boolean;
  rise: RiseBoost | null;
  /** Set by whoever asked for the context. */
  ice: boolean;
}

/** What the bottle trail lays on the hook: a bottle with a note, or the strongbox. */
export interface TrailCatch {
  id: "bottle" | "strongbox";
  name: string;
  lore?: true;
  box?: true;
}

export interface FishingConditions {
  /** Null outside the world. */
  column(x: number, z: number): WaterColumn | null;
  classify(x: number, z: number, y?: number): NamedWater;
  /** These two read blocks, and are not for every frame. `y` is the surface level. */
  cover(x: number, z: number, y: number): number;
  hotspots(x: number, z: number, y: number, type: WaterKind): HotSpots;
  context(spot: BitePlace): FishingContext;
  /** A species' share in the bites; 0 where it does not live. */
  weightOf(species: FishSpecies, ctx: FishingContext, tackle: TackleId | null): number;
}
