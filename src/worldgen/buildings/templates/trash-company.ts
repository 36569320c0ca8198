// The trash company: a metal office and garage, a fenced yard for the trucks, and spare bins behind.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { parkVehicle } from "../../builder/builder-parking";
import { box, type Footprint, lamps, ring, row, slab, steps, walls, windows } from "./parts";

const front = 3;

export function buildTrashCompany(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const right = Math.min(w - 2, 12);
  const back = Math.min(d - 3, 12);
  const office: Footprint = [1, front, right, back];
  lot.floor(blockIds.concrete_dark);
  walls(lot, office, y, y + 5, blockIds.metal);
  ring(lot, office, y + 3, blockIds.wool_green);
  slab(lot, office, y + 6, blockIds.metal_dark);
  windows(lot, office, y + 1, y + 2, { step: 4, margin: 3 });

  const door = clamp(du, 3, right - 2);
  lot.door(door, front, y);
  lot.sign(Math.max(door - 3, 1), Math.min(door + 3, right), front, y + 4);
  lamps(lot, [door - 1, door + 1], y + 2, front - 1);
  if (right < w - 3) openTruckDoor(lot, right, Math.min(back - 2, 9) - 4);
  if (w - right >= 8) layTruckYard(lot, right + 2, w - 2);

  if (back + 4 < d - 2) row(lot, span(2, right - 1), y, back + 4, blockIds.wheelie_bin);
  for (const u of [2, 5, 8]) if (u + 1 < right) row(lot, [u, u + 1], y, back + 1, blockIds.dumpster);
}

function openTruckDoor(lot: LotBuilder, u: number, width: number): void {
  if (width <= 0) return;
  box(lot, [u, 5, u, 4 + width], lot.y, lot.y + 3, blockIds.air);
  lot.recordDoor(u, 5 + (width >> 1), lot.y, width, 4, "v", 1);
}

function layTruckYard(lot: LotBuilder, left: number, right: number): void {
  const { d, y } = lot;
  slab(lot, [right, 2, right, d - 2], y, blockIds.fence);
  row(lot, span(1, right), y, d - 2, blockIds.fence);
  for (const [truck, u] of steps(left + 1, right - 1, 4)
    .slice(0, 3)
    .entries()) {
    const setBack = truck % 2;
    parkVehicle(lot, "garbage", u + 1, 7.6 + setBack, [u, u + 1, 5 + setBack, 9 + setBack]);
  }
  const skipRow = Math.min(16, d - 9);
  if (skipRow <= 12) return;
  for (const u of steps(left + 1, right - 2, 4).slice(0, 4))
    box(lot, [u, skipRow, u + 2, skipRow + 5], y, y + 1, blockIds.rolloff);
}
