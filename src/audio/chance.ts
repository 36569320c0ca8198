// Sound draws from the page's own generator: it takes no part in anything that is seeded or saved.

export function drawBetween(low: number, high: number): number {
  return low + (high - low) * Math.random();
}

/** A whole number from `least` to `most`, both included. */
export function drawCount(least: number, most: number): number {
  return Math.floor(drawBetween(least, most + 1));
}

export function happens(chance: number): boolean {
  return Math.random() < chance;
}

export function drawOne<Entry>(list: readonly Entry[]): Entry {
  return list[drawCount(0, list.length - 1)];
}
