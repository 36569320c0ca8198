// A roadside diner: a steel car with cut corners and red bands, a checker floor, and a sign on the roof.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { checker, cornerPosts, type Footprint, inside, lamps, post, posts, row, slab, steps, walls } from "./parts";

export function buildDiner(lot: LotBuilder): void {
  const { w, d, du, y, level } = lot;
  const front = Math.min(6, d - 8);
  const back = d - 3;
  const car: Footprint = [1, front, w - 2, back];
  const top = y + 3;
  lot.park(0, 0, w - 1, front - 2);
  row(lot, span(0, w - 1), level, front - 1, blockIds.concrete);
  slab(lot, car, level, checker(blockIds.white_concrete, blockIds.concrete_dark));
  buildCar(lot, car, top);

  posts(lot, span(du - 1, du + 1), front - 1, y, y + 2, blockIds.metal);
  post(lot, du, front - 1, y, y + 1, blockIds.air);
  lot.s(du, y + 3, front - 1, blockIds.red_concrete);
  lot.door(du, front, y);
  raiseRoofSign(lot, clamp(du - 3, 2, w - 9), front + 1, top + 2);

  // The counter stops short of the cut corner, which would close the way behind it.
  row(lot, span(3, w - 5), y, d - 5, blockIds.counter);
  row(lot, steps(3, w - 3, 2), y, d - 6, blockIds.chair);
  lamps(lot, steps(4, w - 3, 4), y + 2, (front + back) >> 1);
  lot.lampPost(0, 0, y);
}

function buildCar(lot: LotBuilder, car: Footprint, top: number): void {
  const { y } = lot;
  const [left, front, right, back] = car;
  const isPillar = (u: number, v: number) => (v === front || v === back ? u - left : v - front) % 4 === 0;
  walls(lot, car, y, top, blockIds.red_concrete);
  walls(lot, car, y + 1, y + 2, (u, _y, v) => (isPillar(u, v) ? blockIds.metal : blockIds.window));
  cornerPosts(lot, car, y, top, blockIds.air);
  cornerPosts(lot, inside(car), y, top, blockIds.metal);
  slab(lot, [left + 1, front, right - 1, back], top + 1, blockIds.metal_dark);
  slab(lot, [left, front + 1, right, back - 1], top + 1, blockIds.metal_dark);
}

function raiseRoofSign(lot: LotBuilder, left: number, v: number, foot: number): void {
  const right = left + 6;
  row(lot, [left, right], foot, v, blockIds.metal);
  lot.sign(left, right, v, foot + 1, 2);
  row(lot, span(left, right), foot + 3, v, blockIds.wool_red);
  lamps(lot, [left, right], foot + 4, v);
}
