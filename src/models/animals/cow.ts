// The farm's cows.

/** A cow keeps the coat that its id picks from these. */
export const cowModelNames = ["cow", "cow_b", "cow_c"] as const;
