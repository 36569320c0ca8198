// The player and the farm in a saved town.

import { newPlayer } from "../kernel/player";
import type { SavedModule } from "../kernel/saved-module";
import { addMissing, aNumber, like, maybe } from "../kernel/saved-shape";
import { newFarmDay, newFarmRecord } from "./farm-state";

export const savedFarm: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { farm: { lastReport: 0 } }),
  shape: {
    player: like(newPlayer()),
    farm: like(newFarmRecord()),
    farmToday: like(newFarmDay()),
    farmYesterday: maybe(like(newFarmDay())),
    farmCH4: aNumber,
    moodShock: aNumber,
    moodBoostDays: aNumber,
  },
};
