// What a benchmark reports, and the two ways of timing that they all use.

export interface Figure {
  name: string;
  value: number;
  unit: string;
  /** The most that the figure may be, where there is a limit. */
  budget?: number;
}

export function median(values: readonly number[]): number {
  const sorted = [...values].sort((a, b) => a - b);
  return sorted[sorted.length >> 1];
}

/** Milliseconds that one call of `work` takes. */
export function timed(work: () => unknown): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}
