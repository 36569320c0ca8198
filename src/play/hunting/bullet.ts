// A bullet's path: straight for eighty metres, then falling, until it meets a block or an animal.

import type { Quarry, WildCreature } from "../../api/creatures";
import { naturalLogBlocks } from "../../core/blocks/sets";
import { blockSolid } from "../../core/blocks/tables";
import { planeLength } from "../../core/geometry";
import { positivePart } from "../../core/math";
import type { MutableVec3, Vec3 } from "../../core/vec";
import { vecAddScaled, vecDot, vecLength, vecSub } from "../../core/vec";
import { naturalSurfaceHeight } from "../../core/world/surface";
import { raycastNaturalTrees } from "../../core/world/tree-collision";
import { naturalTreeCellAt } from "../../core/world/trees";
import type { World } from "../../core/world/world";
import type { AimRay } from "./aim";
import type { ZoneName } from "./hit-zones";
import { hitZones, isQuarry } from "./hit-zones";

export interface Hit {
  a: Quarry;
  /** Metres along the path. */
  t: number;
  zone: ZoneName;
}

export const huntRange = 260;
const bulletDropStart = 80;
/** The path is tested at points so far apart. */
const strideMetres = 0.25;

/** Metres below the straight line. */
function bulletDrop(metres: number): number {
  return positivePart(metres - bulletDropStart) ** 2 * 0.00032;
}

export function bulletAt({ o, d }: AimRay, metres: number): MutableVec3 {
  return [o[0] + metres * d[0], o[1] + metres * d[1] - bulletDrop(metres), o[2] + metres * d[2]];
}

/** Metres to whatever stops the bullet; the whole range when nothing does. */
export function blockDist(world: World, { o, d }: AimRay): number {
  for (let metres = 0.6; metres < huntRange; metres += strideMetres) {
    const y = o[1] + metres * d[1] - bulletDrop(metres);
    if (stopsBullet(world, o[0] + metres * d[0], y, o[2] + metres * d[2], d)) return metres;
  }
  return huntRange;
}

function stopsBullet(world: World, x: number, y: number, z: number, direction: Vec3): boolean {
  if (x < 0 || z < 0 || x >= world.W || z >= world.D || y < 0) return true;
  if (y >= world.H) return false;
  const cellX = Math.floor(x);
  const cellY = Math.floor(y);
  const cellZ = Math.floor(z);
  // Animals stand on the smooth slope, which cuts through the top block of the ground: there the slope counts.
  const base = world.naturalSurface?.base[cellX + world.W * cellZ];
  if (base !== undefined && Math.abs(cellY - base) <= 1) {
    const slope = naturalSurfaceHeight(world, x, z);
    if (slope !== null && (y < slope || cellY <= base)) return y < slope;
  }
  const block = world.get(cellX, cellY, cellZ);
  if (!blockSolid[block]) return false;
  if (!naturalTreeCellAt(world, cellX, cellY, cellZ)) return true;
  // A grown tree fills far less than its cells. What the player can see past, the bullet passes too.
  if (!naturalLogBlocks[block]) return false;
  return (
    raycastNaturalTrees(world, vecAddScaled([x, y, z], direction, -strideMetres), direction, 0, 2 * strideMetres) !==
    null
  );
}

/** The nearest zone of any living animal that the bullet passes through within `reach` metres. */
export function firstHit(creatures: readonly WildCreature[], ray: AimRay, reach: number): Hit | null {
  const { o, d } = ray;
  let nearest: Hit | null = null;
  for (const a of creatures) {
    if (a.dead || !isQuarry(a) || planeLength(a.x - o[0], a.z - o[2]) > huntRange) continue;
    for (const [x, y, z, radius, zone] of hitZones(a)) {
      const t = vecDot(vecSub([x, y, z], o), d);
      if (t < 0.5 || t > reach || (nearest && t >= nearest.t)) continue;
      if (vecLength(vecSub([x, y, z], bulletAt(ray, t))) < radius) nearest = { a, t, zone };
    }
  }
  return nearest;
}

/** Whether a point lies within `radius` of the first `length` metres of the straight line. */
export function inLineOfFire({ o, d }: AimRay, length: number, point: Vec3, radius: number): boolean {
  const offset = vecSub(point, o);
  const along = vecDot(offset, d);
  return along >= 0 && along <= length && vecLength(vecAddScaled(offset, d, -along)) < radius;
}
