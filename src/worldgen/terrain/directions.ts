// Picking among directions. Generators pick by index, so the order of the table is behaviour.

import type { Step } from "../../core/geometry";

// biome-ignore format: table
export const diagonalSteps: readonly Step[] = [[1, 1], [-1, 1], [1, -1], [-1, -1]];

/** A copy of a list in random order. It takes one draw for each element but the first. */
export function shuffled<T>(list: readonly T[], rng: () => number): T[] {
  const copy = [...list];
  for (let i = copy.length - 1; i > 0; i--) {
    const j = Math.floor(rng() * (i + 1));
    [copy[i], copy[j]] = [copy[j], copy[i]];
  }
  return copy;
}
