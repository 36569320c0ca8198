// The open ground around a point, for walks, fishing and gatherings at places that have no building.

import type { OutdoorArea, Position, Stance } from "../../../api/spots";
import { leafBlocks } from "../../../core/blocks/sets";
import { cardinalSteps, grownRect, inRect, type Point, type Rect } from "../../../core/geometry";
import type { World } from "../../../core/world/world";
import { yardColumnKey } from "../../../worldgen/yards/yard-records";
import { floorOf, isOpenWater } from "../../street/ground";
import { derived } from "./derived";
import { carriagewayBlocks, isStandable, lowestStandingLevel } from "./standing";

export const areaRadius = 12;

/** `buildings` are cut out of it. */
export function scanArea(world: World, centre: Readonly<Point>, buildings: readonly Rect[]): OutdoorArea {
  const close = buildings.filter((building) => inRect(grownRect(building, areaRadius + 1), centre[0], centre[1]));
  const cells: Position[] = [];
  const water: Stance[] = [];
  for (let dz = -areaRadius; dz <= areaRadius; dz++) {
    for (let dx = -areaRadius; dx <= areaRadius; dx++) {
      const x = Math.floor(centre[0]) + dx;
      const z = Math.floor(centre[1]) + dz;
      if (dx * dx + dz * dz > areaRadius ** 2 || close.some((building) => inRect(building, x, z))) continue;
      const y = groundLevel(world, x, z);
      if (!isStandable(world, x, y, z) || world.insideAt(x, y, z) !== 0) continue;
      if (carriagewayBlocks[world.get(x, y - 1, z)]) continue;
      cells.push({ x, y, z });
      const toward = cardinalSteps.findLast(
        ([stepX, stepZ]) =>
          isOpenWater(world, x + stepX, z + stepZ) || isOpenWater(world, x + 2 * stepX, z + 2 * stepZ),
      );
      if (toward) water.push({ x, y, z, yaw: Math.atan2(...toward) });
    }
  }
  return { cells, water };
}

/** The column's top, unless that is a tree, an awning, a roof or a lamp: then the ground beneath. */
function groundLevel(world: World, x: number, z: number): number {
  const top = world.surfaceY(x, z);
  const level = leafBlocks[world.get(x, top, z)] ? lowestStandingLevel(world, x, z) : top + 1;
  const street = floorOf(world, x, z) + 1;
  return level > street + 1 ? street : level;
}

const columnsOf = derived((area: OutdoorArea) => new Set(area.cells.map(({ x, z }) => yardColumnKey(x, z))));

export function onArea(area: OutdoorArea, x: number, z: number): boolean {
  return columnsOf(area).has(yardColumnKey(Math.floor(x), Math.floor(z)));
}
