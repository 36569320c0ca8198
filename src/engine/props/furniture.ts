// The furniture whose model depends on its neighbours: two beds make a double bed, counters beside a stove make a
// kitchen. Where one model covers several cells, one of them draws it and the others answer null.
import type { ModelName } from "../../core/blocks/model-names";
import { blockIds } from "../../core/blocks/registry";
import { fenceJoinBlocks, glassBlocks, tableBlocks } from "../../core/blocks/sets";
import { blockOpaque, blockSet, blockSolid, blockTable } from "../../core/blocks/tables";
import { cardinalSteps, type Step } from "../../core/geometry";
import {
  deskFacing,
  furnitureRuns,
  furnitureYaw,
  lookKey,
  runBackLength,
  runKey,
  sofaFacing,
  wallBehind,
} from "./facing";
import {
  alongX,
  alongZ,
  axisAcross,
  opposite,
  type PropState,
  propModelIndex,
  quarterTurn,
  type Spot,
  sameStep,
  sideOf,
  yawAwayFrom,
  yawToward,
} from "./spot";

const { air, bed, bookshelf, chair, counter, desk, fence, fridge, lamp, shelf, sofa, stand, table } = blockIds;

const fenceEnds = blockTable((def) => fenceJoinBlocks[def.id] === 1 || (def.opaque && def.solid));
const kitchenAppliances = blockSet("stove", "fridge");
const cabinetWalls = blockTable((def) => def.opaque && !glassBlocks[def.id]);
const seatsAndTables = blockTable((def) => tableBlocks[def.id] === 1 || def.id === chair);

/** A fence's mask has the bits 1, 2, 4 and 8 for its four sides, and these. */
export const fenceAboveBit = 16;
export const fenceBelowBit = 32;

/** By the number of blocks that they cover, from one. */
const bookcases = ["bookcase1", "bookcase2", "bookcase3"] as const;
const bookstacks = ["bookstack1", "bookstack2", "bookstack3"] as const;

/** A free-standing piece lies along x unturned. */
function yawAlong(axis: Step): number {
  return axis === alongX ? 0 : quarterTurn;
}

function runAxis(spot: Spot, block: number): Step {
  return spot.flanked(block, alongX) ? alongX : alongZ;
}

/** A fence joins other fences, and runs on into a lamp post or a wall when it comes from the opposite side. */
function fenceMask(spot: Spot): number {
  let mask = 0;
  cardinalSteps.forEach((step, side) => {
    if (spot.sees(fence, step) || (spot.sees(fenceEnds, step) && spot.sees(fence, step, -1))) mask |= 1 << side;
  });
  return mask + (spot.above(fence) ? fenceAboveBit : 0) + (spot.below(fence) ? fenceBelowBit : 0);
}

function lampPostState(spot: Spot): PropState {
  if (!spot.below(blockIds.lamp_post)) return [propModelIndex("lamp_post_base"), 0];
  return spot.above(lamp) ? [propModelIndex("lamp_post_top"), 0] : 0;
}

/** Of two bed blocks the one at the head draws: the one at the wall, or else the one on the negative side. */
function bedState(spot: Spot): PropState {
  const partner = spot.nearest(bed);
  if (!partner) return furnitureYaw(spot.get, spot.x, spot.y, spot.z, "bed");
  const wallAtBack = spot.sees(blockOpaque, partner, -1);
  const wallBeyond = spot.sees(blockOpaque, partner, 2);
  const isHead = wallAtBack === wallBeyond ? partner[0] + partner[1] > 0 : wallAtBack;
  return isHead ? [propModelIndex("bed2"), yawToward(partner)] : null;
}

function fridgeState(spot: Spot): PropState {
  if (spot.below(fridge)) return null;
  const model = spot.above(fridge) ? "fridge" : "fridge_small";
  return [propModelIndex(model), furnitureYaw(spot.get, spot.x, spot.y, spot.z, "fridge")];
}

function bookshelfState(spot: Spot): PropState {
  if (spot.stack(bookshelf, -1, 255) % bookcases.length !== 0) return null;
  const above = spot.stack(bookshelf, 1, bookcases.length - 1);
  const wall = wallBehind(spot, furnitureRuns.bookshelf);
  const axis = wall ? axisAcross(wall) : runAxis(spot, bookshelf);
  const key = runKey(spot, furnitureRuns.bookshelf, axis);
  if (wall) return [propModelIndex(bookcases[above]), yawAwayFrom(wall), key];
  return [propModelIndex(bookstacks[above]), yawAlong(axis), key];
}

function counterState(spot: Spot): PropState {
  const wall = wallBehind(spot, furnitureRuns.counter);
  const axis = wall ? axisAcross(wall) : runAxis(spot, counter);
  const key = runKey(spot, furnitureRuns.counter, axis);
  if (!wall) return [propModelIndex("counter_shop"), freeCounterYaw(spot, axis), key];

  let model: ModelName = "counter_shop";
  if (leadsToAppliance(spot, axis) || leadsToAppliance(spot, opposite(axis))) {
    const cabinetsFit = [1, 2].every((rise) => spot.above(air, rise) && spot.sees(cabinetWalls, wall, 1, rise));
    model = cabinetsFit ? "counter_up" : "counter_k";
  }
  return [propModelIndex(model), yawAwayFrom(wall), key];
}

/** Toward a stool, else away from the aisle between the counter and a wall. */
function freeCounterYaw(spot: Spot, axis: Step): number {
  const stool = spot.nearest(chair);
  if (stool) return yawToward(stool);
  const aisle = cardinalSteps.find(
    (step) => axisAcross(step) === axis && !spot.flanked(blockSolid, step) && spot.sees(blockOpaque, step, 2),
  );
  return aisle ? yawAwayFrom(aisle) : yawAlong(axis);
}

function leadsToAppliance(spot: Spot, step: Step): boolean {
  for (let distance = spot.run(furnitureRuns.counter, step, 6); distance > 0; distance--) {
    if (spot.sees(kitchenAppliances, step, distance)) return true;
  }
  return false;
}

/** Pairs the cells of a row from its start: the first of each pair draws both, and one left over draws itself. */
function pairedPiece(
  spot: Spot,
  facing: Step,
  isPartner: (cell: Spot) => boolean,
  single: ModelName,
  double: ModelName,
): PropState {
  const partnerAt = (step: number) => isPartner(spot.moved(sideOf(facing), step));
  if (runBackLength(partnerAt) % 2 === 1) return null;
  return [propModelIndex(partnerAt(1) ? double : single), yawToward(facing), lookKey(spot.x, 0, spot.z)];
}

function sofaState(spot: Spot): PropState {
  const facingOf = (cell: Spot) => sofaFacing(cell.get, cell.x, cell.y, cell.z);
  const facing = facingOf(spot);
  return pairedPiece(spot, facing, (cell) => cell.is(sofa) && sameStep(facingOf(cell), facing), "armchair", "sofa2");
}

function deskState(spot: Spot): PropState {
  return pairedPiece(spot, deskFacing(spot.get, spot.x, spot.y, spot.z), (cell) => cell.is(desk), "desk", "desk2");
}

function isCoffeeTable(spot: Spot): boolean {
  return spot.is(table) && !spot.nearest(chair) && spot.nearest(sofa) !== undefined;
}

function tableState(spot: Spot): PropState {
  if (!isCoffeeTable(spot)) return 0;
  for (const axis of [alongX, alongZ]) {
    const partnerAt = (step: number) => isCoffeeTable(spot.moved(axis, step));
    if (runBackLength(partnerAt) % 2 === 1) return null;
    if (partnerAt(1)) return [propModelIndex("coffee_table2"), axis === alongX ? 0 : -quarterTurn];
  }
  return [propModelIndex("coffee_table"), spot.flanked(sofa, alongX) ? quarterTurn : 0];
}

function standYaw(spot: Spot): number {
  if (spot.flanked(stand, alongX)) return 0;
  return spot.flanked(stand, alongZ) || spot.flanked(blockSolid, alongX) ? quarterTurn : 0;
}

/** The variant is 1, plus 1 for the bottom of a stack, 2 for its top and 4 for standing free. */
function shelfState(spot: Spot): PropState {
  const wall = wallBehind(spot, furnitureRuns.shelf);
  const variant = 1 + (spot.below(shelf) ? 0 : 1) + (spot.above(shelf) ? 0 : 2) + (wall ? 0 : 4);
  return [propModelIndex("shelf"), wall ? yawAwayFrom(wall) : yawAlong(runAxis(spot, shelf)), variant];
}

function stationYaw(spot: Spot): number {
  const back = wallBehind(spot, furnitureRuns.station) ?? spot.nearest(seatsAndTables);
  return back ? yawAwayFrom(back) : spot.scatteredTurn();
}

/** By the block's own model. What is not listed here only needs its `furnitureYaw`. */
export const furnitureRules: Partial<Record<ModelName, (spot: Spot) => PropState>> = {
  stairs: () => 0,
  fence: fenceMask,
  lamp_post: lampPostState,
  bed: bedState,
  fridge: fridgeState,
  bookshelf: bookshelfState,
  counter: counterState,
  sofa: sofaState,
  table: tableState,
  stand: standYaw,
  desk: deskState,
  shelf: shelfState,
  chest: stationYaw,
  workbench: stationYaw,
  furnace: stationYaw,
};
