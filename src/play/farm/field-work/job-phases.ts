// A job from phase to phase: where its hand is heading, what happens on arrival or when the work is done, and its end.
// The player farms beside the hands, so every phase looks again at what it finds.
import type { FarmTile } from "../../../api/farm";
import type { FarmWorkState, FieldJob, Spot } from "../../../api/field-work";
import { blockIds } from "../../../core/blocks/registry";
import { chestCapacity } from "../../../core/items/stores";
import { dayOfHour } from "../../../core/time";
import { isCrop, seedOf } from "../crops";
import { harvest } from "../harvest";
import { addUnits, chestUsed, totalUnits } from "../stores";
import { isDead } from "../tiles";
import { nodeBeside } from "../walking/routes";
import { canSow, findHarvestChest, isChest, logsPerRepair, nearestRipePlot, needsWater, plotHours } from "./pick-job";
import type { Shift } from "./shift";
import { hasCargo } from "./work-state";

const mostReceipts = 32;
const conditionPerRepair = 0.5;
/** A crate with this many goods in it is full. */
const crateUnits = 40;
/** Steps from a picked plot to the next that goes into the same crate. */
const crateReach = 6;

/** Null when the job's chest cannot be walked to. */
export function jobDestination(shift: Shift, job: FieldJob): Spot | null {
  if (job.phase === "recover") return job.recoverAt ?? null;
  if (job.phase === "repair_trip") return job.repairAt ?? null;
  if (job.phase !== "carry" && job.phase !== "materials") return job.target;
  if (!job.storage || !isChest(shift.farm.world, job.storage)) job.storage = findHarvestChest(shift) ?? job.storage;
  return job.storage ? nodeBeside(shift.graph, job.storage) : null;
}

/** On arrival, or when the work's time is used up. The job moves on, ends, or is left with a `wait`. */
export function advanceJobPhase(shift: Shift, job: FieldJob): void {
  if (job.phase === "recover") {
    job.cargoAt = undefined;
    job.recoverAt = undefined;
    job.phase = job.kind === "repair" ? "repair_trip" : "carry";
  } else if (job.phase === "materials") takeLogs(shift, job);
  else if (job.phase === "carry") deliver(shift, job);
  else if (job.phase !== "working") job.phase = "working";
  else if (job.kind === "repair") repairStand(shift, job);
  else workPlot(shift, job);
}

/** Drops the jobs of hands who have left the fields. A load stays where its hand stood, for the next to fetch. */
export function releaseLostJobs(state: FarmWorkState, fieldHands: ReadonlySet<number>): void {
  for (let index = state.jobs.length - 1; index >= 0; index--) {
    const job = state.jobs[index];
    if (job.cid === null || fieldHands.has(job.cid)) continue;
    if (hasCargo(job)) {
      const { x, y, z } = state.hands[job.cid] ?? job.target;
      Object.assign(job, { cargoAt: job.cargoAt ?? { x, y, z }, cid: null, phase: "abandoned", wait: null });
    } else {
      state.jobs.splice(index, 1);
    }
  }
}

function storeOf({ farm }: Shift, { storage }: FieldJob) {
  return storage && isChest(farm.world, storage) ? farm.chestAt(storage.x, storage.y, storage.z) : null;
}

function takeLogs(shift: Shift, job: FieldJob): void {
  const chest = storeOf(shift, job);
  if (!chest || (chest.items.logs ?? 0) < logsPerRepair) {
    endJob(shift, job, "needs two logs in the harvest chest to repair the stand.");
    return;
  }
  addUnits(chest.items, "logs", -logsPerRepair);
  addUnits(job.cargo.items, "logs", logsPerRepair);
  job.phase = "repair_trip";
}

function deliver(shift: Shift, job: FieldJob): void {
  const chest = storeOf(shift, job);
  if (!chest) {
    job.wait = "The harvest chest has been moved.";
  } else if (chestUsed(chest) + chestUsed(job.cargo) > chestCapacity + 1e-9) {
    job.wait = "The harvest chest is full.";
  } else {
    for (const [item, units = 0] of Object.entries(job.cargo.items)) addUnits(chest.items, item, units);
    for (const [item, units = 0] of Object.entries(job.cargo.prize)) addUnits(chest.prize, item, units);
    job.delivered = totalUnits(job.cargo.items);
    endJob(shift, job, `stored ${job.delivered} harvested goods and seeds in the farmhouse chest.`);
  }
}

function repairStand(shift: Shift, job: FieldJob): void {
  const { fixture } = job;
  if (!fixture || shift.farm.world.get(fixture.x, fixture.y, fixture.z) !== blockIds.stand) {
    job.wait = "Waiting for the farm stand to be restored.";
    return;
  }
  const { stand } = shift.state;
  stand.condition = Math.min(1, stand.condition + conditionPerRepair);
  stand.repairs++;
  job.didWork = true;
  const percent = Math.round(stand.condition * 100);
  endJob(shift, job, `repaired the farm stand with two logs; condition ${percent}%. Wages are settled tonight.`);
}

function workPlot(shift: Shift, job: FieldJob): void {
  const { farm, sim } = shift;
  const [x, y, z] = (job.tile ?? "").split(",").map(Number);
  const tile = farm.tileAt(x, z);
  const stands = tile?.y === y;
  if (stands && job.kind === "harvest" && tile.crop === job.crop && harvest(farm, tile, sim, true, job.cargo)) {
    job.didWork = true;
    goOnPicking(shift, job, tile);
  } else if (hasCargo(job)) {
    job.phase = "carry";
  } else if (!stands) {
    endJob(shift, job, "found that the cultivated plot had changed.");
  } else {
    const done = tendPlot(shift, tile, job);
    job.didWork = done !== null;
    endJob(shift, job, `${done ?? "found the plot already tended"}.`);
  }
}

/** The way to the chest is long, so the hand first fills the crate from the ripe plots around. */
function goOnPicking(shift: Shift, job: FieldJob, picked: FarmTile): void {
  const next = totalUnits(job.cargo.items) < crateUnits ? nearestRipePlot(shift, picked, crateReach) : null;
  if (next) Object.assign(job, { phase: "outbound", remaining: plotHours, ...next });
  else job.phase = "carry";
}

/** Answers what was done; null when it was no longer needed. */
function tendPlot(shift: Shift, tile: FarmTile, { kind, crop }: FieldJob): string | null {
  const { farm } = shift;
  if (kind === "water" && needsWater(tile)) {
    tile.moist = 0.9;
    farm.waterUsed += 0.4;
    farm.refreshCropBlock(tile);
    return "watered a cultivated plot";
  }
  if (kind === "clear" && isDead(tile)) {
    farm.clearTile(tile);
    return "cleared a dead crop";
  }
  if (kind === "plant" && isCrop(crop) && canSow(shift, tile, crop)) {
    farm.take(seedOf(crop), 1);
    farm.plant(tile, crop);
    return `planted ${crop} using your seed`;
  }
  return null;
}

/** `outcome` follows the hand's name. Whoever waters thirty plots tells it once a day. */
function endJob({ state, sim, notes, to }: Shift, job: FieldJob, outcome: string): void {
  const { id, cid, kind } = job;
  const text = `${job.name} ${outcome}`;
  const today = dayOfHour(to);
  if (!state.receipts.some((told) => told.text === text && dayOfHour(told.hour ?? 0) === today)) notes.push(text);
  state.receipts.push({ id, cid, hour: to, text, kind, items: { ...job.cargo.items } });
  state.receipts.splice(0, state.receipts.length - mostReceipts);
  if (cid !== null) sim.logHandWork(cid, kind === "harvest" ? (job.delivered ?? 0) : job.didWork ? 1 : 0);
  state.jobs.splice(state.jobs.indexOf(job), 1);
}
