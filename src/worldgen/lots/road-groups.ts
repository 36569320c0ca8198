// Stamping a group of roads into the world when the town opens its area. Roads in the hills are graded as winding
// roads; all others run straight from node to node.

import { areaRoads } from "../../core/valley/roads";
import { logSurfaceEdits } from "../../core/world/surface-build";
import type { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { sweepingLeaves } from "./loose-leaves";
import { gradeMountainRoad } from "./roads/mountain-road";
import { paintStraightRoads } from "./roads/straight-road";

/** An unknown group paints nothing. */
export function paintRoadGroup(world: World, group: string): void {
  const edges = areaRoads.get(group);
  if (!edges) return;
  const writer = logSurfaceEdits(world, playWorldAdapter(world));
  sweepingLeaves(world, () => {
    if (!gradeMountainRoad(world, group, writer)) paintStraightRoads(world, writer, group, edges);
  });
}
