// Counting food in whole units, whatever fractions or damage the counts may hold.
import type { FarmHoldings } from "../../api/farm";
import { finiteOr } from "../../core/math";

export type Counted = Pick<FarmHoldings, "count" | "prizeOf">;

export function wholeUnits(count: unknown): number {
  return Math.max(0, Math.floor(finiteOr(count)));
}

export function heldUnits(farm: Counted, item: string): number {
  return wholeUnits(farm.count(item));
}

export function heldPrizeUnits(farm: Counted, item: string): number {
  return wholeUnits(farm.prizeOf(item));
}

/** By character code, the same in every language. */
export function compareIds(a: string, b: string): number {
  return a < b ? -1 : a > b ? 1 : 0;
}
