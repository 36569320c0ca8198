// Founding and loading the fair.

import type { FairClassResult, FairEntry, FairRecord, FairResults, Ribbons } from "../../../api/fair";
import type { SimContext } from "../../kernel/context";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, aText, listOf, mapOf, recordOf, savedRecord } from "../../kernel/saved-shape";
import type { FairState } from "./fair-state";
import { seedValleyRecords } from "./old-timers";

export function initFair({ S: state }: SimContext): void {
  state.fair = newFair(state.seed);
}

const aClassResult = recordOf<FairClassResult>({ crop: aText, winner: aText }, "place", "winV");

export const savedFair: SavedModule = {
  migrate({ S: state }) {
    const saved = savedRecord(state, "fair");
    const fresh = newFair(state.seed);
    // A class's record is kept or replaced whole: half of one would credit the wrong grower.
    addMissing(saved, { ...fresh, records: {} });
    const records = savedRecord(saved, "records");
    for (const [crop, record] of Object.entries(fresh.records)) records[crop] ??= record;
  },
  // biome-ignore format: table
  shape: {
    fair: recordOf<FairState>(
      {
        records: mapOf(recordOf<FairRecord>({ who: aText }, "v")),
        entries: mapOf(recordOf<FairEntry>({}, "v", "day")),
        results: listOf(recordOf<FairResults>({ classes: listOf(aClassResult) }, "year", "prize")),
        ribbons: recordOf<Ribbons>({}, "blue", "red", "white"),
      },
      "prizes", "announced", "judged", "picked",
    ),
  },
};

function newFair(seed: number): FairState {
  // biome-ignore format: table
  return {
    v: 1, records: seedValleyRecords(seed), entries: {}, results: [], ribbons: { blue: 0, red: 0, white: 0 },
    prizes: 0, announced: 0, judged: 0, picked: 0,
  };
}
