// An empty one-room building for tests.

import { blockIds } from "../../core/blocks/registry";
import type { World } from "../../core/world/world";
import { fillBox, wallBox } from "../parts/kit";
import type { BuildingSite } from "../parts/outline";
import { flatWorld } from "../parts/test-ground";

export const shellFloor = 5;

/** Brick walls from (4, 4) around `width` by `depth` cells of floor, with a door in the middle of the north wall. */
export function emptyShell(width: number, depth: number, head = 4): { world: World; building: BuildingSite } {
  const world = flatWorld(48, shellFloor - 1);
  const [east, south] = [5 + width, 5 + depth];
  const doorX = 5 + Math.floor(width / 2);
  wallBox(world, 4, shellFloor, 4, east, shellFloor + head - 1, south, blockIds.brick);
  fillBox(world, 4, shellFloor + head, 4, east, shellFloor + head, south, blockIds.planks);
  fillBox(world, doorX, shellFloor, 4, doorX, shellFloor + 1, 4, blockIds.air);
  return {
    world,
    building: { id: "shell", x0: 4, z0: 4, x1: east + 1, z1: south + 1, door: [doorX, 3], height: head },
  };
}
