// Where the trailers of a trailer park stand: in rows on both sides of the lane that leads in from its gate.

import type { LotFrame } from "../parts/builder-frame";

export interface TrailerSite {
  /** -1 left of the lane, 1 right of it. */
  side: -1 | 1;
  /** The trailer's lowest column and its front row. */
  first: number;
  row: number;
}

export const trailerLength = 6;

const mostTrailers = 12;
const rowSpacing = 6;

/** The sites that fit the lot, front rows first and left before right. */
export function trailerSites({ w, d, du }: Pick<LotFrame, "w" | "d" | "du">): TrailerSite[] {
  const sites: TrailerSite[] = [];
  for (let row = 3; row + 2 < d - 1; row += rowSpacing) {
    sites.push({ side: -1, first: du - 8, row }, { side: 1, first: du + 3, row });
  }
  return sites.filter(({ first }) => first >= 1 && first + trailerLength < w).slice(0, mostTrailers);
}
