// The floor that must stay clear before any furniture is placed: behind doorways, beside fixtures, under vehicles.

import { cardinalSteps } from "../../core/geometry";
import type { DoorOpening, ParkedVehicle } from "../../core/world/records";
import { fixtureBlocks } from "./block-sets";
import { cellX, cellZ, type DetectedRoom, type FurnishTarget, maskOf, neighbours } from "./room";

/** Steps from an entry that stay clear. */
const entryClearance = 2;
/** Metres around a vehicle's footprint that stay clear. */
const vehicleClearance = 0.5;

/** One byte for each cell of the room's rectangle: 1 where no furniture may stand. */
export function reservedCells(target: FurnishTarget, room: DetectedRoom): Uint8Array {
  const inRoom = maskOf(room, room.cells);
  const reserved = maskOf(room, room.entries);
  let ring = room.entries;
  for (let step = 0; step < entryClearance; step++) {
    ring = ring.flatMap((cell) => neighbours(room, cell)).filter((cell) => inRoom[cell] && !reserved[cell]);
    for (const cell of ring) reserved[cell] = 1;
  }

  const doorways = doorwaysOn(target, room.y);
  for (const cell of room.cells) {
    const x = room.x0 + cellX(room, cell);
    const z = room.z0 + cellZ(room, cell);
    const besideFixture = cardinalSteps.some(([dx, dz]) => fixtureBlocks[target.get(x + dx, room.y, z + dz)]);
    if (besideFixture || target.parkedHere?.some((vehicle) => covers(vehicle, x + 0.5, z + 0.5))) reserved[cell] = 1;
    if (doorways.some((doorway) => isAtDoorway(doorway, x, z, entryClearance))) reserved[cell] = 1;
  }
  return reserved;
}

/** The doorways cut on one level. */
export function doorwaysOn(target: FurnishTarget, y: number): DoorOpening[] {
  return (target.doorwaysHere?.() ?? []).filter((doorway) => doorway.y === y);
}

/** Whether a column lies in a doorway, or at most `depth` cells before or behind it. */
export function isAtDoorway(doorway: DoorOpening, x: number, z: number, depth = 0): boolean {
  const [along, across] = doorway.alongX ? [x - doorway.x, z - doorway.z] : [z - doorway.z, x - doorway.x];
  return along >= 0 && along < doorway.width && Math.abs(across) <= depth;
}

function covers(vehicle: ParkedVehicle, x: number, z: number): boolean {
  if (!vehicle.foot) return false;
  const [halfWidth, halfLength] = vehicle.foot;
  const dx = x - vehicle.x;
  const dz = z - vehicle.z;
  const sideways = dx * Math.cos(vehicle.yaw) - dz * Math.sin(vehicle.yaw);
  const ahead = dx * Math.sin(vehicle.yaw) + dz * Math.cos(vehicle.yaw);
  return Math.abs(sideways) < halfWidth + vehicleClearance && Math.abs(ahead) < halfLength + vehicleClearance;
}
