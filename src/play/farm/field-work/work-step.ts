// One step of the field hands' day. Each hand spends the step's time on their job: finding one, walking, working.
import type { FarmSim } from "../../../api/farm";
import type { FarmWorkState, FieldHandState, FieldJob } from "../../../api/field-work";
import { blockIds } from "../../../core/blocks/registry";
import { hoursPerDay } from "../../../core/time";
import { farmLayout } from "../../../core/valley/layout";
import type { FarmState } from "../farm-state";
import { farmNavCached, NavCache } from "../walking/nav-cache";
import type { FarmNav } from "../walking/nav-graph";
import { centreOf } from "../walking/routes";
import { advanceJobPhase, jobDestination, releaseLostJobs } from "./job-phases";
import { findHarvestChest, pickFieldJob } from "./pick-job";
import { type FieldWorker, isAtWork, type Roster } from "./roster";
import type { Shift } from "./shift";
import { walkHand } from "./walk-hand";
import { hasCargo, jobOf } from "./work-state";

/**
 * A step counts by the hour it begins in, so the last one worked begins before 17 and a step from
 * 17 on is idle.
 */
const workStarts = 7;
const workEnds = 17;
/**
 * A hand with no job may look for one in many steps of an hour; this caps the searches until the
 * next whole hour.
 */
const mostSearchesPerHour = 8;
/**
 * Bounds the loop in `spendStep`, where an action may use no time at all, such as work with
 * nothing remaining.
 */
const mostActionsPerStep = 16;
/** Game hours that are only rounding. */
const noTime = 1e-9;

/** Adds what the player should hear to `notes`. With no hand at work it makes nothing and asks the town nothing. */
export function fieldWorkStep(
  farm: FarmState,
  roster: Roster,
  sim: FarmSim,
  from: number,
  to: number,
  notes: string[],
): void {
  const state = farm.workJobs;
  const hour = Math.floor(from);
  const workingHours = hour % hoursPerDay >= workStarts && hour % hoursPerDay < workEnds;
  // Also runs at night while jobs are open, because `releaseLostJobs` needs to know who is still
  // hired. With no jobs and no working hour there is nothing to release.
  if (workingHours || state.jobs.length > 0) roster.refresh(sim, from);
  releaseLostJobs(state, roster.hiredForFields);
  // A call with `from` equal to `to` takes no time and leaves the flag alone. Steps outside
  // working hours do clear it, or a hand caught walking at 17 would be drawn walking all night.
  if (to > from) standStill(state);
  // True for the one step that begins at 7 sharp: 31 % 24 is 7, while anything later in that hour
  // is not.
  if (from % hoursPerDay === workStarts) forgetWaits(state);
  if (!workingHours || roster.workers.length === 0) return;

  // The wear follows the length of the step, so a call without length adds none. It comes after
  // the return above, so the stand wears only in working hours with someone on the roster.
  wearStand(farm, sim, to - from);
  const graph = graphOfHour(farm, hour);
  // `unreachable` stays null unless this step looks into it, and `tellOfTroubles` then keeps what
  // it told before.
  const shift: Shift = { farm, state, sim, graph, from, to, notes, unreachable: null, inSeason: new Map() };
  for (const worker of roster.workers) {
    const hand = handOf(shift, worker, hour);
    // The graph is built a slice a step, and the hands wait the few game minutes that this takes.
    if (hand && graph.complete && isAtWork(worker)) spendStep(shift, worker, hand);
  }
  // Has to follow the hands' turns, since a job may have ended or been found during them.
  tidyHands(state, roster);
  tellOfTroubles(shift);
}

function standStill({ hands }: FarmWorkState): void {
  for (const cid in hands) {
    const hand = hands[cid];
    if (hand) hand.moving = false;
  }
}

/** What held the hands up yesterday is told again, once they have found that it still does. */
function forgetWaits(state: FarmWorkState): void {
  // Both are cleared together. If the jobs kept their old waits, `tellOfTroubles` would tell them
  // again before anyone had tried.
  state.waitNote = "";
  for (const job of state.jobs) job.wait = null;
}

/**
 * Keeps one graph through the hour and asks the cache again when the hour changes or there is no
 * graph yet. Each step lets it grow a little further.
 */
function graphOfHour(farm: FarmState, hour: number): FarmNav {
  farm._workNavigation ??= new NavCache();
  const cache = farm._workNavigation;
  const before = cache.graph;
  // Read before `grow`, which may complete this same graph; afterwards the change could not be
  // seen.
  const wasComplete = before?.complete === true;
  const newHour = cache.hour !== hour;
  const graph = newHour || !before ? farmNavCached(farm, cache) : before;
  cache.hour = hour;
  // A route belongs to the graph that it was planned on, so a new graph makes the hands plan
  // again.
  if (before && graph !== before) for (const hand of Object.values(farm.workJobs.hands)) if (hand) hand.route = null;
  graph.grow();
  // The chest is looked for once in an hour with a complete graph, or at the step that completes
  // it, and not in every step.
  if (graph.complete && (newHour || !wasComplete)) findHarvestChest({ farm, state: farm.workJobs, graph });
  return graph;
}

/**
 * Wears the stand only while its block is on the ground there. A storm with a rain rate of 5 takes
 * 0.001 + 0.005 + 0.006 = 0.012 an hour; rain alone never adds more than 0.012.
 */
function wearStand({ world, workJobs: { stand } }: FarmState, sim: FarmSim, hours: number): void {
  const [x, z] = farmLayout.stand;
  if (world.get(x, world.surfaceY(x, z), z) !== blockIds.stand) return;
  const { rainRate, condition } = sim.weather;
  const wearPerHour = 0.001 + Math.min(0.012, 0.001 * rainRate) + (condition === "storm" ? 0.006 : 0);
  stand.condition = Math.max(0, stand.condition - hours * wearPerHour);
}

/** A new hand starts at the farm gate; null while nobody could stand there. */
function handOf({ state, graph }: Shift, { cid }: FieldWorker, hour: number): FieldHandState | null {
  const known = state.hands[cid];
  // Later steps of the same hour keep the counts of searches and the motion gathered so far.
  if (known?.searchHour === hour) return known;
  const hourBegun = { motion: [], motionHour: hour, searches: 0, searchEmpty: false, searchHour: hour };
  // Changes the saved hand in place, so position and route carry over into the new hour.
  if (known) return Object.assign(known, hourBegun);
  if (!graph.start) return null;
  const hand = { ...centreOf(graph.start), yaw: 0, moving: false, route: null, ...hourBegun };
  state.hands[cid] = hand;
  return hand;
}

/**
 * Passes the step's time from one action to the next, so a hand can arrive and start working
 * within one step. Time left over at a wait or at the cap is dropped, not saved for the next step.
 */
function spendStep(shift: Shift, worker: FieldWorker, hand: FieldHandState): void {
  let hours = shift.to - shift.from;
  for (let action = 0; action < mostActionsPerStep; action++) {
    const job = jobOf(shift.state, worker.cid) ?? searchJob(shift, worker, hand);
    // The search above comes before this test, so a hand whose time has just run out can already
    // hold the next job when the step ends.
    if (!job || hours <= noTime || shift.from < (job.retryAt ?? 0)) return;
    // Cleared before each try, so a wait found after it comes from this action.
    job.wait = null;
    hours = job.phase === "working" ? work(shift, job, hours) : walk(shift, hand, job, hours);
    if (job.wait) return;
  }
}

function searchJob(shift: Shift, worker: FieldWorker, hand: FieldHandState): FieldJob | undefined {
  // One empty search stops the looking until `handOf` begins a new hour.
  if (hand.searchEmpty || hand.searches >= mostSearchesPerHour) return undefined;
  hand.searches++;
  const job = pickFieldJob(shift, worker);
  hand.searchEmpty = !job;
  return job;
}

/** Answers the hours that are left. */
function work(shift: Shift, job: FieldJob, hours: number): number {
  // With 0.05 hours at hand and 0.02 remaining, the phase advances and 0.03 goes back for the next
  // action.
  const spent = Math.min(hours, job.remaining);
  job.remaining -= spent;
  if (job.remaining <= noTime) advanceJobPhase(shift, job);
  return hours - spent;
}

/** Answers the hours that are left. */
function walk(shift: Shift, hand: FieldHandState, job: FieldJob, hours: number): number {
  const destination = jobDestination(shift, job);
  if (!destination) {
    // No `retryAt` is set here, so the hand asks again in the next step.
    job.wait = "Waiting for a reachable harvest chest.";
    return 0;
  }
  const { outcome, hoursLeft } = walkHand(shift, hand, job, destination, hours);
  if (outcome === "arrived") advanceJobPhase(shift, job);
  // A blocked hand who already holds goods turns to bringing them in. No wait is set, so the hours
  // left can go into that walk at once.
  if (outcome === "blocked" && job.phase === "outbound" && hasCargo(job)) {
    job.phase = "carry";
  } else if (outcome === "blocked") {
    job.wait = "Waiting for a clear walking route.";
    // The next whole hour: blocked at 9.4, the hand tries again at 10.
    job.retryAt = Math.floor(shift.from) + 1;
  }
  return hoursLeft;
}

function tidyHands(state: FarmWorkState, { hired }: Roster): void {
  for (const key in state.hands) {
    const hand = state.hands[key];
    // A hand with an open job is kept, hired or not; the record goes only once the job has gone.
    if (!hand || jobOf(state, Number(key))) continue;
    hand.route = null;
    if (!hired.has(Number(key))) delete state.hands[key];
  }
}

/** Each trouble is told once, however many hands it holds up, and again only after it has changed. */
function tellOfTroubles({ state, notes, unreachable }: Shift): void {
  if (unreachable) {
    // Sorted, so the same plots found in another order do not count as news.
    const signature = [...unreachable].sort().join("|");
    if (unreachable.size > 0 && signature !== state.blockedSignature) {
      notes.push(
        `Field hands can't reach ${unreachable.size} cultivated plot(s); clear a walking route from the farm gate`,
      );
    }
    // Also stored when empty, so plots that were cleared and then cut off again are told anew.
    state.blockedSignature = signature;
  }
  const waits = new Set(state.jobs.flatMap((job) => job.wait ?? []));
  const waitNote = [...waits].sort().join(" ");
  if (waitNote && waitNote !== state.waitNote) notes.push(waitNote);
  // Becomes empty when no job waits, which lets the same trouble be told when it returns.
  state.waitNote = waitNote;
}
