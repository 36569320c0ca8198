// What a hooked fish can do, and how often each kind of fighter does it.

import type { FightStatus, FishMove } from "../../api/fishing-panels";
import type { FightStyle } from "../../core/fish/species-types";

/** Each move's factor on the fish's pull. */
export const movePull: Readonly<Record<FishMove, number>> = {
  hold: 0.8,
  run: 1.35,
  dive: 1.25,
  shake: 1.1,
  jump: 1.6,
  snag: 1.15,
};

/** Moves with their chances; what is left over, it holds. */
type MoveOdds = readonly (readonly [FishMove, number])[];

// biome-ignore format: table
const movesByStyle: Readonly<Record<FightStyle, MoveOdds>> = {
  runner: [["run", 0.45], ["shake", 0.1]],
  jumper: [["jump", 0.3], ["run", 0.2], ["shake", 0.15]],
  diver: [["dive", 0.45], ["run", 0.15]],
  snagger: [["snag", 0.4], ["run", 0.2]],
  bulldog: [["run", 0.25]],
};

/** Any fish that is nearly spent fights like a bulldog. */
export function nextMove({ style, sta }: FightStatus): FishMove {
  let draw = Math.random();
  for (const [move, chance] of movesByStyle[sta < 0.25 ? "bulldog" : style]) {
    draw -= chance;
    if (draw < 0) return move;
  }
  return "hold";
}

/** The top of a jump, in units of `jumpY`: a longer fish leaps higher. */
export function jumpHeight(inches: number): number {
  return 0.5 + 0.4 * Math.min(2, inches / 20);
}
