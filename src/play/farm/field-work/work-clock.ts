// The field hands' clock. It runs in fixed steps, so a day's work comes out the same however the frames fall, and it
// never runs any time twice.
import type { FarmSim } from "../../../api/farm";
import { clockStepsPerHour, hoursPerDay } from "../../../core/time";
import type { FarmState } from "../farm-state";
import type { Roster } from "./roster";
import { fieldWorkStep } from "./work-step";

const longestCatchUpHours = 400 * hoursPerDay;

/** Reused, because nearly every call has nothing to say. */
const clockNotes: string[] = [];

/** Works up to a time. The answered notes last until the next call. */
export function workClockRun(farm: FarmState, roster: Roster, sim: FarmSim, totalHours: number): readonly string[] {
  if (clockNotes.length > 0) clockNotes.length = 0;
  const state = farm.workJobs;
  if (!Number.isFinite(totalHours) || totalHours < 0) return clockNotes;
  const lastStep = Math.floor(totalHours * clockStepsPerHour + 1e-7);
  const firstStep = state.clock === null ? lastStep : Math.round(state.clock * clockStepsPerHour);
  const steps = lastStep - firstStep;
  // A single step is the town's own beat. Only a leap is checked against its clock, which costs a record to read.
  if (steps !== 1 && totalHours > sim.time.totalHours + 1e-9) return clockNotes;
  if (steps > longestCatchUpHours * clockStepsPerHour) return clockNotes;

  if (state.clock === null) {
    state.clock = lastStep / clockStepsPerHour;
    fieldWorkStep(farm, roster, sim, state.clock, state.clock, clockNotes);
  }
  for (let step = firstStep; step < lastStep; step++) {
    state.clock = (step + 1) / clockStepsPerHour;
    fieldWorkStep(farm, roster, sim, step / clockStepsPerHour, state.clock, clockNotes);
  }
  return clockNotes;
}

/** Catches the work up with a whole hour. An hour that was worked already, or has not come yet, is a duplicate. */
export function handWorkHour(
  farm: FarmState,
  roster: Roster,
  sim: FarmSim,
  hourOfDay: number,
  absHour: number | null,
): { duplicate: boolean; notes: string[] } {
  const state = farm.workJobs;
  const now = Math.floor(sim.time.totalHours + 1e-9);
  const hour = absHour ?? absoluteHour(hourOfDay, now, state.hour);
  const hasCome = Number.isSafeInteger(hour) && hour >= 0 && hour <= now && hour % hoursPerDay === hourOfDay;
  const isNext = state.hour === null || (hour > state.hour && hour <= state.hour + longestCatchUpHours);
  if (!hasCome || !isNext) return { duplicate: true, notes: [] };

  state.clock ??= Math.max(0, hour - 1);
  const notes = [...workClockRun(farm, roster, sim, hour)];
  if (Object.keys(state.hands).length === 0) fieldWorkStep(farm, roster, sim, hour, hour, notes);
  state.hour = hour;
  return { duplicate: false, notes };
}

/** The hour after the last one worked, when that fits; else the latest with this hour of the day. */
function absoluteHour(hourOfDay: number, now: number, lastWorked: number | null): number {
  if (lastWorked !== null && lastWorked < now && (lastWorked + 1) % hoursPerDay === hourOfDay) return lastWorked + 1;
  return hourOfDay + hoursPerDay * Math.floor((now - hourOfDay) / hoursPerDay);
}
