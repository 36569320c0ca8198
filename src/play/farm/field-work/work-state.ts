// The field hands' saved state: a new one, and one from an older save.

import type { FarmWorkState, FieldJob } from "../../../api/field-work";
import { isFiniteNumber, isRecord, jsonCopy } from "../../../core/json";
import { totalUnits } from "../stores";

const damagedText = "The saved farm's field work could not be read.";

export function newWorkJobs(): FarmWorkState {
  return {
    version: 2,
    hour: null,
    clock: null,
    nextId: 1,
    hands: {},
    jobs: [],
    receipts: [],
    stand: { condition: 1, repairs: 0 },
    storage: null,
  };
}

/** A missing work state, or one of another version than 1 or 2, gives a new one. Throws for a damaged one. */
export function migrateWorkJobs(saved: unknown): FarmWorkState {
  if (saved === undefined || saved === null) return newWorkJobs();
  if (!isRecord(saved)) throw new Error(damagedText);
  if (saved.version !== 1 && saved.version !== 2) return newWorkJobs();
  const present = Object.entries(jsonCopy(saved)).filter(([, value]) => value !== null);
  const state: FarmWorkState = { ...newWorkJobs(), ...Object.fromEntries(present), version: 2 };
  if (!isSound(state)) throw new Error(damagedText);
  if (saved.version === 1) {
    // Version 1 worked by whole hours, so its clock and its moves mean nothing to the step clock.
    state.clock = null;
    for (const hand of Object.values(state.hands)) if (hand) Object.assign(hand, { motion: [], moving: false });
  }
  return state;
}

function isSound({ hour, clock, nextId, hands, jobs, receipts, stand, storage }: FarmWorkState): boolean {
  const isListOfRecords = (list: unknown) => Array.isArray(list) && list.every(isRecord);
  const hasRecords =
    [hands, stand, storage ?? {}].every(isRecord) && [Object.values(hands), jobs, receipts].every(isListOfRecords);
  return hasRecords && [hour ?? 0, clock ?? 0, nextId, stand.condition, stand.repairs].every(isFiniteNumber);
}

export function jobOf({ jobs }: FarmWorkState, cid: number): FieldJob | undefined {
  for (const job of jobs) if (job.cid === cid) return job;
  return undefined;
}

export function hasCargo(job: FieldJob): boolean {
  return totalUnits(job.cargo.items) > 0;
}

/** The cargo is in the hand's arms, and not lying where another left it. */
export function isCarrying(job: FieldJob): boolean {
  return job.phase !== "recover" && job.phase !== "abandoned" && hasCargo(job);
}
