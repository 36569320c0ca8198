// The records of the town's homes and of what they cost.

import type { Home, HousingState } from "../../../api/growth";

export interface HomeRecords {
  /** By the id of a fixed building or a lot, in the order in which they were first lived in. */
  homes: Record<string, Home>;
  housing: HousingState;
}

export function newHousingState(): HousingState {
  return { index: 1, hist: [] };
}
