// The guides and storylines that follow what the player does, and the council hall.

import type { EntitiesApi } from "./entities";
import type { Drawn, Updated } from "./lifecycle";
import type { Saved } from "./save";
import type { SimEvents } from "./sim";
import type { PersonDrawn } from "./town";

/** Is told what the player has done: "harvest", "milk", "sold", "rest" ... */
export interface Guide {
  note(name: string, detail?: unknown): void;
}

export interface FirstDayApi extends Guide, Saved {
  readonly active: boolean;
  readonly step: number;
  begin(): void;
  /** Units of an item that the guide's delivery needs. */
  foodReserve(item: string): number;
}

export interface OnboardingApi extends Guide, Updated, Saved {}

export interface ConnectionsApi extends Guide, Updated, Saved {
  /** What the open chapters wait for: each `n` units of any one of the items. */
  deliveryNeeds(): readonly { items: readonly string[]; n: number }[];
}

export type StarterGoalsApi = Updated;

export interface QuestsApi extends Updated {
  onEvent(event: SimEvents["quest"]): void;
  draw(ents: EntitiesApi, peopleDrawn: PersonDrawn[]): void;
}

export interface CivicApi extends Updated, Drawn {
  onEvent(event: SimEvents["civic"]): void;
  /** Slows the town's clock while the player stands in the council hall. */
  timeFactor(dt: number): number;
  nameOf(figureId: string): string;
}
