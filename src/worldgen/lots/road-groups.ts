// Stamping a group of roads into the world when the town opens its area. Roads in the hills are graded as winding
// roads; all others run straight from node to node.

import { finish } from "../../core/steps";
import { areaRoads, wildRoadKinds } from "../../core/valley/roads";
import { logSurfaceEdits } from "../../core/world/surface-build";
import type { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { sweepingLeaves } from "./loose-leaves";
import { gradeMountainRoad, measureRoadside } from "./roads/mountain-road";
import { paintStraightRoads } from "./roads/straight-road";

/** An unknown group paints nothing. */
export function paintRoadGroup(world: World, group: string): void {
  sweepingLeaves(world, () => finish(roadworks(world, group)));
}

/** The same in steps, for a road that is opened in play. Each is to run within `sweepingLeaves`. */
export function* roadworks(world: World, group: string): Generator<void, void> {
  const edges = areaRoads.get(group);
  if (!edges) return;
  const writer = logSurfaceEdits(world, playWorldAdapter(world));
  const windingKind = wildRoadKinds.get(group);
  if (windingKind) yield* gradeMountainRoad(world, writer, edges, windingKind);
  else yield* paintStraightRoads(world, writer, group, edges);
}

/** For farms that were saved when nobody measured beside a winding road: its asphalt had saw-teeth. */
export function mendRoadEdges(world: World, groups: readonly string[]): void {
  for (const group of groups) {
    const windingKind = wildRoadKinds.get(group);
    if (windingKind) measureRoadside(world, areaRoads.get(group) ?? [], windingKind);
  }
}
