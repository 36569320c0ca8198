// Level ground to build on in tests, and a walker that finds out where one can get to.

import { type BlockName, blockDefs, blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import { inRect, type Rect } from "../../core/geometry";
import { worldDims } from "../../core/valley/dimensions";
import type { Vec3 } from "../../core/vec";
import { fillLayers } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";

/** Grass at `groundY` over a few layers of dirt. Without arguments, as large and as high as the valley's lowland. */
export function flatWorld(size = worldDims.W, groundY = worldDims.GROUND): World {
  const world = new World(size, size, Math.min(worldDims.H, groundY + 82));
  fillLayers(world, blockIds.dirt, Math.max(0, groundY - 8), groundY);
  fillLayers(world, blockIds.grass, groundY, groundY + 1);
  world.height.fill(groundY);
  return world;
}

export function nameAt(world: World, x: number, y: number, z: number): BlockName {
  return blockDefs[world.get(x, y, z)].name;
}

/** How many cells of a rectangle hold the block, on the layers `y0` to `y1`. */
export function countBlocks(world: World, rect: Rect, y0: number, y1: number, block: BlockName): number {
  let count = 0;
  for (let y = y0; y <= y1; y++) {
    for (let z = rect.z0; z < rect.z1; z++) {
      for (let x = rect.x0; x < rect.x1; x++) count += Number(world.get(x, y, z) === blockIds[block]);
    }
  }
  return count;
}

/** Whether a person fits with their feet in the cell. */
export function canStand(world: World, x: number, y: number, z: number): boolean {
  return world.solidAt(x, y - 1, z) && !blockSolid[world.get(x, y, z)] && !blockSolid[world.get(x, y + 1, z)];
}

/** The indices of the cells in `area` that can be walked to from `start`: on the level and over stairs, no jumping. */
export function walkFrom(world: World, start: Vec3, area: Rect): Set<number> {
  const reached = new Set([world.idx(...start)]);
  for (const cell of reached) {
    const [x, y, z] = world.cellOf(cell);
    // biome-ignore format: table
    for (const [nextX, nextZ] of [[x + 1, z], [x - 1, z], [x, z + 1], [x, z - 1]]) {
      const nextY = world.get(nextX, y, nextZ) === blockIds.stairs ? y + 1 : y;
      if (inRect(area, nextX, nextZ) && canStand(world, nextX, nextY, nextZ)) reached.add(world.idx(nextX, nextY, nextZ));
    }
  }
  return reached;
}
