// Every new computer makes an old one waste. It is recycled if it can be, else buried, else shipped out at the town's cost.

import type { DailyTally } from "../../../api/people";
import { roundTo } from "../../../core/math";
import { bookRevenue } from "../../common/accounts";
import { bookTown } from "../../common/government";
import { lotFirmsByUse } from "../../common/lot-lookups";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";

export function ewasteDay(state: SimState, tally: DailyTally): void {
  const { econ, ai, stats, hydro } = state;
  const { ewaste } = econ;
  const arising = ai.pcsSoldToday + tally.computers + 0.02 * stats.population * (0.6 + 0.4 * econ.tech.mult.lumen);
  ewaste.today = roundTo(arising, 1);
  ewaste.stock += arising;
  const handled = 0.6 * ewaste.stock;
  const recycler = lotFirmsByUse(state, "recycling").at(0);
  const landfill = lotFirmsByUse(state, "landfill").at(0);
  if (recycler) {
    bookRevenue(recycler, "e-waste recycling", 16 * handled);
    recycler.acc.pm += 0.02 * handled;
    ewaste.recycled += handled;
  } else if (landfill) {
    bookRevenue(landfill, "e-waste tipping", 9 * handled);
    hydro.lakeChem += 0.0015 * handled;
    ewaste.landfilled += handled;
  } else {
    bookTown(state, "ewaste", 11 * handled);
    ewaste.shipped += handled;
  }
  ewaste.stock -= handled;
  pushCapped(ewaste.hist, ewaste.today, 60);
}
