// The fish market: an open hall on log posts, with two rows of stalls.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { checker, clearOfDoor, cornerPosts, gable, lamps, post, posts, ring, row, steps, wholeLot } from "./parts";

const postSpacing = 4;

export function buildFishMarket(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const hall = wholeLot(lot);
  lot.floor(checker(blockIds.stone_brick, blockIds.concrete));
  for (const v of [0, d - 1]) posts(lot, steps(0, w, postSpacing), v, y, y + 3, blockIds.log);
  for (const v of steps(0, d, postSpacing)) posts(lot, [0, w - 1], v, y, y + 3, blockIds.log);
  cornerPosts(lot, hall, y, y + 3, blockIds.log);
  ring(lot, hall, y + 3, blockIds.dark_planks);
  gable(lot, hall, y + 4, blockIds.roof_teal, blockIds.drift_planks);
  lot.sign(du - 2, du + 2, 0, y + 3);

  setUpStalls(lot, clearOfDoor(lot, span(2, w - 3)), 3);
  setUpStalls(lot, span(2, w - 3), d - 5);
  lamps(lot, steps(3, w - 2, 4), y + 3, d >> 1);
  const betweenPosts = span(1, w - 2).filter((u) => u % postSpacing !== 0);
  posts(lot, betweenPosts, d - 1, y + 1, y + 2, blockIds.fishnet);
  row(lot, [1, w - 2], y + 2, 0, blockIds.buoy);
}

/** Counters and ice in the row `v`, and crates behind them. */
function setUpStalls(lot: LotBuilder, columns: readonly number[], v: number): void {
  const { y } = lot;
  for (const u of columns) {
    lot.s(u, y, v, u % 3 === 0 ? blockIds.counter : blockIds.ice);
    post(lot, u, v + 1, y, y + (u % 2), blockIds.crate);
  }
}
