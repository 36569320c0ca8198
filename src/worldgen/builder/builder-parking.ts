// Parks vehicle models on a lot. They are no blocks: the world keeps a record of each, and the game draws it.

import { blockIds } from "../../core/blocks/registry";
import type { LotBuilder } from "./builder";

/** Half width and half length in metres of the vehicles that furniture must keep clear of. */
export const vehicleFootprints: ReadonlyMap<string, [halfWidth: number, halfLength: number]> = new Map([
  ["firetruck", [1.26, 3.3]],
  ["garbage", [1.3, 3.4]],
  ["police", [0.95, 2.1]],
  ["snowcat", [1.5, 3]],
  ["dozer", [1.35, 2.2]],
]);

/** Cells hidden inside a vehicle's body, which keep people from walking through it. */
export type ParkingPad = readonly [u0: number, u1: number, v0: number, v1: number];

/**
 * Parks the model `kind` with its centre at (u, v), where cell (3, 1) covers 3 to 4 and 1 to 2. By default it faces
 * the street. Nothing happens when the builder's writer keeps no vehicles.
 */
export function parkVehicle(
  lot: LotBuilder,
  kind: string,
  u: number,
  v: number,
  pad?: ParkingPad,
  [towardU, towardV]: readonly [number, number] = [0, -1],
): void {
  if (!lot.world.park) return;
  if (pad) lot.fill(pad[0], lot.y + 1, pad[2], pad[1], lot.y + 1, pad[3], blockIds.metal_dark);
  const [x, z] = lot.xz(u - 0.5, v - 0.5);
  const [aheadX, aheadZ] = lot.xz(u - 0.5 + towardU, v - 0.5 + towardV);
  const yaw = Math.atan2(aheadX - x, aheadZ - z);
  lot.world.park({ kind, x: x + 0.5, y: lot.y, z: z + 0.5, yaw, foot: vehicleFootprints.get(kind) });
}
