// A strip mall: four or five shops, each in its own colour, behind a car park with a pylon sign.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { box, type Footprint, plainDoor, post, posts, ring, row, slab, steps, walls } from "./parts";

const unitColours = [
  blockIds.wool_red,
  blockIds.wool_blue,
  blockIds.wool_green,
  blockIds.wool_yellow,
  blockIds.teal_planks,
];

export function buildStripMall(lot: LotBuilder): void {
  const { w, d, y } = lot;
  const front = d - Math.min(10, d - 8);
  const mall: Footprint = [0, front, w - 1, d - 1];
  lot.park(0, 0, w - 1, front - 3);
  lot.floor(blockIds.concrete, 0, front - 2, w - 1, d - 1);
  walls(lot, mall, y, y + 5, lot.rng.pick([blockIds.brick, blockIds.concrete, blockIds.white_concrete]));
  slab(lot, mall, y + 6, blockIds.concrete_dark);
  ring(lot, mall, y + 6, blockIds.white_concrete);

  const count = w >= 30 ? 5 : 4;
  const width = Math.floor(w / count);
  for (let unit = 0; unit < count; unit++) {
    const right = unit === count - 1 ? w - 1 : (unit + 1) * width;
    buildUnit(lot, [unit * width, front, right, d - 1], unitColours[unit]);
  }

  post(lot, 1, 1, y, y + 7, blockIds.metal);
  for (const panel of span(0, 3)) row(lot, [2, 3], y + 4 + panel, 1, unitColours[panel]);
  lot.s(1, y + 8, 1, blockIds.lamp);
  for (const u of steps(8, w - 2, 10)) lot.lampPost(u, (front - 3) >> 1, y);
}

function buildUnit(lot: LotBuilder, [left, front, right, back]: Footprint, colour: number): void {
  const { y } = lot;
  const middle = (left + right) >> 1;
  box(lot, [left, front, left, back], y, y + 5, blockIds.white_concrete);
  posts(lot, span(left + 1, right - 1), front, y + 1, y + 2, blockIds.window);
  lot.sign(left + 1, right - 1, front, y + 4);
  lot.awning(left + 1, right - 1, front - 2, front - 1, y + 3, colour);
  row(lot, [left + 1, right - 1], y + 4, front, colour);
  plainDoor(lot, middle, front, y);
  lot.s(middle, y + 4, (front + back) >> 1, blockIds.lamp);
}
