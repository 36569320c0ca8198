// The seeded generator behind every sequence that must come out the same on every machine.
// Its whole state is one 32-bit number, so it can be saved; the order of draws is behaviour.
import { twoPi } from "./math";

export interface Rng {
  /** The next number in [0, 1). */
  (): number;
  range(low: number, high: number): number;
  /** A whole number from `low` to `high`, both included. */
  int(low: number, high: number): number;
  /** One element of a list; an empty list gives undefined, and still takes its draw. */
  pick<T>(list: readonly T[]): T;
  chance(probability: number): boolean;
  /** A standard normal number. Takes two draws, and more only after a draw of exactly 0. */
  gauss(): number;
  state(): number;
  setState(state: number): void;
}

export function makeRng(seed: number): Rng {
  // Held signed, so that it stays a machine integer and a draw allocates nothing.
  let state = seed | 0;

  const draw = (): number => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296;
  };
  const drawAboveZero = (): number => draw() || drawAboveZero();

  draw.range = (low: number, high: number) => low + draw() * (high - low);
  draw.int = (low: number, high: number) => Math.floor(low + draw() * (high - low + 1));
  draw.pick = <T>(list: readonly T[]) => list[Math.floor(draw() * list.length)];
  draw.chance = (probability: number) => draw() < probability;
  draw.gauss = () => Math.sqrt(-2 * Math.log(drawAboveZero())) * Math.cos(twoPi * drawAboveZero());
  draw.state = () => state >>> 0;
  draw.setState = (saved: number) => {
    state = saved | 0;
  };
  return draw;
}

/** A copy of a list in random order. It takes one draw for each element but the first. */
export function shuffled<T>(list: readonly T[], rng: () => number): T[] {
  const copy = [...list];
  for (let i = copy.length - 1; i > 0; i--) {
    const j = Math.floor(rng() * (i + 1));
    [copy[i], copy[j]] = [copy[j], copy[i]];
  }
  return copy;
}
