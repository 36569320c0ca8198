// What the planters of streets, woods, wetlands and shores have in common.

import { blockIds } from "../../../core/blocks/registry";
import { naturalLogBlocks } from "../../../core/blocks/sets";
import type { World } from "../../../core/world/world";
import { growVoxelTree } from "../trees";
import type { Land } from "./column-fields";

/** The land, with the record of what was planted on it that the game takes over. */
export interface Planting extends Land {
  /** The trees grown in each chunk. */
  census: Uint16Array;
  /** x, y, z and block of each flower that blooms and wilts with the seasons. */
  flowers: number[];
}

const { flower_red, flower_yellow, flower_blue, flower_white, flower_purple } = blockIds;
const flowerColours = [flower_red, flower_yellow, flower_blue, flower_white, flower_purple];

/** The flower for a number in [0, 1). */
export function flowerOf(luck: number): number {
  return flowerColours[Math.floor(flowerColours.length * luck)];
}

export function plantListedFlower(planting: Planting, x: number, y: number, z: number, flower: number): void {
  planting.world.gset(x, y, z, flower);
  planting.flowers.push(x, y, z, flower);
}

export function growCountedTree(planting: Planting, x: number, y: number, z: number, kind: string): void {
  const { world } = planting;
  growVoxelTree(world, x, y, z, kind, planting.rng);
  planting.census[world.chunkOf(x, z)]++;
}

/** Whether another tree's wood is within `radius` of a trunk that would start at (x, y, z). */
export function trunkNear(world: World, x: number, y: number, z: number, radius: number): boolean {
  for (let level = y - 1; level <= y + 4; level++) {
    for (let dz = -radius; dz <= radius; dz++) {
      for (let dx = -radius; dx <= radius; dx++) {
        const squared = dx * dx + dz * dz;
        if (squared === 0 || squared > radius * radius + 1) continue;
        if (naturalLogBlocks[world.get(x + dx, level, z + dz)]) return true;
      }
    }
  }
  return false;
}

/** Whether the block at y is grass with nothing on it. */
export function isOpenGrass(world: World, x: number, y: number, z: number): boolean {
  return world.get(x, y, z) === blockIds.grass && world.get(x, y + 1, z) === blockIds.air;
}
