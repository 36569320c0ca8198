// Flat worlds for the gear's tests.

import { blockIds } from "../../core/blocks/registry";
import { fillBox } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";

/** Stone with a top layer at y = 4, so that things stand at 5. `build` adds to it. */
export function flatWorld(top: number, depth = 32, build?: (world: World) => void): World {
  const world = new World(32, depth, 32);
  fillBox(world, [0, 0, 0], [31, 3, depth - 1], blockIds.stone);
  fillBox(world, [0, 4, 0], [31, 4, depth - 1], top);
  build?.(world);
  world.recomputeHeights();
  return world;
}

/** Runs so many seconds in frames of 20 ms, and answers what each frame gave. */
export function run<Result>(seconds: number, frame: (dt: number) => Result): Result[] {
  return Array.from({ length: Math.round(seconds / 0.02) }, () => frame(0.02));
}
