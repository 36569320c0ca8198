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
/** Hours by which the clock stays short of a tick that is not done, so that nobody takes a new day's half for all of it. */
const justBefore = 1e-5;

/** Asked now and then in a long tick: whether the rest of it waits for the next call. */
export type Pause = () => boolean;
const never: Pause = () => false;

export class SimClock {
  /** What is left of a tick that was paused. */
  private rest: Iterator<void> | null = null;

  constructor(
    private readonly ctx: SimContext,
    private readonly events: SimEventBus,
    private readonly runTick: () => Iterator<void>,
  ) {
    ctx.views.beforeOperation = () => this.finishTick();
  }

  /** The clock waits for a paused tick, and drops what was left of the hours. */
  step(hours: number, pause = never): void {
    if (!this.finishTick(pause) || !Number.isFinite(hours) || hours <= 0) return;
    const { S: state } = this.ctx;
    const target = state.t + Math.min(hours, longestStepHours);
    if (tickIsDue(state, target)) applyRoads(state);
    if (this.events.hasListeners("farmclock") && !this.beatFarmClock(target, pause)) return;
    while (tickIsDue(state, target)) if (!this.tick(pause)) return;
    const tickTime = state.tick * tickHours;
    state.t = target - tickTime < sameMoment ? tickTime : target;
  }

  skipTo(hourOfDay: number): void {
    this.finishTick();
    const now = this.ctx.S.t;
    const today = Math.floor(now / hoursPerDay) * hoursPerDay + wrapIndex(hourOfDay, hoursPerDay);
    this.step((today <= now + 1e-6 ? today + hoursPerDay : today) - now);
  }

  /** Runs whatever is left of a paused tick; false when it was paused again. */
  finishTick(pause = never): boolean {
    const { rest } = this;
    if (!rest) return true;
    const { S: state } = this.ctx;
    state.t = state.tick * tickHours;
    applyRoads(state);
    return this.tick(pause, rest);
  }

  /** While a tick runs, there is no rest of one to finish: its listeners may call the town's operations. */
  private tick(pause: Pause, steps = this.runTick()): boolean {
    const { S: state, views } = this.ctx;
    this.rest = null;
    while (!steps.next().done) {
      if (!pause()) continue;
      this.rest = steps;
      state.t = state.tick * tickHours - justBefore;
      return false;
    }
    views.renew();
    return true;
  }

  /** A beat that falls on a tick is announced before that tick runs. False when a tick was paused. */
  private beatFarmClock(target: number, pause: Pause): boolean {
    const { S: state } = this.ctx;
    const firstBeat = Math.floor(state.t * clockStepsPerHour + 1e-7) + 1;
    for (let beat = firstBeat; beat / clockStepsPerHour <= target + sameMoment; beat++) {
      state.t = beat / clockStepsPerHour;
      this.events.emit("farmclock", { totalHours: state.t, hourly: false });
      if (tickIsDue(state, state.t) && !this.tick(pause)) return false;
    }
    return true;
  }
}

/**
 * The road network is shared by the whole page, so a town opens its own roads before it drives on them. Parkside Commons
 * closes the one that it stands on from the first spade on, and for good: it is never pulled down.
 */
export function applyRoads({ growth: { roads, lots } }: SimState): void {
  const { status } = lots.park_edge;
  setOpenAreas(roads, status === "empty" || status === "proposed");
}

function tickIsDue(state: SimState, hours: number): boolean {
  return (state.tick + 1) * tickHours <= hours + sameMoment;
}
