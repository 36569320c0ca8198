// A bait and tackle shack of driftwood, with a rack of rods beside it.

import { blockIds } from "../../../core/blocks/registry";
import { clamp } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { cornerPosts, type Footprint, gable, posts, slab, walls, windows } from "./parts";

export function buildBaitTackle(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const left = clamp(du - 3, 1, w - 8);
  const right = left + 5;
  const back = Math.min(d - 2, 7);
  const shack: Footprint = [left, 2, right, back];
  lot.floor(blockIds.drift_planks);
  walls(lot, shack, y, y + 3, blockIds.drift_planks);
  cornerPosts(lot, shack, y, y + 3, blockIds.log);
  windows(lot, shack, y + 1, y + 1, { step: 2, margin: 1 });
  gable(lot, shack, y + 4, blockIds.roof_dark, blockIds.drift_planks);
  lot.door(clamp(du, left + 1, right - 1), 2, y);
  lot.s(left + 1, y + 3, back - 1, blockIds.lamp);
  lot.sign(left + 1, right - 1, 1, y + 3);
  posts(lot, [left, right], 1, y, y + 2, blockIds.fence);

  // The shack always leaves one column free on its left and two on its right.
  const rack = right + 2;
  slab(lot, [rack, 2, rack, back], y, blockIds.rod_rack);
  lot.s(rack, y, 0, blockIds.bait_cooler);
  lot.s(left - 1, y, back, blockIds.crate);
  lot.s(right + 1, y + 2, 4, blockIds.buoy);
  lot.s(left - 1, y + 1, 4, blockIds.fishnet);
}
