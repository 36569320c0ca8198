// A boat charter booth on weathered boards, beside its sign.

import { blockIds } from "../../../core/blocks/registry";
import { cellHash } from "../../../core/hash";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { posts, row, slab, walls } from "./parts";

export function buildCharters(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const back = Math.min(4, d - 2);
  lot.floor((u, _y, v) => (cellHash(u, v, 5) < 0.5 ? blockIds.drift_planks : blockIds.planks));
  walls(lot, [1, 1, 5, back], y, y + 2, blockIds.teal_planks);
  lot.s(4, y + 1, 1, blockIds.window);
  lot.s(5, y + 1, 3, blockIds.window);
  slab(lot, [0, 0, 6, back + 1], y + 3, blockIds.roof_blue);
  lot.door(clamp(du, 2, 3), 1, y);
  lot.s(3, y + 2, 2, blockIds.lamp);

  const signEnd = Math.min(w - 2, 10);
  posts(lot, [7, signEnd], 1, y, y + 1, blockIds.fence);
  lot.sign(7, signEnd, 1, y + 2, 2);
  row(lot, span(7, signEnd), y + 4, 1, blockIds.wool_blue);

  lot.bench(7, d - 2, y);
  lot.s(w - 1, y, d - 1, blockIds.rope_coil);
  lot.s(w - 1, y, d - 2, blockIds.buoy);
  lot.lampPost(w - 1, 1, y);
}
