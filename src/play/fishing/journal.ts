// A new angler's journal: the cane pole, some worms and some dough.

import type { FishingJournal } from "../../api/fishing-journal";

export function newFishingJournal(): FishingJournal {
  // biome-ignore format: table
  return {
    v: 1, rod: "cane", rods: { cane: 1 }, tackle: { worm: 24, dough: 12 }, sel: "worm", castBait: "worm",
    difficulty: "angler", species: {}, legends: {}, junk: {}, bottles: [], cooler: [], mounts: [], charms: {}, bounty: 0,
    stats: { casts: 0, caught: 0, kept: 0, released: 0, snapped: 0, lostFish: 0, junk: 0, secs: 0, heaviest: null },
  };
}
