// The kinds of particle. A kind decides how a particle moves, how it fades and what shape it is drawn in.

export const particleKinds = {
  /** Smoke or steam: slows in its rise, takes up the wind, and billows. */
  puff: 1,
  /** Rain. */
  streak: 2,
  /** Flies straight, without weight: dust, mist, splashes, breath. */
  mote: 3,
  /** Sinks gently: droplets, embers, fireflies, sparkles. */
  spark: 4,
  /** Falls like a stone: soil and bits of leaf. */
  clod: 5,
  /** Snow. */
  flake: 6,
  /** Flutters down and lies still. */
  leaf: 7,
  /** One flickering bead of a lightning bolt. */
  bolt: 8,
} as const;

/** The kind of a slot that holds no particle. */
export const freeSlot = 0;
