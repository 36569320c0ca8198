// How a dropped stack falls, sinks, slides and comes to rest, on blocks and on the smooth ground alike.
import type { Drop } from "../../api/gear";
import { blockLiquid } from "../../core/blocks/tables";
import { isNaturalGround, naturalSurfaceHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";

/** In m/s each second. */
const gravity = 20;
const gravityInWater = 4;
const fastestSinking = 1;
/** The share of its sideways speed that a stack still has after a second. */
const slideLeft = 0.05;

export function moveDrop(world: World, drop: Drop, dt: number): void {
  const inWater = blockLiquid[world.get(Math.floor(drop.x), Math.floor(drop.y + 0.1), Math.floor(drop.z))];
  drop.vy = inWater ? Math.max(-fastestSinking, drop.vy - gravityInWater * dt) : drop.vy - gravity * dt;

  if (inside(world, drop.x + drop.vx * dt, drop.y + 0.1, drop.z)) drop.vx = 0;
  drop.x += drop.vx * dt;
  if (inside(world, drop.x, drop.y + 0.1, drop.z + drop.vz * dt)) drop.vz = 0;
  drop.z += drop.vz * dt;

  drop.y += drop.vy * dt;
  if (drop.vy < 0 && inside(world, drop.x, drop.y, drop.z)) {
    drop.y = restAt(world, drop.x, drop.y, drop.z);
    drop.vy = 0;
    drop.vx /= 2;
    drop.vz /= 2;
  }
  // A block may have been set on top of it.
  if (inside(world, drop.x, drop.y + 0.05, drop.z)) drop.y = restAt(world, drop.x, drop.y + 0.05, drop.z);

  const damping = slideLeft ** dt;
  drop.vx *= damping;
  drop.vz *= damping;
}

/** The smooth ground stands in for the cubes under it, whose corners may stick out of it. */
function inside(world: World, x: number, y: number, z: number): boolean {
  const surface = naturalSurfaceHeight(world, x, z);
  if (surface !== null && y < surface) return true;
  return world.solidAt(x, y, z) && !isNaturalGround(world, Math.floor(x), Math.floor(y), Math.floor(z));
}

/** The top of what a point lies in. */
function restAt(world: World, x: number, y: number, z: number): number {
  const surface = naturalSurfaceHeight(world, x, z);
  return surface !== null && y < surface ? surface : Math.floor(y) + 1;
}
