// Where a person can stand, asked of the blocks themselves.

import { blockIds } from "../../../core/blocks/registry";
import { groundPlantBlocks } from "../../../core/blocks/sets";
import { blockLiquid, blockOpaque, blockSet, blockSolid } from "../../../core/blocks/tables";
import type { World } from "../../../core/world/world";

/** Nobody stands on top of these. */
// biome-ignore format: table
const furnitureFloorBlocks = blockSet(
  "counter", "desk", "shelf", "machine", "server", "tank", "workbench", "stove", "bookshelf", "fridge", "crate", "table",
  "sofa", "bed", "chest", "furnace", "pantry", "stand", "trough", "turbine", "sink", "toilet",
);

/** Nobody lingers on these. */
export const carriagewayBlocks = blockSet("asphalt", "road_line");

/** Neither the block of the feet nor that of the head is solid. */
export function hasHeadroom(world: World, x: number, y: number, z: number): boolean {
  return !world.solidAt(x, y, z) && !world.solidAt(x, y + 1, z);
}

export function isStandable(world: World, x: number, y: number, z: number): boolean {
  return world.solidAt(x, y - 1, z) && hasHeadroom(world, x, y, z);
}

/** A dry block position with headroom, on a floor that is no furniture. */
export function isWalkable(world: World, x: number, y: number, z: number): boolean {
  const floor = world.get(x, y - 1, z);
  if (!blockSolid[floor] || furnitureFloorBlocks[floor]) return false;
  const feet = world.get(x, y, z);
  return !blockSolid[feet] && !blockLiquid[feet] && !blockSolid[world.get(x, y + 1, z)];
}

/** The steps round a chair or a potted plant, which leaves little room beside it, and round a fence, which can be climbed. */
export const roundFurniture = 15;
export const roundFence = 24;

/** The steps that it is worth to go round a walkable position. */
export function detourRound(world: World, x: number, y: number, z: number): number {
  const floor = world.get(x, y - 1, z);
  if (!blockOpaque[floor] && floor !== blockIds.stairs) return roundFence;
  const feet = world.get(x, y, z);
  return feet === blockIds.air || groundPlantBlocks[feet] ? 0 : roundFurniture;
}

/** The lowest standing level near a column's top: under its roof or its tree, not on it. */
export function lowestStandingLevel(world: World, pointX: number, pointZ: number): number {
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  const top = world.surfaceY(x, z);
  for (let y = top - 24; y <= top; y++) {
    if (isStandable(world, x, y, z) && !blockLiquid[world.get(x, y, z)]) return y;
  }
  return top + 1;
}
