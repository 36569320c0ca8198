// The town has no clock of its own: the game hands it hours. A tick runs for each quarter hour passed, and while
// anybody listens, a finer farm clock beats 600 times an hour in between.

import { wrapIndex } from "../../core/math";
import { clockStepsPerHour, hoursPerDay } from "../../core/time";
import { setOpenAreas } from "../../core/valley/roads";
import type { SimContext } from "./context";
import type { SimEventBus } from "./events";
import { type SimState, tickHours } from "./state";

/** What one call may cover; the rest is dropped. */
const longestStepHours = 400 * hoursPerDay;
/** Hours within which two times are the same: sums of frame times never land exactly on a tick. */
const sameMoment = 1e-9;

export class SimClock {
  constructor(
    private readonly ctx: SimContext,
    private readonly events: SimEventBus,
    private readonly runTick: () => void,
  ) {}

  step(hours: number): void {
    if (!Number.isFinite(hours) || hours <= 0) return;
    const { S: state } = this.ctx;
    const target = state.t + Math.min(hours, longestStepHours);
    if (tickIsDue(state, target)) applyRoads(state);
    if (this.events.hasListeners("farmclock")) this.beatFarmClock(target);
    while (tickIsDue(state, target)) this.tick();
    const tickTime = state.tick * tickHours;
    state.t = target - tickTime < sameMoment ? tickTime : target;
  }

  skipTo(hourOfDay: number): void {
    const now = this.ctx.S.t;
    const today = Math.floor(now / hoursPerDay) * hoursPerDay + wrapIndex(hourOfDay, hoursPerDay);
    this.step((today <= now + 1e-6 ? today + hoursPerDay : today) - now);
  }

  private tick(): void {
    this.runTick();
    this.ctx.views.renew();
  }

  /** A beat that falls on a tick is announced before that tick runs. */
  private beatFarmClock(target: number): void {
    const { S: state } = this.ctx;
    const firstBeat = Math.floor(state.t * clockStepsPerHour + 1e-7) + 1;
    for (let beat = firstBeat; beat / clockStepsPerHour <= target + sameMoment; beat++) {
      state.t = beat / clockStepsPerHour;
      this.events.emit("farmclock", { totalHours: state.t, hourly: false });
      if (tickIsDue(state, state.t)) this.tick();
    }
  }
}

/** The road network is shared by the whole page, so a town opens its own roads before it drives on them. */
export function applyRoads(state: SimState): void {
  setOpenAreas(state.growth.roads);
}

function tickIsDue(state: SimState, hours: number): boolean {
  return (state.tick + 1) * tickHours <= hours + sameMoment;
}
