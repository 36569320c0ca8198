// The funeral home: a stone chapel with a steeple and a tall chimney, between two hedges.

import { blockIds } from "../../../core/blocks/registry";
import { addLotGableRoof, type LotBuilder } from "../../builder/builder";
import { box, canopy, type Footprint, gable, inside, lamps, posts, slab, steps, walls } from "./parts";

const front = 7;

export function buildFuneralHome(lot: LotBuilder): void {
  const { w, d, du, y, level } = lot;
  const left = Math.max(2, du - 5);
  const right = Math.min(w - 3, left + 10);
  const back = d - 3;
  const chapel: Footprint = [left, front, right, back];
  const top = y + 5;
  lot.floor(blockIds.grass);
  lot.park(0, 0, w - 1, 3);
  lot.floor(blockIds.gravel, du - 1, 4, du + 1, 6);
  walls(lot, chapel, y, top, blockIds.stone_brick);
  slab(lot, inside(chapel), level, blockIds.dark_planks);
  for (const v of steps(9, back - 1, 3)) posts(lot, [left, right], v, y + 1, y + 3, blockIds.window);
  slab(lot, chapel, top + 1, blockIds.dark_planks);
  gable(lot, chapel, top + 1, blockIds.roof_dark, blockIds.stone_brick, "v");

  const middle = (left + right) >> 1;
  lot.door(middle, front, y, 2, 3);
  lot.s(middle, top + 3, front, blockIds.window);
  canopy(lot, [middle - 2, 5, middle + 2, 6], blockIds.dark_planks, blockIds.dark_planks);
  lot.s(middle, y + 2, 6, blockIds.lamp);

  const ridge = top + Math.ceil((right - left + 1) / 2) + 1;
  box(lot, [middle, 8, middle, 9], top + 2, ridge + 2, blockIds.stone_brick);
  addLotGableRoof(lot, middle, 8, middle, 9, ridge + 3, blockIds.roof_dark, blockIds.air, "v", 0.5, 0);
  box(lot, [right + 1, d - 5, right + 1, d - 4], level, y + 13, blockIds.brick);
  lot.s(right + 1, y + 13, d - 4, blockIds.air);

  lamps(lot, steps(left + 2, right - 1, 3), top, (d + 4) >> 1);
  for (const u of [0, w - 1]) slab(lot, [u, 4, u, d - 1], y, blockIds.leaves);
  lot.sign(Math.max(du - 4, 0), Math.max(du - 2, 0), 4, y);
}
