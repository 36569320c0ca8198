// The player and the farm in a saved town.

import { newPlayer } from "../kernel/player";
import type { SavedModule } from "../kernel/saved-module";
import { addMissing, allOf, aNumber, aPoint, like, maybe, recordOf } from "../kernel/saved-shape";
import { type FarmRecord, newFarmDay, newFarmRecord } from "./farm-state";

/**
 * The two centres get a check of their own as points, on top of the comparison with a new record.
 * Yesterday's tally may be absent, since the first midnight is what creates it.
 */
export const savedFarm: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { farm: { lastReport: 0 } }),
  shape: {
    player: like(newPlayer()),
    farm: allOf(like(newFarmRecord()), recordOf<FarmRecord>({ pastureCenter: aPoint, fieldCenter: aPoint })),
    farmToday: like(newFarmDay()),
    farmYesterday: maybe(like(newFarmDay())),
    farmCH4: aNumber,
    moodShock: aNumber,
    moodBoostDays: aNumber,
  },
};
