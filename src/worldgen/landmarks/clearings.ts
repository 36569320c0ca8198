// Where no tree may stand: on the lawn across from the town hall, with the fair's tables and a wedding's arch and
// benches, and on the ways to the shores.

import { nearestOnPolyline, pathBounds } from "../../core/geometry";
import { townHallLawn } from "../../core/valley/buildings";
import { shoreWayLine, shoreWays } from "../../core/valley/shore-ways";
import type { World } from "../../core/world/world";
import { clearTreeForGrading, harvestableTrees, type TreeBase } from "../terrain/felling";

/** Metres kept between the middle of a trunk and the line that people walk along. */
const wayHalfWidth = 1;

export function clearTownLawn(world: World): void {
  const [x, z] = townHallLawn();
  clearTrees(world, harvestableTrees(world, { x0: x - 8, z0: z - 8, x1: x + 9, z1: z + 6 }));
}

export function clearShoreWays(world: World): void {
  for (const way of shoreWays) {
    const points = shoreWayLine(way);
    const isInTheWay = ([x, , z]: TreeBase) => nearestOnPolyline({ points }, x + 0.5, z + 0.5).d < wayHalfWidth;
    const { x0, z0, x1, z1 } = pathBounds(points);
    const around = { x0: Math.floor(x0) - 1, z0: Math.floor(z0) - 1, x1: Math.ceil(x1) + 1, z1: Math.ceil(z1) + 1 };
    clearTrees(world, harvestableTrees(world, around).filter(isInTheWay));
  }
}

function clearTrees(world: World, bases: readonly TreeBase[]): void {
  for (const [x, y, z] of bases) clearTreeForGrading((...cell) => world.gset(...cell), world, x, y - 1, z);
}
