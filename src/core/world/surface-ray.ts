// Aiming at the smooth ground: a walk over the columns under a ray, testing the two triangles of each.

import { type BlockDef, blockDefs } from "../blocks/registry";
import { type Vec3, vecCross, vecDot, vecNormalize, vecSub } from "../vec";
import type { SolidHit } from "./convex-types";
import { naturalSurfaceColumn, type SurfaceColumn } from "./surface";
import type { World } from "./world";

/** A ray's hit on the smooth ground, with the base cell under it. */
export interface SurfaceHit extends SolidHit {
  x: number;
  y: number;
  z: number;
  id: number;
  block: Readonly<BlockDef>;
  /** The face of the base cell that a block would be placed against. */
  gridNormal: Vec3;
  naturalSurface: true;
}

const mostColumns = 4096;
/** Triangles overlap by this much, so that no ray slips between two. */
const seam = 1e-5;
const upward: Vec3 = [0, 1, 0];

export function raycastNaturalSurface(world: World, origin: Vec3, dir: Vec3, maxDist: number): SurfaceHit | null {
  if (!world.naturalSurface) return null;
  let x = Math.floor(origin[0]);
  let z = Math.floor(origin[2]);
  let nearest: SurfaceHit | null = null;
  let walked = 0;
  for (let step = 0; step < mostColumns && walked <= maxDist; step++) {
    const nextX = leavesColumnAt(x, origin[0], dir[0]);
    const nextZ = leavesColumnAt(z, origin[2], dir[2]);
    const entered = origin[1] + dir[1] * walked;
    walked = Math.min(nextX, nextZ);
    const column = naturalSurfaceColumn(world, x, z);
    if (column && !passesOver(column, Math.min(entered, origin[1] + dir[1] * walked))) {
      nearest = raycastColumn(column, origin, dir, nearest ? nearest.dist : maxDist) ?? nearest;
    }
    if (walked === Infinity || (nearest && nearest.dist <= walked + seam)) break;
    if (nextX < nextZ) x += Math.sign(dir[0]);
    else z += Math.sign(dir[2]);
  }
  return nearest;
}

function leavesColumnAt(column: number, origin: number, dir: number): number {
  return dir === 0 ? Infinity : (column + (dir > 0 ? 1 : 0) - origin) / dir;
}

/** Whether a ray that comes down to this height over a column stays clear of its ground, as most do. */
function passesOver({ heights }: SurfaceColumn, lowest: number): boolean {
  return lowest > Math.max(heights[0], heights[1], heights[2], heights[3]) + 1e-3;
}

function raycastColumn(column: SurfaceColumn, origin: Vec3, dir: Vec3, maxDist: number): SurfaceHit | null {
  const { x, y, z, id, heights } = column;
  const diagonalStart: Vec3 = [x, heights[0], z + 1];
  const diagonalEnd: Vec3 = [x + 1, heights[2], z];
  const first = rayTriangle(origin, dir, diagonalStart, [x + 1, heights[1], z + 1], diagonalEnd, maxDist);
  const hit = rayTriangle(origin, dir, diagonalStart, diagonalEnd, [x, heights[3], z], first?.dist ?? maxDist) ?? first;
  return hit && { ...hit, x, y, z, id, block: blockDefs[id], gridNormal: upward, naturalSurface: true };
}

/** A ray's hit on a triangle from either side; the normal points up. */
function rayTriangle(origin: Vec3, dir: Vec3, a: Vec3, b: Vec3, c: Vec3, maxDist: number): SolidHit | null {
  const toB = vecSub(b, a);
  const toC = vecSub(c, a);
  const acrossC = vecCross(dir, toC);
  const determinant = vecDot(toB, acrossC);
  if (Math.abs(determinant) < 1e-9) return null;
  const offset = vecSub(origin, a);
  const shareB = vecDot(offset, acrossC) / determinant;
  if (shareB < -seam || shareB > 1 + seam) return null;
  const acrossB = vecCross(offset, toB);
  const shareC = vecDot(dir, acrossB) / determinant;
  if (shareC < -seam || shareB + shareC > 1 + seam) return null;
  const dist = vecDot(toC, acrossB) / determinant;
  if (dist < 0 || dist > maxDist) return null;
  const [nx, ny, nz] = vecNormalize(vecCross(toB, toC));
  return ny < 0 ? { dist, nx: -nx, ny: -ny, nz: -nz } : { dist, nx, ny, nz };
}
