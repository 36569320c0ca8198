// Plain, unseeded draws, for what is only seen or heard and never has to come out the same twice.
import { twoPi } from "./math";

export function randomIn(low: number, high: number): number {
  return low + Math.random() * (high - low);
}

/** A whole number from `low` to `high`, both included. */
export function randomWhole(low: number, high: number): number {
  return Math.floor(randomIn(low, high + 1));
}

export function plusMinus(most: number): number {
  return randomIn(-most, most);
}

export function happens(probability: number): boolean {
  return Math.random() < probability;
}

export function anyAngle(): number {
  return twoPi * Math.random();
}

export function eitherSign(): number {
  return happens(0.5) ? 1 : -1;
}

/** One entry of a list that is not empty. */
export function randomEntry<Entry>(list: readonly Entry[]): Entry {
  return list[Math.floor(Math.random() * list.length)];
}
