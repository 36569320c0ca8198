// For tests: measuring what a builder made.
import type { MeshData } from "../../core/model-mesh";

/** The smallest box that holds every vertex. */
export function meshBounds({ p }: MeshData): { low: number[]; high: number[] } {
  const low = [Infinity, Infinity, Infinity];
  const high = [-Infinity, -Infinity, -Infinity];
  for (let at = 0; at < p.length; at++) {
    low[at % 3] = Math.min(low[at % 3], p[at]);
    high[at % 3] = Math.max(high[at % 3], p[at]);
  }
  return { low, high };
}
