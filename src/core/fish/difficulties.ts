// How hard a fish is to strike and to land. The player chooses in the journal.

export const fightDifficulties = ["relaxed", "angler", "pro"] as const;
export type FightDifficulty = (typeof fightDifficulties)[number];

export interface FishingDifficulty {
  /** Scales the time in which a bite can be struck. */
  hook: number;
  /** Seconds that the line lasts above full tension. */
  snap: number;
  /** A fish may throw the hook on a jump or a shake, and spit it on a slack line. */
  throwHook: boolean;
  /** Scales the band of tension in which a fish tires. */
  zone: number;
}

export const fishingDifficulties: Readonly<Record<FightDifficulty, FishingDifficulty>> = {
  relaxed: { hook: 1.7, snap: 2.2, throwHook: false, zone: 1.3 },
  angler: { hook: 1, snap: 0.95, throwHook: true, zone: 1 },
  pro: { hook: 0.7, snap: 0.5, throwHook: true, zone: 0.8 },
};

/** A fish tires quickly only while the line's tension lies above this, and below `tiringBandEnd`. */
export const tiringBandStart = 0.32;

export function tiringBandEnd({ zone }: FishingDifficulty): number {
  return tiringBandStart + 0.5 * zone;
}
