// Seeded variety for the builders. They seed with fixed numbers, so a model is the same on every run.
import type { Vec3 } from "../../core/vec";

/** Each call gives the next number in (0, 1). */
export type Random = () => number;

const modulus = 2147483647;

/** The seed must be a positive whole number. The first draw of a small seed is close to 0. */
export function parkMillerRng(seed: number): Random {
  let state = seed;
  return () => {
    state = (state * 16807) % modulus;
    return state / modulus;
  };
}

/** One draw, between `low` and `high`. */
export function randomBetween(random: Random, low: number, high: number): number {
  return low + (high - low) * random();
}

/** One draw, an entry of the list. */
export function randomPick<T>(random: Random, list: readonly T[]): T {
  return list[Math.floor(random() * list.length)];
}

/** A number in [0, 1) for a point. It rests on a sine, so it is good for looks only. */
export function hashPoint3(point: Vec3, k = 1): number {
  const wave = Math.sin(127.1 * k * point[0] + 311.7 * point[1] + 74.7 * point[2]) * 43758.5453;
  return wave - Math.floor(wave);
}

/** One draw, up to `size` either way. */
export function jitter(random: Random, size: number): number {
  return size * (2 * random() - 1);
}
