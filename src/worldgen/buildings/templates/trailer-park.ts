// A trailer park: up to twelve trailers on both sides of a gravel lane, each with a fenced yard behind it.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { trailerLength, trailerSites } from "../../yards/trailer-sites";
import { clearOfDoor, type Footprint, post, posts, row, slab, steps, walls } from "./parts";

const wallColours = [
  blockIds.white_concrete,
  blockIds.pink_planks,
  blockIds.teal_planks,
  blockIds.yellow_planks,
  blockIds.blue_planks,
  blockIds.white_planks,
];
const trimColours = [blockIds.wool_blue, blockIds.wool_red, blockIds.wool_green, blockIds.wool_yellow];
const flowers = [blockIds.flower_red, blockIds.flower_yellow, blockIds.flower_blue, blockIds.flower_purple];

interface Pitch {
  trailer: Footprint;
  /** The step along u that leads away from the lane. */
  side: -1 | 1;
}

export function buildTrailerPark(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  lot.floor(blockIds.grass);
  lot.floor(blockIds.gravel, du - 1, 0, du + 1, d - 2);
  pitchesOf(lot).forEach((pitch, number) => {
    const wall = wallColours[(number + lot.rng.int(0, 2)) % wallColours.length];
    buildTrailer(lot, pitch, wall, trimColours[number % trimColours.length]);
    fenceYard(lot, pitch, flowers[number % flowers.length]);
  });

  for (const v of steps(2, d - 2, 12)) lot.lampPost(du + 2, v, y);
  posts(lot, [du - 2, du + 2], 0, y, y + 1, blockIds.fence);
  lot.sign(du - 2, du + 2, 0, y + 2);
  for (const u of clearOfDoor(lot, steps(3, w - 3, 11), 13)) lot.tree(u, d - 3, y, "oak");
}

function pitchesOf(lot: LotBuilder): Pitch[] {
  return trailerSites(lot).map(({ side, first, row: v }) => ({
    side,
    trailer: [first, v, first + trailerLength - 1, v + 2],
  }));
}

function buildTrailer(lot: LotBuilder, { trailer, side }: Pitch, wall: number, trim: number): void {
  const { y } = lot;
  const [left, front, right, back] = trailer;
  slab(lot, trailer, lot.level, blockIds.concrete);
  walls(lot, trailer, y, y + 2, wall);
  row(lot, span(left + 1, right - 1), y + 1, front, (u) => (u % 2 === 1 ? blockIds.window : trim));
  row(lot, span(left + 1, right - 1), y + 1, back, (u) => (u % 2 === 1 ? trim : blockIds.window));
  slab(lot, trailer, y + 3, blockIds.metal);

  const laneEnd = side < 0 ? right : left;
  post(lot, laneEnd, front + 1, y, y + 1, blockIds.air);
  lot.s(laneEnd, y + 2, back, blockIds.lamp);
  lot.recordDoor(laneEnd, front + 1, y, 1, 2, "v", -side);
}

function fenceYard(lot: LotBuilder, { trailer, side }: Pitch, flower: number): void {
  const { y } = lot;
  const [trailerLeft, front, , back] = trailer;
  const left = trailerLeft + 6 * side;
  const right = left + 5;
  if (left < 0 || right > lot.w - 1) return;
  const outer = side < 0 ? left : right;
  const middle = (left + right) >> 1;
  for (const v of [front - 1, back + 1]) row(lot, span(left, right), y, v, blockIds.fence);
  slab(lot, [outer, front, outer, back], y, blockIds.fence);
  lot.s(middle, y, front + 1, flower);
  lot.s(outer - side, y, front, blockIds.bbq);
  lot.s(middle, y, back, blockIds.table);
}
