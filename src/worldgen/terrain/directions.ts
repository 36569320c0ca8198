// Steps to the neighbouring columns. Rules take the first that qualifies and generators pick by index: keep the order.

export type Direction = readonly [dx: number, dz: number];

// biome-ignore format: table
export const sideDirections: readonly Direction[] = [[1, 0], [-1, 0], [0, 1], [0, -1]];

// biome-ignore format: table
export const diagonalDirections: readonly Direction[] = [[1, 1], [-1, 1], [1, -1], [-1, -1]];

/** A copy of a list in random order. It takes one draw for each element but the first. */
export function shuffled<T>(list: readonly T[], rng: () => number): T[] {
  const copy = [...list];
  for (let i = copy.length - 1; i > 0; i--) {
    const j = Math.floor(rng() * (i + 1));
    [copy[i], copy[j]] = [copy[j], copy[i]];
  }
  return copy;
}
