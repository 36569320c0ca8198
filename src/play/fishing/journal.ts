// A new angler's journal, and what can be read off any: the tackle in stock, and which of it suits a cast.
// Wherever a substitute is looked for, the first in the tackle table's order is taken.

import type { FishingJournal } from "../../api/fishing-journal";
import type { RodId } from "../../core/fish/gear";
import { rods } from "../../core/fish/gear";
import type { TackleId } from "../../core/fish/tackle";
import { baitKeys, tackleDefs } from "../../core/fish/tackle";
import { nonNegativeWhole, positivePart } from "../../core/math";

export function newFishingJournal(): FishingJournal {
  // biome-ignore format: table
  return {
    v: 1, rod: "cane", rods: { cane: 1 }, tackle: { worm: 24, dough: 12 }, sel: "worm", castBait: "worm",
    difficulty: "angler", species: {}, legends: {}, junk: {}, bottles: [], cooler: [], mounts: [], charms: {}, bounty: 0,
    stats: { casts: 0, caught: 0, kept: 0, released: 0, snapped: 0, lostFish: 0, junk: 0, secs: 0, heaviest: null },
  };
}

export function stockOf(journal: FishingJournal, id: TackleId): number {
  return nonNegativeWhole(journal.tackle[id]);
}

export function useUpOne(journal: FishingJournal, id: TackleId): void {
  journal.tackle[id] = positivePart(stockOf(journal, id) - 1);
}

export function isBait(id: TackleId | null): boolean {
  return id !== null && tackleDefs[id].kind === "bait";
}

export function isStockedBait(journal: FishingJournal, id: TackleId | null): boolean {
  return id !== null && isBait(id) && stockOf(journal, id) > 0;
}

export function firstStockedBait(journal: FishingJournal): TackleId | null {
  return baitKeys.find((id) => isStockedBait(journal, id)) ?? null;
}

/** The fly rod casts flies, and no other rod does. */
export function fitsRod(id: TackleId, rod: RodId): boolean {
  return (tackleDefs[id].kind === "fly") === (rods[rod].flies === true);
}

/** The tackle in stock that the rod in hand can cast. */
export function fittingTackle(journal: FishingJournal): TackleId[] {
  return baitKeys.filter((id) => stockOf(journal, id) > 0 && fitsRod(id, journal.rod));
}

export function firstFitting(journal: FishingJournal): TackleId | null {
  return fittingTackle(journal).at(0) ?? null;
}

/** The natural bait that the next cast would use up. */
export function chosenCastBait(journal: FishingJournal): TackleId | null {
  if (isBait(journal.sel)) return journal.sel;
  return isStockedBait(journal, journal.castBait) ? journal.castBait : firstStockedBait(journal);
}
