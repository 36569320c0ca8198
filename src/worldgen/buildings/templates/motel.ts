// A motel: a row of units behind a car park, an office and a pole sign. On a small lot the row gets a second floor.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { type Footprint, gable, inside, lamps, plainDoor, post, posts, ring, row, slab, steps, walls } from "./parts";

export function buildMotel(lot: LotBuilder): void {
  const { w, d, y, rng } = lot;
  const compact = w < 26 || d < 20;
  const wall = rng.pick([blockIds.white_planks, blockIds.yellow_planks, blockIds.teal_planks, blockIds.pink_planks]);
  const roof = rng.pick([blockIds.roof_teal, blockIds.roof_red, blockIds.roof_blue]);
  const band = rng.pick([blockIds.wool_red, blockIds.wool_blue, blockIds.teal_planks]);
  const front = d - 6;
  const units: Footprint = [1, front, w - 2, d - 1];
  const top = compact ? y + 6 : y + 3;

  paveCarPark(lot, front);
  walls(lot, units, y, top, wall);
  ring(lot, units, top, band);
  slab(lot, inside(units), lot.level, blockIds.planks);
  openUnits(lot, front, y);
  lamps(lot, unitDoors(lot), y + 2, front - 1);
  if (compact) {
    slab(lot, inside(units), y + 3, blockIds.planks);
    openUnits(lot, front, y + 4);
    buildGallery(lot, front);
    slab(lot, units, top + 1, blockIds.concrete_dark);
  } else {
    gable(lot, units, top + 1, roof, wall);
  }
  buildOffice(lot, wall, roof);
  raisePoleSign(lot, w - 3);
  lot.lampPost(8, 1, y);
}

function paveCarPark(lot: LotBuilder, front: number): void {
  const { w, level } = lot;
  lot.park(0, 0, w - 1, front - 1, false);
  for (const v of span(Math.max(0, front - 6), front - 4))
    row(lot, steps(8, w - 1, 3), level, v, blockIds.white_concrete);
  row(lot, span(1, w - 2), level, front - 1, blockIds.concrete);
}

function unitDoors({ w }: LotBuilder): number[] {
  return steps(2, w - 4, 4);
}

function openUnits(lot: LotBuilder, front: number, floor: number): void {
  for (const u of unitDoors(lot)) {
    plainDoor(lot, u, front, floor);
    row(lot, [u + 1, u + 2], floor + 1, front, blockIds.window);
    lot.s(u + 1, floor + 1, lot.d - 1, blockIds.window);
  }
}

/** The walk before the upper units, and the stair up to it. */
function buildGallery(lot: LotBuilder, front: number): void {
  const { w, y } = lot;
  slab(lot, [1, front - 2, w - 2, front - 1], y + 3, blockIds.concrete);
  row(lot, span(1, w - 5), y + 4, front - 2, blockIds.fence);
  posts(lot, steps(1, w - 1, 4), front - 2, y, y + 2, blockIds.fence);
  for (const step of span(0, 2)) post(lot, w - 5 + step, front - 3, y, y + step, blockIds.concrete);
  lot.s(w - 2, y + 3, front - 3, blockIds.concrete);
}

function buildOffice(lot: LotBuilder, wall: number, roof: number): void {
  const { y } = lot;
  const office: Footprint = [1, 1, 6, 5];
  walls(lot, office, y, y + 3, wall);
  slab(lot, office, y + 4, roof);
  posts(lot, span(2, 5), 1, y + 1, y + 2, blockIds.office_glass);
  lot.door(3, 1, y);
  lot.sign(2, 5, 1, y + 3);
  lot.s(4, y + 2, 3, blockIds.lamp);
}

function raisePoleSign(lot: LotBuilder, u: number): void {
  const { y } = lot;
  post(lot, u, 1, y, y + 5, blockIds.fence);
  lot.sign(u - 1, u + 1, 1, y + 6, 2);
  row(lot, span(u - 1, u + 1), y + 8, 1, blockIds.wool_red);
  lot.s(u, y + 9, 1, blockIds.lamp);
}
