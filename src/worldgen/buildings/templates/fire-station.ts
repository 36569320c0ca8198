// The fire station: two engine bays under the crew's floor, and a tower for drying hoses.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { parkVehicle } from "../../builder/builder-parking";
import { type Footprint, inside, plainDoor, post, ring, row, slab, walls, windows } from "./parts";

const front = 4;

export function buildFireStation(lot: LotBuilder): void {
  const { w, d, y } = lot;
  const hall: Footprint = [1, front, w - 2, d - 2];
  const top = y + 7;
  lot.floor(blockIds.concrete);
  walls(lot, hall, y, top, blockIds.brick);
  ring(lot, hall, y + 4, blockIds.red_concrete);
  ring(lot, hall, top, blockIds.white_concrete);
  slab(lot, hall, top + 1, blockIds.concrete_dark);
  slab(lot, inside(hall), y + 4, blockIds.planks);
  windows(lot, hall, y + 5, y + 6, { step: 2, margin: 1 });
  for (const u of [2, 7]) openBay(lot, u);
  lot.sign(2, 10, front, y + 5);
  lot.door(Math.min(12, w - 3), front, y);
  raiseHoseTower(lot);
  post(lot, 0, 0, y, y + 9, blockIds.flagpole);
  row(lot, span(1, 10), lot.level, 0, blockIds.red_concrete);
}

function openBay(lot: LotBuilder, left: number): void {
  const { d, y } = lot;
  plainDoor(lot, left, front, y, 4, 4);
  row(lot, span(left - 1, left + 4), y + 4, front, blockIds.white_concrete);
  row(lot, [left - 1, left + 4], y + 3, front, blockIds.white_concrete);
  if (d >= 14) parkVehicle(lot, "firetruck", left + 2, 8.6, [left + 1, left + 2, 6, 10]);
}

function raiseHoseTower(lot: LotBuilder): void {
  const { w, d, y } = lot;
  const tower: Footprint = [w - 5, d - 5, w - 2, d - 2];
  walls(lot, tower, y, y + 13, blockIds.brick);
  // It has no door. Hollow at its foot, it would shut in whoever stands there as it is built.
  lot.fill(w - 4, y, d - 4, w - 3, y + 1, d - 3, blockIds.brick);
  slab(lot, tower, y + 14, blockIds.white_concrete);
  for (const v of [d - 5, d - 2]) lot.s(w - 4, y + 11, v, blockIds.window);
  lot.s(w - 4, y + 15, d - 4, blockIds.metal);
  lot.s(w - 4, y + 16, d - 4, blockIds.red_concrete);
}
