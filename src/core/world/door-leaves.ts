// A door and its leaves: where they stand at an angle, and whether a body or a ray meets one.

import type { Vec3 } from "../vec";
import { rayEntersBox } from "./convex-queries";
import type { DoorOpening } from "./records";

/** A doorway with its leaves hung. */
export interface Door extends DoorOpening {
  /** The middle of the opening. */
  cx: number;
  cz: number;
  /** From 0, shut, to `doorOpenAngle`. Change it through `turnDoor`. */
  angle: number;
  /** +1 opens the leaves outward, -1 inward. */
  swing: number;
  /** The leaves at that angle. */
  leaves: DoorLeaf[];
  /** It should be open. */
  target: boolean;
  /** The player opened it by hand, and it stays open. */
  manual: boolean;
  /** The time of the doors' clock until which it stays as targeted. */
  hold: number;
  /** It was hung around the player, who may walk out of its leaves. */
  playerClearance: boolean;
}

/** A leaf reaches from the foot of its hinge along (cos yaw, -sin yaw). */
export interface DoorLeaf {
  x: number;
  y: number;
  z: number;
  width: number;
  height: number;
  yaw: number;
}

export const doorOpenAngle = Math.PI / 2;
const doorLeafThickness = 0.12;

/** The gap between a leaf and its frame. */
const leafGap = 0.025;
/** The crosshair also finds a leaf by its handle, and in the gap between two leaves. */
const aimHalfThickness = 0.11;
const aimMargin = 0.03;

/** Hangs a shut door in an opening; or, given the door that hung there before, one that goes on as it did. */
export function hangDoor(opening: DoorOpening, before?: Door): Door {
  const { key, building, x, y, z, width, height, alongX, ox, oz, generated = false } = opening;
  const door: Door = {
    key,
    building,
    x,
    y,
    z,
    width,
    height,
    alongX,
    ox,
    oz,
    generated,
    cx: x + (alongX ? width / 2 : 0.5),
    cz: z + (alongX ? 0.5 : width / 2),
    angle: 0,
    swing: before?.swing ?? 1,
    leaves: [],
    target: before?.target ?? false,
    manual: before?.manual ?? false,
    hold: before?.hold ?? 0,
    playerClearance: before?.playerClearance ?? false,
  };
  turnDoor(door, before?.angle ?? 0);
  return door;
}

export function turnDoor(door: Door, angle: number): void {
  door.angle = angle;
  door.leaves = doorLeaves(door, angle);
}

/** One leaf in a doorway one cell wide, else two, hinged at its ends. */
export function doorLeaves(door: Door, angle = door.angle): DoorLeaf[] {
  const count = door.width === 1 ? 1 : 2;
  const leaves: DoorLeaf[] = [];
  for (let leaf = 0; leaf < count; leaf++) {
    const hinge = leaf * door.width;
    const shutYaw = (door.alongX ? 0 : -Math.PI / 2) + leaf * Math.PI;
    const outwardTurn = Math.sign(-door.ox * Math.sin(shutYaw) - door.oz * Math.cos(shutYaw)) || 1;
    leaves.push({
      x: door.x + (door.alongX ? hinge : 0.5),
      y: door.y,
      z: door.z + (door.alongX ? 0.5 : hinge),
      width: door.width / count - leafGap,
      height: door.height - leafGap,
      yaw: shutYaw + outwardTurn * door.swing * angle,
    });
  }
  return leaves;
}

/** Whether a leaf overlaps the box of half width `r` and height `h` that stands at (x, y, z). */
export function leafCollides(leaf: DoorLeaf, x: number, y: number, z: number, r = 0.3, h = 1.8): boolean {
  if (y + h <= leaf.y || y >= leaf.y + leaf.height) return false;
  const alongX = Math.cos(leaf.yaw);
  const alongZ = -Math.sin(leaf.yaw);
  const halfWidth = leaf.width / 2;
  const halfThickness = doorLeafThickness / 2;
  const dx = x - (leaf.x + alongX * halfWidth);
  const dz = z - (leaf.z + alongZ * halfWidth);
  const shareX = Math.abs(alongX);
  const shareZ = Math.abs(alongZ);
  const boxReach = r * (shareX + shareZ);
  return (
    Math.abs(dx) < r + shareX * halfWidth + shareZ * halfThickness &&
    Math.abs(dz) < r + shareZ * halfWidth + shareX * halfThickness &&
    Math.abs(dx * alongX + dz * alongZ) < halfWidth + boxReach &&
    Math.abs(dz * alongX - dx * alongZ) < halfThickness + boxReach
  );
}

export function anyLeafCollides(leaves: DoorLeaf[], x: number, y: number, z: number, r = 0.3, h = 1.8): boolean {
  for (const leaf of leaves) if (leafCollides(leaf, x, y, z, r, h)) return true;
  return false;
}

/** The distance at which a ray meets a leaf, or null. */
export function raycastDoorLeaf(leaf: DoorLeaf, origin: Vec3, dir: Vec3, max = 5.5): number | null {
  const cos = Math.cos(leaf.yaw);
  const sin = Math.sin(leaf.yaw);
  const inLeafFrame = (x: number, y: number, z: number): Vec3 => [x * cos - z * sin, y, x * sin + z * cos];
  return rayEntersBox(
    [-aimMargin, 0, -aimHalfThickness, leaf.width + aimMargin, leaf.height, aimHalfThickness],
    inLeafFrame(origin[0] - leaf.x, origin[1] - leaf.y, origin[2] - leaf.z),
    inLeafFrame(...dir),
    0,
    max,
    1e-12,
  );
}
