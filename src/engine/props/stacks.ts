// The farm's props that stand in stacks and rows: hay, crates, hives, troughs and log piles.
import type { ModelName } from "../../core/blocks/model-names";
import { blockIds } from "../../core/blocks/registry";
import { blockOpaque, blockTable } from "../../core/blocks/tables";
import { cardinalSteps, type Step } from "../../core/geometry";
import { stackHash } from "../../core/hash";
import {
  alongX,
  alongZ,
  axisAcross,
  type BlockReader,
  opposite,
  type PropChoice,
  propModelIndex,
  quarterTurn,
  Spot,
  yawAwayFrom,
  yawToward,
} from "./spot";

/** A yaw and a variant; null when the cell shows nothing. */
type StackRule = (spot: Spot, hash: number) => [yaw: number, variant: number] | null;

const { crate, hay, trough, log_pile: logPile } = blockIds;

/** Crops and flowers: what makes a planter of the crate or trough under it. */
const plainCrossPlants = blockTable((def) => def.cross && !def.model);
const hiveShelters = blockTable((def) => def.opaque || def.name === "fence");

const soilCrateVariant = 2;
const planterVariant = 4;

/** Whether its own kind and walls hide the cell from the sides and from above. */
function isBuried(spot: Spot, block: number): boolean {
  if (!spot.above(block) && !spot.above(blockOpaque)) return false;
  return cardinalSteps.every((step) => spot.sees(block, step) || spot.sees(blockOpaque, step));
}

/** In a run the variant is 1, plus 1 at an end or else 2, plus 4 in the half with feed, plus 8 where that begins. */
const troughRule: StackRule = (spot, hash) => {
  if (spot.above(plainCrossPlants)) return [spot.scatteredTurn(), planterVariant];
  if (!spot.nearest(trough)) {
    const wall = spot.nearest(blockOpaque);
    const turned = wall ? wall[0] === 0 : (hash & 1) === 1;
    return [turned ? quarterTurn : 0, 1];
  }
  const axis = spot.flanked(trough, alongX) ? alongX : alongZ;
  const behind = spot.run(trough, opposite(axis), 16);
  const ahead = spot.run(trough, axis, 16);
  const half = (behind + ahead + 1) / 2;
  const holdsFeed = behind >= half;
  const atDivider = holdsFeed && behind - 1 < half;
  const variant = 1 + (behind === 0 || ahead === 0 ? 1 : 2) + (holdsFeed ? 4 : 0) + (atDivider ? 8 : 0);
  return [ahead === 0 ? yawAwayFrom(axis) : yawToward(axis), variant];
};

/** The variant is 1, plus one of four looks that a whole log shares, plus 4 times the cell's place in the pile. */
const logPileRule: StackRule = (spot) => {
  if (isBuried(spot, logPile)) return null;
  const { get, x, y, z } = spot;
  const axis = logAxis(new Spot(get, x, y - spot.stack(logPile, -1, 6), z));
  const look = (axis === alongX ? stackHash(x, y, 0) : stackHash(0, y, z)) & 3;
  return [axis === alongX ? 0 : quarterTurn, 1 + look + 4 * placeInPile(spot, axisAcross(axis))];
};

/** Logs lie along the longer side of the pile's lowest level, else along a wall. */
function logAxis(bottom: Spot): Step {
  const length = (axis: Step) => bottom.run(logPile, axis, 8) + bottom.run(logPile, opposite(axis), 8);
  const excess = length(alongX) - length(alongZ);
  if (excess !== 0) return excess > 0 ? alongX : alongZ;
  const wall = bottom.nearest(blockOpaque);
  if (wall) return axisAcross(wall);
  return stackHash(bottom.x, bottom.y, bottom.z) % 2 === 0 ? alongX : alongZ;
}

/** 0 under another pile, 1 the top of a narrow one; in a wide deck 2 its positive edge, 3 its negative, 4 between. */
function placeInPile(spot: Spot, across: Step): number {
  const before = spot.sees(logPile, across, -1);
  const after = spot.sees(logPile, across);
  if (before) return after ? 4 : 2;
  if (after) return 3;
  return spot.above(logPile) ? 0 : 1;
}

const stackRules = {
  hay: (spot, hash) => (isBuried(spot, hay) ? null : [0, 1 + ((spot.x + spot.z) & 1) + 2 * ((hash >>> 5) & 1)]),
  crate(spot) {
    if (isBuried(spot, crate)) return null;
    return spot.above(plainCrossPlants) ? [0, soilCrateVariant] : [spot.scatteredTurn(spot.y), 1];
  },
  apple_crate: (spot) => [spot.scatteredTurn(spot.y), 1],
  beehive(spot, hash) {
    const shelter = spot.nearest(hiveShelters, 3);
    return shelter ? [yawAwayFrom(shelter), 1 + (hash & 3)] : [(hash & 3) * quarterTurn, 1 + ((hash >>> 4) & 3)];
  },
  trough: troughRule,
  log_pile: logPileRule,
} satisfies Partial<Record<ModelName, StackRule>>;

export type StackableProp = keyof typeof stackRules;

const stackableProps: ReadonlySet<string> = new Set(Object.keys(stackRules));

export function isStackableProp(name: string): name is StackableProp {
  return stackableProps.has(name);
}

export function stackPropState(
  get: BlockReader,
  x: number,
  y: number,
  z: number,
  name: StackableProp,
): PropChoice | null {
  const rule: StackRule = stackRules[name];
  const look = rule(new Spot(get, x, y, z), stackHash(x, y, z));
  return look && [propModelIndex(name), ...look];
}
