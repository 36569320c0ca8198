// The small motions that the lake's birds share.

import type { Point } from "../../core/geometry";
import { planeLength } from "../../core/geometry";
import { angleDiff, clamp, easeToward } from "../../core/math";
import type { World } from "../../core/world/world";
import type { Flight, LakeBody } from "./lake-records";

interface Place {
  x: number;
  z: number;
}

export function headingFrom(from: Place, x: number, z: number): number {
  return Math.atan2(x - from.x, z - from.z);
}

export function metresFrom(from: Place, x: number, z: number): number {
  return planeLength(x - from.x, z - from.z);
}

/** Turns toward a heading by at most `most` radians. */
export function steer(body: { yaw: number }, heading: number, most: number): void {
  body.yaw += clamp(angleDiff(heading, body.yaw), -most, most);
}

export function moveAlong(body: Place, heading: number, metres: number): void {
  body.x += Math.sin(heading) * metres;
  body.z += Math.cos(heading) * metres;
}

/** The point so many metres along a heading. */
export function pointAt(from: Place, heading: number, metres: number): Point {
  return [from.x + Math.sin(heading) * metres, from.z + Math.cos(heading) * metres];
}

/** Brings the legs together. */
export function settleStride(body: LakeBody, rate: number, dt: number): void {
  body.phase = easeToward(body.phase, Math.round(body.phase / Math.PI) * Math.PI, rate, dt);
}

/** Whether a flier at height `y` has something solid before it, at that height or `below` metres lower. */
export function obstacleAhead(world: World, flier: LakeBody, y: number, metres: number, below: number): boolean {
  const x = flier.x + Math.sin(flier.yaw) * metres;
  const z = flier.z + Math.cos(flier.yaw) * metres;
  return world.solidAt(x, y, z) || world.solidAt(x, y - below, z);
}

export function newLakeBody(x: number, z: number, yaw: number, wsz: number): LakeBody {
  return { x, z, yaw, t: 0, phase: 0, amt: 0, wake: 0, wsz, dead: false };
}

export const grounded: Readonly<Flight> = { fsp: 0, vy: 0, ft: 0, flown: 0 };
