// A way out of every door. A road may pass higher than the floor of what stands beside it, and whoever opens the door
// then faces a wall of earth. There the road's edge comes down, or a ramp leads up to it. No block of the player's moves.

import { blockIds } from "../../core/blocks/registry";
import { blockSet, blockSolid } from "../../core/blocks/tables";
import type { Point } from "../../core/geometry";
import { lerp, span } from "../../core/math";
import type { DoorOpening } from "../../core/world/records";
import { hasSurfaceColumn, naturalSurfaceHeight } from "../../core/world/surface";
import { setGeneratedSurfaceColumn } from "../../core/world/surface-build";
import type { World } from "../../core/world/world";

/** Metres from a door to the end of its porch or yard. */
const porchDepth = 4;
/** How far the ground may rise from one cell to the next, and right outside a door, where the lintel is in the way. */
const [highestLedge, highestSill] = [1.05, 0.17];
const yardFloors = blockSet("gravel", "stone_brick");

export function gradeDoorsteps(world: World, building: string): void {
  for (const door of world.doorOpenings.values()) if (door.building === building) gradeDoorstep(world, door);
}

function gradeDoorstep(world: World, { x, y: sill, z, ox, oz, width, height }: DoorOpening): void {
  /** The door's columns and one on either side, so many cells before it. */
  const row = (out: number) =>
    span(-1, width).map((k): Point => (ox === 0 ? [x + k, z + oz * out] : [x + ox * out, z + k]));
  let floor = sill;
  for (let out = 1; out <= porchDepth; out++) {
    const front = row(out)[1 + (width >> 1)];
    const ground = groundBefore(world, front, sill);
    if (ground - floor <= (out === 1 && height < 3 ? highestSill : highestLedge)) {
      floor = ground;
      continue;
    }
    const column = front[0] + world.W * front[1];
    const { road = [], base = [] } = world.surfaceBlueprint ?? {};
    if (!road[column] && !hasSurfaceColumn(world, ...front)) return;
    if (base[column] > sill) {
      for (let k = 1; k < out; k++)
        for (const cell of row(k)) raiseYard(world, cell, sill, lerp(sill, ground, k / out));
    } else {
      for (const cell of row(out - 1)) raiseStep(world, cell, sill);
      for (const cell of row(out)) lowerRoad(world, cell, sill);
    }
    return;
  }
}

/** What one stands on there; two metres above the sill it is a wall. */
function groundBefore(world: World, [x, z]: Point, sill: number): number {
  const smooth = naturalSurfaceHeight(world, x + 0.5, z + 0.5);
  if (smooth !== null) return smooth;
  let y = sill + 1;
  while (y > 0 && !blockSolid[world.get(x, y, z)]) y--;
  return y + 1;
}

/** A cell of a ramp of gravel. */
function raiseYard(world: World, [x, z]: Point, sill: number, height: number): void {
  if (!yardFloors[world.get(x, sill - 1, z)] || world.get(x, sill, z) !== blockIds.air) return;
  const top = Math.floor(height) - 1;
  for (let y = sill - 1; y <= top; y++) world.set(x, y, z, blockIds.gravel);
  smoothColumn(world, x, top, z, height);
}

/** The last step of a porch that led down, to where the road now is. */
function raiseStep(world: World, [x, z]: Point, sill: number): void {
  const step = world.get(x, sill - 2, z);
  if (blockSolid[step] && world.get(x, sill - 1, z) === blockIds.air) world.set(x, sill - 1, z, step);
}

/** Its blocks stay: only the smooth ground over them comes down to the sill. */
function lowerRoad(world: World, [x, z]: Point, sill: number): void {
  const column = x + world.W * z;
  const { base = [], material = [] } = world.surfaceBlueprint ?? {};
  const top = base[column];
  if (world.get(x, top, z) === material[column] && !blockSolid[world.get(x, top + 1, z)])
    smoothColumn(world, x, top, z, sill);
}

/** Whatever the builders have buried there, such as gravel of the yard under the road, no longer counts as digging. */
function smoothColumn(world: World, x: number, top: number, z: number, height: number): void {
  for (let y = 1; y <= top; y++) {
    const index = world.idx(x, y, z);
    if (world.edits.has(index)) world.generatedSurfaceEdits.set(index, world.data[index]);
  }
  setGeneratedSurfaceColumn(world, x, z, top, height - 1);
}
