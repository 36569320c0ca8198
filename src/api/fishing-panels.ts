// What the screen shows of fishing: the status panel, the bite marker, the derby's standings and the catch card.
// Weights are pounds and lengths inches.

import type { FishingDifficulty } from "../core/fish/difficulties";
import type { RodDef } from "../core/fish/gear";
import type { LegendFish } from "../core/fish/legends";
import type { SizeClass } from "../core/fish/measures";
import type { FishSpecies } from "../core/fish/species";
import type { FightStyle, FishVariant } from "../core/fish/species-types";
import type { TackleId } from "../core/fish/tackle";
import type { WaterKind } from "../core/fish/waters";
import type { FishLooks } from "./fish-models";
import type { FishingState } from "./fishing";
import type { FishingSpot, HotSpots } from "./fishing-conditions";

export type FishMove = "hold" | "run" | "dive" | "shake" | "jump" | "snag";

/** A fish of the catalogue, or a legend. */
export type FishIdentity = { sp: FishSpecies; L: null } | { sp: null; L: LegendFish };

/** The fish on the line, as far as the panel shows it. */
export interface FightStatus {
  style: FightStyle;
  /** Stamina: 1 at the hook set, 0 when spent. */
  sta: number;
  /** Metres of line out. */
  dist: number;
  /** Seconds left of a jump. */
  jump: number;
  /** Seconds spent in the weeds. */
  snag: number;
}

/** The angler as the status panel reads them, live. */
export interface RodStatus {
  readonly state: FishingState;
  readonly rod: RodDef;
  readonly tackle: TackleId | null;
  readonly lineBait: TackleId | null;
  readonly spot: FishingSpot | null;
  readonly hold: boolean;
  /** Seconds since the line landed. */
  readonly idleT: number;
  readonly difficulty: FishingDifficulty;
  readonly tension: number;
  readonly fish: Readonly<FightStatus> | null;
  tackleLabel(): string;
  castBaitLabel(): string;
}

export type CardTag = readonly [kind: "gold" | "new" | "bad", text: string];

export type CatchCard = FishIdentity & {
  w: number;
  len: number;
  water: WaterKind;
  /** The water's name. */
  label: string;
  tags: CardTag[];
  /** Its quality, 0.3 to 1.1, and its health, 0 to 1. */
  q: number;
  h: number;
  variant: FishVariant | null;
  /** Years; unknown for a legend. */
  age: number | null;
  size: SizeClass | "Legendary";
  unsafe: boolean;
  hot: HotSpots;
  /** The tackle that it took. */
  bait: TackleId | null;
  day: number;
  hour: number;
  /** It may only be photographed. */
  release: boolean;
  looks: FishLooks;
  /** When the card opened, in milliseconds of the page's clock. */
  t0: number;
};

export interface FishingPanelsApi {
  /** Null hides the status panel. */
  updateHud(status: RodStatus | null): void;
  updateTour(): void;
  /** The status and derby panels, until their next update. */
  hide(): void;
  showBite(on: boolean): void;
  /** `caughtBefore` is how many of its species the journal holds. */
  showCard(card: CatchCard, caughtBefore: number): void;
  /** Every frame while the card is up. */
  drawCardFish(): void;
  hideCard(): void;
  dispose(): void;
}
