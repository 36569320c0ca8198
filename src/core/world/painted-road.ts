// On smooth ground a road is painted along its line, not cell by cell, so on a bend or a diagonal it covers parts of
// cells that are grass in blocks. The half widths are those of `natural-ground.glsl`.

import { hasSurfaceColumn } from "./surface";
import type { World } from "./world";

const halfWidths = { town: 4.6, country: 3.5 };
const townRoad = 2;

/** Whether asphalt, shoulder or sidewalk is painted over more than the rim of a column: nothing grows there. */
export function isPaintedRoad(world: World, x: number, z: number): boolean {
  const { generatedRoads: roads, naturalSurface: surface, W } = world;
  const column = x + W * z;
  if (!roads || !surface || !(roads.distance[column] < 6) || !hasSurfaceColumn(world, x, z)) return false;
  let middle = 0;
  let inTown = false;
  for (const corner of [column, column + 1, column + W, column + W + 1]) {
    middle += roads.distance[corner] / 4;
    inTown ||= surface.road[corner] === townRoad;
  }
  return middle < (inTown ? halfWidths.town : halfWidths.country) + 0.25;
}
