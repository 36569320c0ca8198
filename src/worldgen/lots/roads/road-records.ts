// What both kinds of road painting read from the plan and leave on the World.

import { worldDims } from "../../../core/valley/dimensions";
import { roadNodeHeights, roadNodes, wildRoadNodeHeights } from "../../../core/valley/roads";
import type { World } from "../../../core/world/world";

/** The codes of `GeneratedRoads.cells`. */
export const plainRoadCode = 1;
export const townStreetCode = 2;

/** The road's y at a node, where the plan fixes it. */
export function fixedNodeHeight(node: string): number | undefined {
  const planned = wildRoadNodeHeights.get(node) ?? roadNodeHeights.get(node);
  return planned ?? (roadNodes.has(node) ? worldDims.GROUND : undefined);
}

/** Enters a column in the World's record of graded roads. `distance` is that to the road's centre line. */
export function recordRoadColumn(
  world: World,
  x: number,
  z: number,
  road: { distance: number; grade: number; base: number; code: number },
): void {
  const roads = world.generatedRoads;
  if (!roads) return;
  const column = x + world.W * z;
  const { distance, grade, base, cells } = roads;
  const sameLine = distance[column] <= Math.fround(road.distance) && grade[column] === Math.fround(road.grade);
  if (sameLine && base[column] === road.base && cells[column] === road.code) return;
  world.regradedRoads.add(column);
  roads.distance[column] = Math.min(roads.distance[column], road.distance);
  roads.grade[column] = road.grade;
  roads.base[column] = road.base;
  roads.cells[column] = road.code;
}
