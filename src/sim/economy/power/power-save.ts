// Loading the grid.

import type { PowerDay, PowerState } from "../../../api/power";
import type { SavedModule } from "../../kernel/saved-module";
import { addMissing, allOf, aNumber, like, listOf, maybe, recordOf } from "../../kernel/saved-shape";
import { newPowerState } from "./power-state";

const aDay = recordOf<PowerDay>({}, "day", "demand", "peak", "price", "shortage", "renew");

/**
 * A new state serves both as the source of missing fields and as the pattern for the saved ones.
 * The three lists need shapes of their own because they start empty and so cannot show what they
 * hold, and `mineShare` because a new state lacks it.
 */
export const savedPower: SavedModule = {
  migrate: (ctx) => addMissing(ctx.S, { power: newPowerState() }),
  shape: {
    power: allOf(
      like(newPowerState()),
      recordOf<PowerState>({
        history: listOf(aDay),
        peakWeek: listOf(aNumber),
        shortageHoursWeek: listOf(aNumber),
        mineShare: maybe(aNumber),
      }),
    ),
  },
};
