// Which job a free field hand takes next: a load that somebody left, the most urgent plot, or mending the stand.
import type { Cell, FarmTile } from "../../../api/farm";
import type { FieldJob, FieldJobKind, HarvestChest, Spot } from "../../../api/field-work";
import { blockIds } from "../../../core/blocks/registry";
import { farmLayout } from "../../../core/valley/layout";
import type { World } from "../../../core/world/world";
import { isCrop, seedOf } from "../crops";
import type { FarmState } from "../farm-state";
import { canRipen } from "../sowing-time";
import { standUnusableBelow } from "../stand-plan";
import { isAlive, isBare, isDead, isRipe } from "../tiles";
import { centreOf, nodeBeside } from "../walking/routes";
import type { FieldWorker } from "./roster";
import type { Shift } from "./shift";
import { hasCargo } from "./work-state";

export const logsPerRepair = 2;

const mostJobs = 10;
export const plotHours = 0.2;
const repairHours = 0.5;
const standWornBelow = 0.7;

interface PlotChoice {
  kind: FieldJobKind;
  tile: FarmTile;
  /** Its place in the list of tiles. */
  index: number;
  target: Spot;
}

export function pickFieldJob(shift: Shift, worker: FieldWorker): FieldJob | undefined {
  const { state } = shift;
  shift.unreachable ??= new Set();
  const abandoned = state.jobs.find((job) => job.phase === "abandoned" && hasCargo(job));
  if (abandoned) {
    const { cid, name } = worker;
    return Object.assign(abandoned, { cid, name, recoverAt: abandoned.cargoAt, phase: "recover" });
  }
  if (state.jobs.length >= mostJobs) return undefined;

  const found = findHarvestChest(shift);
  const chest = found && nodeBeside(shift.graph, found) ? found : null;
  const plot = mostUrgentPlot(shift, worker, chest !== null);
  const standCanWait = plot !== null && state.stand.condition >= standUnusableBelow;
  const repair = !standCanWait && chest ? startRepair(shift, worker, chest) : undefined;
  return repair ?? (plot ? startPlotJob(shift, worker, plot, chest) : undefined);
}

/** The chest that harvests go to: the one in use, else the farmhouse's, else any of the player's on the farm. */
export function findHarvestChest({ farm, state, graph }: Pick<Shift, "farm" | "state" | "graph">): HarvestChest | null {
  const { world } = farm;
  if (state.storage && isChest(world, state.storage)) return state.storage;
  const { x0, z0 } = farmLayout.house;
  const inHouse = cellsInColumn(world, x0 + 1, z0 + 1, blockIds.chest);
  const onFarm = [...farm.chests.values()].filter((chest) => !chest.home && farm.isMine(chest.x, chest.z));
  const cell = [...inHouse, ...onFarm].find((chest) => isChest(world, chest) && nodeBeside(graph, chest));
  state.storage = cell ? { x: cell.x, y: cell.y, z: cell.z, name: "Farmhouse harvest chest" } : null;
  return state.storage;
}

export function isChest(world: World, { x, y, z }: Cell): boolean {
  return world.get(x, y, z) === blockIds.chest;
}

function plotKey({ x, y, z }: Cell): string {
  return `${x},${y},${z}`;
}

/** A ripe crop bears drought unharmed. */
export function needsWater(tile: FarmTile): boolean {
  return isAlive(tile) && !isRipe(tile) && tile.moist < 0.3;
}

/** Whether the plot is free, the player has seed of the crop, and it would not be lost to the frost. */
export function canSow({ farm, sim, inSeason }: Shift, tile: FarmTile, crop: unknown): boolean {
  if (!isCrop(crop) || farm.count(seedOf(crop)) <= 0 || !isBare(farm.world, tile)) return false;
  const ripens = inSeason.get(crop) ?? canRipen(crop, [tile.x, tile.z], sim);
  inSeason.set(crop, ripens);
  return ripens;
}

/** Among equally urgent plots the first from the cursor wins, so the hands work their way round the field. */
function mostUrgentPlot(shift: Shift, worker: FieldWorker, canHarvest: boolean): PlotChoice | null {
  const { farm, state, graph } = shift;
  const tiles = [...farm.tiles.values()];
  const taken = new Set(state.jobs.map((job) => job.tile));
  let best: PlotChoice | null = null;
  let bestUrgency = 0;
  for (let scanned = 0; scanned < tiles.length; scanned++) {
    const index = ((farm.fieldCursor ?? 0) + scanned) % tiles.length;
    const tile = tiles[index];
    const need = needOf(shift, tile, worker);
    if (!need || taken.has(plotKey(tile))) continue;
    const node = graph.at(tile.x, tile.y + 1, tile.z);
    if (!node) {
      shift.unreachable?.add(plotKey(tile));
    } else if (need.urgency > bestUrgency && (canHarvest || need.kind !== "harvest")) {
      best = { kind: need.kind, tile, index, target: centreOf(node) };
      bestUrgency = need.urgency;
    }
  }
  return best;
}

/** Where a hand who stands at one plot picks next, as far as a job says it; null when no ripe one is free in reach. */
export function nearestRipePlot({ farm, state, graph }: Shift, from: Cell, reach: number) {
  const taken = new Set(state.jobs.map((job) => job.tile));
  let nearest: Pick<FieldJob, "tile" | "crop" | "target"> | null = null;
  let nearestSteps = reach + 1;
  for (const tile of farm.tiles.values()) {
    const steps = Math.abs(tile.x - from.x) + Math.abs(tile.z - from.z);
    if (steps >= nearestSteps || !isRipe(tile) || taken.has(plotKey(tile))) continue;
    const node = graph.at(tile.x, tile.y + 1, tile.z);
    if (!node) continue;
    nearest = { tile: plotKey(tile), crop: tile.crop, target: centreOf(node) };
    nearestSteps = steps;
  }
  return nearest;
}

function needOf(shift: Shift, tile: FarmTile, worker: FieldWorker): { kind: FieldJobKind; urgency: number } | null {
  if (needsWater(tile)) return { kind: "water", urgency: tile.health < 0.25 ? 6 : 4 };
  if (isRipe(tile)) return { kind: "harvest", urgency: 3 };
  if (isDead(tile)) return { kind: "clear", urgency: 2 };
  return canSow(shift, tile, cropToSow(shift.farm, tile, worker)) ? { kind: "plant", urgency: 1 } : null;
}

function cropToSow(farm: FarmState, tile: FarmTile, worker: FieldWorker): string | null {
  return farm.handCrops[worker.cid] || tile.lastCrop;
}

function startPlotJob(shift: Shift, worker: FieldWorker, plot: PlotChoice, chest: HarvestChest | null): FieldJob {
  const { farm } = shift;
  const { kind, tile, index, target } = plot;
  farm.fieldCursor = (index + 1) % farm.tiles.size;
  return startJob(shift, worker, {
    kind,
    phase: "outbound",
    target,
    remaining: plotHours,
    tile: plotKey(tile),
    crop: tile.crop ?? cropToSow(farm, tile, worker),
    ...(kind === "harvest" && chest && { storage: chest }),
  });
}

function startRepair(shift: Shift, worker: FieldWorker, chest: HarvestChest): FieldJob | undefined {
  const { farm, state, graph } = shift;
  if (state.stand.condition >= standWornBelow || state.jobs.some((job) => job.kind === "repair")) return undefined;
  if ((farm.chestAt(chest.x, chest.y, chest.z).items.logs ?? 0) < logsPerRepair) return undefined;
  const fixture = cellsInColumn(farm.world, ...farmLayout.stand, blockIds.stand).at(0);
  const repairAt = fixture && nodeBeside(graph, fixture);
  const target = nodeBeside(graph, chest);
  if (!repairAt || !target) return undefined;
  const places = { target, repairAt, fixture, storage: chest };
  return startJob(shift, worker, { kind: "repair", phase: "materials", remaining: repairHours, ...places });
}

function startJob({ state }: Shift, worker: FieldWorker, plan: Omit<FieldJob, "id" | "cid" | "name" | "cargo">) {
  const job: FieldJob = {
    id: state.nextId++,
    cid: worker.cid,
    name: worker.name,
    ...plan,
    cargo: { items: {}, prize: {} },
  };
  state.jobs.push(job);
  return job;
}

/** From the bottom up. */
function cellsInColumn(world: World, x: number, z: number, block: number): Cell[] {
  const cells: Cell[] = [];
  for (let y = 0; y < world.H; y++) if (world.get(x, y, z) === block) cells.push({ x, y, z });
  return cells;
}
