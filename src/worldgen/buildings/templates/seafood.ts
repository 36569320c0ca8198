// A seafood restaurant on a plank deck, hung with nets and buoys, with a railed patio in front.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import {
  box,
  clearOfDoor,
  cornerPosts,
  type Footprint,
  gable,
  inside,
  lamps,
  patioTable,
  post,
  posts,
  row,
  slab,
  steps,
  walls,
  windows,
} from "./parts";

export function buildSeafood(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const wall = lot.rng.pick([blockIds.drift_planks, blockIds.white_planks, blockIds.blue_planks]);
  const front = Math.min(5, d - 8);
  const back = d - 1;
  const house: Footprint = [1, front, w - 2, back];
  const top = y + 3;
  lot.floor(blockIds.planks);
  slab(lot, inside(house), lot.level, blockIds.dark_planks);
  walls(lot, house, y, top, wall);
  cornerPosts(lot, house, y, top, blockIds.dark_planks);
  windows(lot, house, y + 1, y + 2, { step: 3, margin: 2 });
  slab(lot, house, top + 1, blockIds.dark_planks);
  gable(lot, house, top + 1, blockIds.roof_blue, wall);

  row(lot, span(2, w - 3), top, front, blockIds.rope);
  lot.sign(du - 2, du + 2, front, top);
  lot.door(du, front, y);
  box(lot, [0, front + 1, 0, Math.min(back - 1, front + 3)], y + 1, y + 2, blockIds.fishnet);
  lot.s(w - 1, y + 2, front + 2, blockIds.buoy);
  lot.s(w - 1, y + 1, front + 4, blockIds.buoy);
  post(lot, w - 4, back - 2, top + 1, top + 7, blockIds.metal);

  row(lot, span(3, w - 4), y, back - 2, blockIds.counter);
  lamps(lot, steps(4, w - 3, 4), top, (front + back) >> 1);
  layPatio(lot, front);
}

function layPatio(lot: LotBuilder, depth: number): void {
  const { w, y } = lot;
  const ends = [0, w - 1];
  row(lot, clearOfDoor(lot, span(0, w - 1)), y, 0, blockIds.fence);
  for (const v of span(0, depth - 1)) row(lot, ends, y, v, blockIds.fence);
  posts(lot, ends, 0, y, y + 1, blockIds.piling);
  row(lot, ends, y + 2, 0, blockIds.buoy);
  for (const u of clearOfDoor(lot, steps(2, w - 2, 4))) patioTable(lot, u, 2, depth >= 5);
}
