// Where a person's body fits: an upright box against blocks, stairs, doors and every smooth overlay.
// The player's body and the farmhands' walking graph both ask here.
import { blockIds } from "../blocks/registry";
import { leafBlocks } from "../blocks/sets";
import { blockTable } from "../blocks/tables";
import { industrialCellAt, industrialCellCollides } from "./industrial-cells";
import { roofCellAt, roofCellCollides } from "./roof-cells";
import { belowNaturalSurface, isNaturalGround } from "./surface";
import { naturalTreeCollides } from "./tree-collision";
import { naturalTreeCellAt } from "./trees";
import type { World } from "./world";

/** Half the width of the square footprint. */
export const playerRadius = 0.3;
export const playerHeight = 1.8;
export const playerEyeHeight = 1.62;

/** By block id: solid blocks stop a body, except leaves. */
export const bodyCollides = blockTable((def) => def.solid && !leafBlocks[def.id]);

/** An upright box that stops a body. */
export type Collider = readonly [x0: number, y0: number, z0: number, x1: number, y1: number, z1: number];

export interface Obstacles {
  readonly world: World;
  readonly colliders?: readonly Collider[] | null;
  readonly ignoreDoors?: boolean;
}

/** Whether a body with its feet at (x, y, z) overlaps anything solid. */
export function bodyBlocked({ world, colliders, ignoreDoors }: Obstacles, x: number, y: number, z: number): boolean {
  if (!ignoreDoors && world.doors?.collides(x, y, z, playerRadius, playerHeight)) return true;
  if (belowNaturalSurface(world, x, y, z, playerRadius)) return true;
  if (naturalTreeCollides(world, x, y, z, playerRadius, playerHeight)) return true;

  for (let cy = Math.floor(y); cy <= Math.floor(y + playerHeight - 0.001); cy++) {
    for (let cz = Math.floor(z - playerRadius); cz <= Math.floor(z + playerRadius); cz++) {
      for (let cx = Math.floor(x - playerRadius); cx <= Math.floor(x + playerRadius); cx++) {
        if (cellBlocks(world, cx, cy, cz, x, y, z)) return true;
      }
    }
  }
  if (!colliders) return false;
  for (const box of colliders) if (overlapsBody(box[0], box[1], box[2], box[3], box[4], box[5], x, y, z)) return true;
  return false;
}

/** Whether a box overlaps, and not just touches, a body with its feet at (x, y, z). */
// biome-ignore format: two corners and a point
export function overlapsBody(
  x0: number, y0: number, z0: number,
  x1: number, y1: number, z1: number,
  x: number, y: number, z: number,
): boolean {
  return x + playerRadius > x0 && x - playerRadius < x1
    && y + playerHeight > y0 && y < y1
    && z + playerRadius > z0 && z - playerRadius < z1;
}

function cellBlocks(world: World, cx: number, cy: number, cz: number, x: number, y: number, z: number): boolean {
  if (!world.hasColumn(cx, cz)) return true;
  const shape = industrialCellAt(world, cx, cy, cz);
  if (shape) return industrialCellCollides(shape, x, y, z, playerRadius, playerHeight);
  if (isNaturalGround(world, cx, cy, cz) || naturalTreeCellAt(world, cx, cy, cz)) return false;
  const roof = roofCellAt(world, cx, cy, cz);
  if (roof) return roofCellCollides(roof, x, y, z, playerRadius, playerHeight);

  const id = world.get(cx, cy, cz);
  if (id !== blockIds.stairs) return bodyCollides[id] !== 0;
  // Stairs are a slab, and a step on its half toward -z.
  return (
    overlapsBody(cx, cy, cz, cx + 1, cy + 0.5, cz + 1, x, y, z) ||
    overlapsBody(cx, cy + 0.5, cz, cx + 1, cy + 1, cz + 0.5, x, y, z)
  );
}
