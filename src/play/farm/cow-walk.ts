// The herd's wandering, frame by frame. Nothing but the picture depends on where a cow stands.
import type { Cow } from "../../api/farm";
import { clamp, twoPi, wrapIndex } from "../../core/math";
import { farmLayout } from "../../core/valley/layout";
import { naturalSurfaceHeight } from "../../core/world/surface";
import type { World } from "../../core/world/world";
import type { FarmState } from "./farm-state";

const { pasture } = farmLayout;

const adultDays = 3;
/** Metres a second. */
const cowSpeed = 1.1;
const calfSpeed = 1.3 * cowSpeed;
/** How quickly a cow turns, starts and stops. */
const easePerSecond = 3;
const wanderReach = 7;

export function isCalf(cow: Cow): boolean {
  return cow.age < adultDays;
}

/**
 * Where there is no natural height, the cow stands on top of the surface block, hence the 1.
 */
export function groundUnderCow(world: World, x: number, z: number): number {
  return naturalSurfaceHeight(world, x, z) ?? world.surfaceY(x, z) + 1;
}

export function updateCows(farm: FarmState, dt: number): void {
  for (const cow of farm.cows) {
    cow.wait -= dt;
    const arrived = Math.hypot(cow.tx - cow.x, cow.tz - cow.z) < 0.3;
    // A cow that has rested is still at its old target, so it comes back here and decides again
    // once the wait runs out.
    if (arrived || cow.wait > 0) {
      cow.moving = Math.max(0, cow.moving - easePerSecond * dt);
      if (arrived && cow.wait <= 0) decide(farm, cow);
    } else {
      walk(cow, dt);
    }
    // Strolls end at least 2 m inside the fence lines, so this limit of 1.5 never keeps a cow from
    // reaching one. It catches the wide curve of a cow still turning.
    cow.x = clamp(cow.x, pasture.x0 + 1.5, pasture.x1 - 1.5);
    cow.z = clamp(cow.z, pasture.z0 + 1.5, pasture.z1 - 1.5);
    cow.y = groundUnderCow(farm.world, cow.x, cow.z);
  }
}

/** Rests, strolls on, or goes to see what is in the trough. */
function decide({ rng, trough }: FarmState, cow: Cow): void {
  if (rng.chance(0.35)) {
    cow.wait = rng.range(3, 11);
    return;
  }
  cow.tx = clamp(cow.x + rng.range(-wanderReach, wanderReach), pasture.x0 + 2, pasture.x1 - 2);
  cow.tz = clamp(cow.z + rng.range(-wanderReach, wanderReach), pasture.z0 + 2, pasture.z1 - 2);
  // Hunger below 0.5 is what sends a cow to the trough, and this replaces the stroll just chosen.
  if (cow.hunger < 0.5 && rng.chance(0.5) && trough > 0) {
    cow.tx = pasture.x0 + rng.range(8, 11);
    cow.tz = pasture.z0 + 19.5;
  }
}

function walk(cow: Cow, dt: number): void {
  const bearing = Math.atan2(cow.tx - cow.x, cow.tz - cow.z);
  // Takes the short way round. From a yaw of 3 to a bearing of -3 the plain difference is -6;
  // wrapped, it becomes a turn of about 0.28.
  const turn = wrapIndex(bearing - cow.yaw + Math.PI, twoPi) - Math.PI;
  // The cap at 1 keeps a frame longer than a third of a second from turning the cow past its
  // bearing.
  cow.yaw += turn * Math.min(1, easePerSecond * dt);
  const stride = (isCalf(cow) ? calfSpeed : cowSpeed) * dt;
  // The step follows the yaw, not the bearing, so the cow walks a curve until it has turned.
  cow.x += Math.sin(cow.yaw) * stride;
  cow.z += Math.cos(cow.yaw) * stride;
  cow.moving = Math.min(1, cow.moving + easePerSecond * dt);
  cow.phase += 7 * dt;
}
