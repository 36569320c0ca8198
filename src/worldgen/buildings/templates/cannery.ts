// The cannery: a brick hall with two loading bays and an office in front; tanks, a chimney and a conveyor behind.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import {
  box,
  drum,
  type Footprint,
  gable,
  lamps,
  plainDoor,
  post,
  posts,
  row,
  slab,
  steps,
  walls,
  windows,
} from "./parts";

const front = 5;

export function buildCannery(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const back = d - 9;
  const hall: Footprint = [2, front, w - 3, back];
  const top = y + 9;
  lot.floor(blockIds.concrete);
  walls(lot, hall, y, top, blockIds.brick);
  walls(lot, hall, y, y + 1, blockIds.concrete_dark);
  windows(lot, hall, y + 5, y + 6, { step: 2, margin: 1, block: blockIds.office_glass });
  slab(lot, hall, top + 1, blockIds.metal_dark);
  gable(lot, hall, top + 1, blockIds.metal, lot.world.roofWorld.legacyRoofs ? blockIds.brick : blockIds.white_concrete);

  const middle = (w - 1) >> 1;
  lot.sign(middle - 6, middle + 6, front, y + 7);
  row(lot, span(middle - 6, middle + 6), y + 8, front, blockIds.wool_red);
  const office = officeOf(lot);
  for (const u of [6, w - 9]) {
    const behindOffice = office && u + 2 >= office[0] && u <= office[2];
    if (!behindOffice) plainDoor(lot, u, front, y, 3, 4);
  }
  lot.door(clamp(du, 3, w - 4), front, y);
  if (office) buildOffice(lot, office);

  for (const u of steps(6, w - 12, 7).slice(0, 3)) {
    drum(lot, u, d - 5, y, y + 7, 2.4, blockIds.tank);
    drum(lot, u, d - 5, y + 8, y + 8, 1.4, blockIds.metal);
  }
  raiseChimney(lot, w - 7, d - 4, y + 22);
  runConveyor(lot, w - 4, back);
  posts(lot, [2, 4, 6, 8], 2, y, y + 1, blockIds.crate);
  row(lot, [3, 5, 7, 9], y, 3, blockIds.crate);
  lamps(lot, steps(5, w - 5, 6), top, (front + back) >> 1);
}

/** Left of the main door, where there is room. */
function officeOf({ du }: LotBuilder): Footprint | null {
  const left = Math.max(2, du - 12);
  const right = left + 6;
  return right < du - 1 ? [left, 1, right, front] : null;
}

function buildOffice(lot: LotBuilder, office: Footprint): void {
  const { y } = lot;
  walls(lot, office, y, y + 6, blockIds.white_concrete);
  for (const sill of [y + 1, y + 4]) windows(lot, office, sill, sill + 1, { step: 2, margin: 1 });
  slab(lot, office, y + 7, blockIds.concrete_dark);
  lot.door(office[0] + 3, 1, y);
}

function raiseChimney(lot: LotBuilder, u: number, v: number, top: number): void {
  const banded = (y: number) => (top - y < 7 && ((top - y) >> 1) % 2 === 0 ? blockIds.red_concrete : blockIds.brick);
  lot.cyl(u, v, lot.y, top, () => 1.2, banded);
  lot.s(u, top, v, blockIds.air);
}

/** From an opening in the hall's back wall to a hopper at the end of the lot. */
function runConveyor(lot: LotBuilder, u: number, back: number): void {
  const { d, y } = lot;
  slab(lot, [u, back + 1, u, d - 2], y + 4, blockIds.metal_rust);
  for (const v of steps(back + 3, d - 1, 3)) post(lot, u, v, y, y + 3, blockIds.metal);
  post(lot, u, back, y + 4, y + 5, blockIds.air);
  box(lot, [u - 1, d - 1, u + 1, d - 1], y + 4, y + 6, blockIds.metal_dark);
}
