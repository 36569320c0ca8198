// What it costs to walk away from a farm contract in good time. The town charges it, and the windows name it beforehand.

const abandonShare = 0.6;

/** Whole dollars, from the penalty for failing. */
export function abandonFine(penalty: number): number {
  return Math.round(abandonShare * penalty);
}
