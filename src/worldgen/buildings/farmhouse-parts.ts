// What the farmhouse's layouts share: furniture lists in the house's own coordinates, and the bed.

import { type BlockName, blockIds } from "../../core/blocks/registry";
import type { FarmhousePlan } from "../../core/valley/farmhouse-plan";
import { farmLayout } from "../../core/valley/layout";
import type { World } from "../../core/world/world";
import { fillBox } from "../parts/kit";

/** A block at x and z from the house's north-west corner, standing on the floor or `up` layers above it. */
export type Furnishing = readonly [block: BlockName, x: number, z: number, up?: number];

/** The chimney stands in the north wall, this far from the west wall. */
export const chimneyColumn = 8;

export function placeFurnishings(world: World, floor: number, furnishings: readonly Furnishing[]): void {
  const { x0, z0 } = farmLayout.house;
  for (const [block, x, z, up = 0] of furnishings) world.gset(x0 + x, floor + up, z0 + z, blockIds[block]);
}

export function placeBed(world: World, { bed: [x, z], bedY }: FarmhousePlan): void {
  fillBox(world, x, bedY, z, x, bedY, z + 1, blockIds.bed);
}
