// Loading the town's figures and their history.

import type { StatsSnapshot } from "../../api/stats";
import type { SavedModule } from "../kernel/saved-module";
import { addMissing, aNumber, like, listOf, recordOf } from "../kernel/saved-shape";
import { snapshotKeys } from "./stats-history";
import { newStatsAcc, newStatsRecords } from "./stats-state";

const numbers = listOf(aNumber);

export const savedStats: SavedModule = {
  // Fresh records serve twice: here they fill in what a save lacks, and below they are the pattern
  // its figures are held to. A new figure therefore needs only its starting value in stats-state.
  migrate: (ctx) => addMissing(ctx.S, newStatsRecords()),
  shape: {
    stats: like(newStatsRecords().stats),
    statsAcc: like(newStatsAcc()),
    statsHistory: listOf(recordOf<StatsSnapshot>({}, ...snapshotKeys)),
    dailyTown: numbers,
    dailyFarm: numbers,
    dailySmog: numbers,
    dailyHosp: numbers,
    dailyHeatHosp: numbers,
  },
};
