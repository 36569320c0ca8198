// An office park: one glass tower, or two joined by a bridge, behind a car park and a plaza with clipped trees.

import { blockIds } from "../../../core/blocks/registry";
import type { LotBuilder } from "../../builder/builder";
import { markLotTree } from "../../builder/builder-trees";
import { box, canopy, type Footprint, glassStoreyHeight, glassTower, post, slab, steps } from "./parts";

export function buildOfficePark(lot: LotBuilder): void {
  const { w, d, y } = lot;
  const top = y + glassStoreyHeight * (lot.lot.height >= 12 ? 3 : 2);
  const front = d - 1 - Math.min(12, d - 9);
  const back = d - 2;
  lot.floor(blockIds.concrete);
  lot.park(0, 0, w - 1, front - 4);
  lot.floor(blockIds.white_concrete, 0, front - 3, w - 1, front - 1);

  const middle = w >> 1;
  // biome-ignore format: table
  const towers: Footprint[] = w >= 22
    ? [[1, front, middle - 2, back], [middle + 1, front + 2, w - 2, back]]
    : [[1, front, w - 2, back]];
  for (const tower of towers) buildTower(lot, tower, top);
  if (towers.length > 1) {
    const bridge: Footprint = [middle - 1, front + 4, middle, front + 6];
    box(lot, bridge, y + 5, y + 6, blockIds.office_glass);
    slab(lot, bridge, y + 4, blockIds.white_concrete);
  }
  post(lot, 2, front + 1, top + 2, top + 3, blockIds.metal);
  lot.s(2, top + 4, front + 1, blockIds.lamp);

  // The crowns are at head height, and would shut the front tower's door.
  const trees = steps(2, w - 2, 6).filter((u) => Math.abs(u - doorOf(towers[0])) >= 2);
  for (const u of trees) plantClippedTree(lot, u, front - 2);
  for (const u of steps(5, w - 2, 12)) lot.lampPost(u, (front - 4) >> 1, y);
}

function doorOf([left, , right]: Footprint): number {
  return (left + right) >> 1;
}

function buildTower(lot: LotBuilder, tower: Footprint, top: number): void {
  const [left, front, right, back] = tower;
  const door = doorOf(tower);
  glassTower(lot, tower, top, 4);
  box(lot, [left + 2, front + 2, left + 4, front + 4], top + 2, top + 3, blockIds.metal);
  slab(lot, [right - 4, back - 4, right - 2, back - 2], top + 2, blockIds.metal_dark);
  lot.door(door, front, lot.y, 3, 3);
  canopy(lot, [door - 2, front - 2, door + 2, front - 1], blockIds.white_concrete, blockIds.metal);
}

function plantClippedTree(lot: LotBuilder, u: number, v: number): void {
  const { y } = lot;
  lot.s(u, lot.level, v, blockIds.grass);
  lot.s(u, y, v, blockIds.log);
  slab(lot, [u - 1, v - 1, u + 1, v + 1], y + 1, blockIds.leaves);
  lot.s(u, y + 2, v, blockIds.leaves);
  markLotTree(lot, u, v, y, blockIds.log, 1, "oak");
}
