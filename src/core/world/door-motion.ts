// How a door moves in one frame. It never pushes anybody: it waits until its swing is free.

import { clamp } from "../math";
import type { Vec3 } from "../vec";
import { anyLeafCollides, type Door, type DoorLeaf, doorLeaves, doorOpenAngle, turnDoor } from "./door-leaves";

/** Where somebody's feet are. */
export interface Feet {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

/** Radians a second. */
const swingSpeed = 3.5;
/** The most that a leaf's tip moves between two tests, so that it cannot jump through a body. */
const sweepStep = 0.15;
/** The room that a moving leaf leaves to a body. */
const bodyRadius = 0.36;
const bodyHeight = 1.85;
/** Seconds that a door stays open after the player has stepped away from it. */
const holdBehindPlayer = 0.35;

/** Turns a door toward its target, at `time` on the doors' clock. */
export function swingDoor(door: Door, dt: number, time: number, player: Vec3 | null, people: readonly Feet[]): void {
  const playerNear = player !== null && isWithinSwing(door, player);
  if (playerNear) door.hold = Math.max(door.hold, time + holdBehindPlayer);
  if (!door.manual && time > door.hold) door.target = false;
  const angle = clamp(door.target ? doorOpenAngle : 0, door.angle - swingSpeed * dt, door.angle + swingSpeed * dt);
  if (angle === door.angle || (angle < door.angle && playerNear)) return;
  const bodies = player ? [{ x: player[0], y: player[1], z: player[2] }, ...people] : people;
  if (isSweepFree(door, angle, bodies)) turnDoor(door, angle);
}

/** Whether leaves touch a person, with the room that they leave to one. */
export function leavesTouch(leaves: DoorLeaf[], x: number, y: number, z: number): boolean {
  return anyLeafCollides(leaves, x, y, z, bodyRadius, bodyHeight);
}

function isWithinSwing(door: Door, player: Vec3): boolean {
  if (Math.abs(player[1] - door.y) >= door.height + 1) return false;
  for (const leaf of door.leaves) {
    if ((player[0] - leaf.x) ** 2 + (player[2] - leaf.z) ** 2 < (leaf.width + 0.48) ** 2) return true;
  }
  return false;
}

function isSweepFree(door: Door, angle: number, bodies: readonly Feet[]): boolean {
  const turn = angle - door.angle;
  // Whoever touches the door already is pushing it open, and must not hold it shut.
  const inTheWay = bodies.filter(
    ({ x, y, z }) =>
      (x - door.cx) ** 2 + (z - door.cz) ** 2 < (door.width + 1) ** 2 &&
      !(turn > 0 && leavesTouch(door.leaves, x, y, z)),
  );
  const steps = Math.max(1, Math.ceil((Math.abs(turn) * door.width) / sweepStep));
  for (let step = 1; step <= steps && inTheWay.length > 0; step++) {
    const leaves = doorLeaves(door, door.angle + (turn * step) / steps);
    if (inTheWay.some(({ x, y, z }) => leavesTouch(leaves, x, y, z))) return false;
  }
  return true;
}
