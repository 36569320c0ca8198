// What the town tells a lot's builder beyond status and use. Only the two kinds of dump need any of it.

export interface LotExtras {
  /** Tonnes in a landfill; of the old mine's hollow, the share that is filled. */
  fill?: number;
  /** How many cells a landfill has opened. */
  cells?: number;
  /** Tonnes that one cell holds. */
  cell?: number;
  /** The landfill is full and covered. */
  capped?: boolean;
  /** The old mine has blown out. */
  blown?: boolean;
}
