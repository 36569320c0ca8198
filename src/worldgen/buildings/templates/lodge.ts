// The park lodge: two storeys of logs with a stone chimney and a long porch, and canoes out at the back.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import {
  box,
  clearOfDoor,
  type Footprint,
  gable,
  inside,
  lamps,
  posts,
  row,
  slab,
  steps,
  walls,
  windows,
} from "./parts";

export function buildLodge(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const house: Footprint = [2, 4, w - 3, d - 3];
  const middleRow = (d + 1) >> 1;
  lot.floor(blockIds.gravel);
  slab(lot, house, lot.level, blockIds.dark_planks);
  walls(lot, house, y, y + 6, blockIds.log);
  slab(lot, inside(house), y + 3, blockIds.planks);
  for (const sill of [y + 1, y + 4]) windows(lot, house, sill, sill + 1, { step: 3, margin: 2 });
  slab(lot, house, y + 7, blockIds.dark_planks);
  gable(lot, house, y + 7, blockIds.roof_green, blockIds.dark_planks);
  lot.door(du, 4, y, 3);
  raiseChimney(lot, middleRow);
  buildPorch(lot);

  for (const bow of [3, 10]) if (bow + 4 < w) row(lot, span(bow, bow + 4), y, d - 1, blockIds.canoe);
  box(lot, [w - 2, 5, w - 2, 7], y, y + 1, blockIds.log_pile);
  lamps(lot, steps(5, w - 4, 5), y + 2, middleRow);
}

function raiseChimney(lot: LotBuilder, v: number): void {
  const { y } = lot;
  box(lot, [1, v, 1, v + 1], lot.level, y + 14, blockIds.cobble);
  box(lot, [0, v, 0, v + 1], y + 2, y + 7, (_u, level) => (level % 2 === 1 ? blockIds.stone : blockIds.cobble));
  lot.s(1, y + 14, v, blockIds.air);
}

function buildPorch(lot: LotBuilder): void {
  const { w, du, y } = lot;
  lot.floor(blockIds.planks, 2, 0, w - 3, 3);
  posts(lot, [...steps(2, w - 2, 4), w - 3], 0, y, y + 2, blockIds.log);
  const railing = clearOfDoor(lot, span(2, w - 3)).filter((u) => (u - 2) % 4 !== 0);
  row(lot, railing, y, 0, blockIds.fence);
  slab(lot, [1, 0, w - 2, 3], y + 3, blockIds.roof_green);
  lamps(lot, [du - 2, du + 2], y + 2, 1);
  lot.sign(du - 2, du + 2, 3, y + 4);
  lot.bench(3, 1, y);
}
