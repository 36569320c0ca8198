// The chances of owning a business are hashed, not drawn: asking twice gives the same answer, and nothing that the
// player does with a business shifts the town's generators.

import { seededTextHash } from "../../../core/hash";
import { firstNames, lastNames } from "../../common/names";
import type { SimState } from "../../kernel/state";

/** A line holds for so many ticks. */
const pickTicks = 16;

/** A number in [0, 1). */
export function ownerHash(state: SimState, a: string | number, b: string | number, c: string): number {
  return seededTextHash(state.seed, `${a}:${b}:${c}`);
}

/** The entry of a list that a hash points at. */
export function entryAt<Entry>(list: readonly Entry[], hash: number): Entry {
  return list[Math.floor(hash * list.length)];
}

export function ownerHashName(state: SimState, key: string, kind = "mgr"): string {
  return `${entryAt(firstNames, ownerHash(state, 0, key, kind))} ${entryAt(lastNames, ownerHash(state, 1, key, kind))}`;
}

export function ownerHashPick(state: SimState, key: string, lines: readonly string[]): string {
  return entryAt(lines, ownerHash(state, Math.floor(state.tick / pickTicks), key, "pick"));
}
