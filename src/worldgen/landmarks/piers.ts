// The harbour's four piers. Each is three cells wide: stone steps down from the quay, then a deck of planks on piles.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { cellHash } from "../../core/hash";
import { worldDims } from "../../core/valley/dimensions";
import { harbourLayout } from "../../core/valley/landmarks";
import type { World } from "../../core/world/world";
import { fillBox, fillColumn } from "../parts/kit";
import { raiseLamp } from "./kit";

const { SEA, GROUND } = worldDims;
const { quayZ, pierDeckY, basinFloorY, pierHeads } = harbourLayout;

const rampRows = 4;
const pileSpacing = 4;
const bollardSpacing = 6;
/** Cells from the middle of the third pier's cross-head to each of its ends. */
const crossHeadReach = 7;

export function buildPiers(world: World): void {
  for (const [index, head] of pierHeads.entries()) {
    const railSide = index === 0 ? -1 : index === pierHeads.length - 1 ? 1 : 0;
    buildPier(world, head, railSide);
  }
  buildCrossHead(world, pierHeads[2]);
}

/** The two outermost piers have a rail on their outer side, -1 west or 1 east, and are of weathered wood. */
function buildPier(world: World, [x, headZ]: Point, railSide: -1 | 0 | 1): void {
  for (let z = quayZ + 1; z <= headZ; z++) {
    const row = z - quayZ;
    const deck = row <= rampRows ? GROUND - row : pierDeckY;
    fillBox(world, x - 1, deck + 1, z, x + 1, GROUND + 2, z, blockIds.air);
    if (row <= rampRows) {
      fillBox(world, x - 1, basinFloorY, z, x + 1, deck, z, blockIds.stone_brick);
      continue;
    }
    for (let plankX = x - 1; plankX <= x + 1; plankX++) world.gset(plankX, deck, z, plankAt(plankX, z, railSide !== 0));
    for (const side of [-1, 1]) {
      if (row % pileSpacing === 0) drivePile(world, x + side, z);
      if (side === railSide) world.gset(x + side, deck + 1, z, blockIds.fence);
      else if (z % bollardSpacing === 0) world.gset(x + side, deck + 1, z, blockIds.bollard);
    }
  }
  raiseLamp(world, x + 1, pierDeckY + 1, headZ);
  world.gset(x - 1, pierDeckY + 1, headZ - 1, blockIds.rope_coil);
  world.gset(x, pierDeckY + 1, headZ - 2, blockIds.crate);
}

/** The bar of a T across a pier's head, for the largest boat. */
function buildCrossHead(world: World, [x, z]: Point): void {
  fillBox(world, x - crossHeadReach, pierDeckY, z, x + crossHeadReach, pierDeckY, z + 2, blockIds.planks);
  for (const offset of [-4, 0, 4]) {
    drivePile(world, x + offset, z);
    drivePile(world, x + offset, z + 2);
  }
  for (const offset of [-7, -4, -1, 2, 5]) world.gset(x + offset, pierDeckY + 1, z + 2, blockIds.bollard);
  for (const offset of [-crossHeadReach, crossHeadReach]) raiseLamp(world, x + offset, pierDeckY + 1, z + 1);
}

function plankAt(x: number, z: number, isWeathered: boolean): number {
  if (isWeathered) return cellHash(x, z, 29) < 0.8 ? blockIds.drift_planks : blockIds.planks;
  return cellHash(x, z, 31) < 0.85 ? blockIds.planks : blockIds.dark_planks;
}

function drivePile(world: World, x: number, z: number): void {
  fillColumn(world, x, basinFloorY, SEA, z, blockIds.log);
}
