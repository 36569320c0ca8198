// The newspaper's house: two storeys of brick with the name across the front, skylights and a water tank.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import {
  cornerPosts,
  drum,
  type Footprint,
  inside,
  lamps,
  posts,
  ring,
  row,
  slab,
  steps,
  walls,
  windows,
} from "./parts";

const front = 2;

export function buildNewspaper(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const house: Footprint = [0, front, w - 1, d - 1];
  const top = y + 8;
  lot.floor(blockIds.concrete);
  walls(lot, house, y, top, blockIds.brick);
  slab(lot, inside(house), y + 4, blockIds.planks);
  for (const sill of [y + 1, y + 5]) posts(lot, steps(1, w - 1, 2), front, sill, sill + 1, blockIds.window);
  lot.sign(1, w - 2, front, y + 3, 2);
  row(lot, [1, w - 2], y + 3, front, blockIds.white_concrete);
  windows(lot, house, y + 5, y + 6, { step: 3, margin: 2, sides: "bls" });
  windows(lot, house, y + 1, y + 2, { step: 3, margin: 2, sides: "ls" });

  ring(lot, house, top, blockIds.white_concrete);
  slab(lot, inside(house), top, blockIds.concrete_dark);
  ring(lot, house, top + 1, blockIds.brick);
  for (const v of steps(8, d - 2, 2)) row(lot, span(2, w - 3), top, v, blockIds.glass);
  lot.door(du, front, y);
  for (const ceiling of [y + 3, y + 7]) lamps(lot, steps(2, w - 2, 4), ceiling, 5);
  raiseWaterTank(lot, w - 4, d - 4, top + 1);
  row(lot, [Math.max(du - 2, 0), Math.min(du + 2, w - 1)], y, 1, blockIds.news_box);
}

function raiseWaterTank(lot: LotBuilder, u: number, v: number, foot: number): void {
  cornerPosts(lot, [u - 1, v - 1, u + 1, v + 1], foot, foot + 1, blockIds.fence);
  drum(lot, u, v, foot + 2, foot + 4, 1.5, blockIds.tank);
  lot.s(u, foot + 5, v, blockIds.roof_dark);
}
