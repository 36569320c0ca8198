// The kinds of land that animals tell apart: forest, meadow, flowers, fields and coast.

import type { FarmApi } from "../../api/farm";
import { blockSet } from "../../core/blocks/tables";
import type { Point } from "../../core/geometry";
import { inRect, insideRect, planeLength } from "../../core/geometry";
import { clamp } from "../../core/math";
import type { ForestArea } from "../../core/valley/layout";
import { forestAreas, shoreDistance } from "../../core/valley/layout";
import { lotById } from "../../core/valley/lots";

export const meadowGround = blockSet("grass", "dry_grass", "podzol");
export const bloomBlocks = blockSet("flower_red", "flower_yellow", "flower_blue", "flower_white", "flower_purple");

/** The first forest area that holds a point, or comes within `margin` of it. */
export function forestAt(x: number, z: number, margin = 0): ForestArea | null {
  for (const area of forestAreas) if (insideRect(area, x, z, margin)) return area;
  return null;
}

/** The nearest point that lies three metres inside a forest. */
export function nearestForest(x: number, z: number): Point {
  let nearest: Point = [x, z];
  let least = Infinity;
  for (const { x0, z0, x1, z1 } of forestAreas) {
    const point: Point = [clamp(x, x0 + 3, x1 - 3), clamp(z, z0 + 3, z1 - 3)];
    const distance = planeLength(point[0] - x, point[1] - z);
    if (distance >= least) continue;
    least = distance;
    nearest = point;
  }
  return nearest;
}

export function onCoast(x: number, z: number): boolean {
  const distance = shoreDistance(x, z);
  return distance > -40 && distance < 60;
}

/** On the player's tilled soil, or in the town's orchard. */
export function inFields(farm: Pick<FarmApi, "tileAt">, x: number, z: number): boolean {
  const orchard = lotById.get("orchard");
  return farm.tileAt(Math.floor(x), Math.floor(z)) !== undefined || (orchard !== undefined && inRect(orchard, x, z));
}
