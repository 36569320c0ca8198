// Small pure tools that every module of the town shares. Those that draw numbers take the generator as an
// argument, so that each caller draws from its own stream.

import { positivePart } from "../../core/math";
import type { Rng } from "../../core/rng";

/** Appends to a history and drops its oldest entries beyond `cap`. */
export function pushCapped<Entry>(list: Entry[], entry: Entry, cap: number): void {
  list.push(entry);
  while (list.length > cap) list.shift();
}

/** The entry of a daily history from a week ago, or its oldest while it is shorter. */
export function weekAgo(history: readonly number[]): number {
  return history[Math.max(0, history.length - 8)];
}

/** One step of a random walk that is pulled toward `mean` at the rate `theta` (Ornstein-Uhlenbeck). */
export function ouStep(value: number, mean: number, theta: number, sigma: number, dt: number, rng: Rng): number {
  return value + theta * (mean - value) * dt + sigma * Math.sqrt(positivePart(dt)) * rng.gauss();
}

/** Picks a value by its weight with one draw. Without any positive weight it is the first, and nothing is drawn. */
export function weightedPick<Value>(rng: Rng, pairs: readonly (readonly [Value, number])[]): Value {
  const total = pairs.reduce((sum, [, weight]) => sum + positivePart(weight), 0);
  if (total <= 0) return pairs[0][0];
  let remaining = rng() * total;
  for (const [value, weight] of pairs) {
    remaining -= positivePart(weight);
    if (remaining <= 0) return value;
  }
  return pairs[pairs.length - 1][0];
}

/** The entry with the lowest score, the first of them on a tie; undefined for an empty list. */
export function lowestBy<Entry>(list: readonly Entry[], scoreOf: (entry: Entry) => number): Entry | undefined {
  let best: Entry | undefined;
  let lowest = Number.POSITIVE_INFINITY;
  for (const entry of list) {
    const score = scoreOf(entry);
    if (score >= lowest) continue;
    best = entry;
    lowest = score;
  }
  return best;
}
