// The part ids that a vertex can carry. They tell the model shader how to move, tint and light it (part-motion.glsl).
// Only models made wholly of `still`, `tinted`, `glow` and `lamp` are culled instance by instance.

export const modelParts = {
  still: 0,
  /** The four limbs swing about their pivots. */
  firstLimb: 1,
  secondLimb: 2,
  thirdLimb: 3,
  fourthLimb: 4,
  bobbingHead: 5,
  /** Turns about the model's z axis by the phase. */
  rotor: 6,
  tinted: 7,
  wing: 8,
  tintedWing: 9,
  tintedPitching: 10,
  /** Pitches about the model's origin by the amount. */
  pitching: 11,
  /** A leaf or a cloth: lit on whichever side is seen, and bent by the wind as far as the amount says. */
  sheet: 12,
  tintedSheet: 13,
  turningHead: 14,
  /** Not lit: as bright as its colour times the tint. */
  glow: 15,
  /** Shines after dark, as far as the amount says. */
  lamp: 16,
  wavingArm: 17,
  wheel: 18,
  steeredWheel: 19,
  grazingNeck: 20,
  strikingNeck: 21,
  /** Equally thin on the screen at any distance. */
  line: 24,
} as const;
