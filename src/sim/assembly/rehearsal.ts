// The next days on a copy of the town that nobody sees, hears of or keeps. The engine compiles code only after it has
// run for a while, so the first midnight of a page would take four times as long as those that follow.

import type { SimApi } from "../../api/sim";
import { hoursPerDay } from "../../core/time";
import { applyRoads, SimClock } from "../kernel/clock";
import type { SimContext } from "../kernel/context";
import { SimEventBus } from "../kernel/events";
import { copyData } from "../kernel/save-json";
import { generatorStates, makeGenerators, type SimState, tickHours } from "../kernel/state";
import type { LogTrees } from "../nature/trees/census-state";
import { makeContext } from "./make-context";
import { runTick } from "./schedule";

/** After so many midnights another one gains little. */
const rehearsedHours = 3 * hoursPerDay;
/** Its people are shown in between, and none of them may be far behind the clock. */
const stepHours = tickHours / 20;

export function* rehearseDays(
  ctx: SimContext,
  logTrees: LogTrees | null,
  makeTown: (copy: SimContext, clock: SimClock, events: SimEventBus) => SimApi,
): Generator<SimApi, void> {
  const events = new SimEventBus();
  const copy = makeContext({
    state: copyData(ctx.S) as SimState,
    geography: { ...ctx.G, vegCap: ctx.G.vegCap.slice() },
    generators: makeGenerators(generatorStates(ctx)),
    events,
    debug: false,
  });
  const clock = new SimClock(copy, events, () => runTick(copy, logTrees));
  const town = makeTown(copy, clock, events);
  const end = copy.S.t + rehearsedHours;
  while (copy.S.t < end) {
    yield town;
    clock.step(stepHours, () => true);
    // The road network is shared by the whole page, and the copy may have opened a road of its own.
    applyRoads(ctx.S);
  }
}
