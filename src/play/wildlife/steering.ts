// The small motions that all the wild animals share.

import type { Circling, FlightTarget } from "../../api/creatures";
import { planeLength } from "../../core/geometry";
import { angleDiff, easeToward } from "../../core/math";

/** One frame of turning toward a heading: `rate` is the share of the angle that a second closes. */
export function easeYaw(yaw: number, heading: number, rate: number, dt: number): number {
  return yaw + angleDiff(heading, yaw) * Math.min(1, rate * dt);
}

/** Flies straight toward its target unless it is within `slack` metres, and answers how far off it was. */
export function flyToTarget(flier: { x: number; z: number } & FlightTarget, metres: number, slack: number): number {
  const dx = flier.tx - flier.x;
  const dz = flier.tz - flier.z;
  const distance = planeLength(dx, dz);
  if (distance > slack) {
    const share = Math.min(1, metres / distance);
    flier.x += dx * share;
    flier.z += dz * share;
  }
  return distance;
}

export function headingToTarget(flier: { x: number; z: number } & FlightTarget): number {
  return Math.atan2(flier.tx - flier.x, flier.tz - flier.z);
}

/** Moves on round the circle at `speed`, and closes in on that point of it at `rate`. */
export function followCircle(
  flier: { x: number; z: number } & Circling,
  speed: number,
  rate: number,
  dt: number,
): void {
  flier.ang += flier.dir * (speed / flier.r) * dt;
  flier.x = easeToward(flier.x, flier.cx + Math.cos(flier.ang) * flier.r, rate, dt);
  flier.z = easeToward(flier.z, flier.cz + Math.sin(flier.ang) * flier.r, rate, dt);
}

export function circleHere(flier: { x: number; z: number } & Circling, radius: number): void {
  flier.cx = flier.x;
  flier.cz = flier.z;
  flier.r = radius;
}

/** Sets the direction in which an animal walks. */
export function setHeading(animal: { dx: number; dz: number }, heading: number): void {
  animal.dx = Math.sin(heading);
  animal.dz = Math.cos(heading);
}
