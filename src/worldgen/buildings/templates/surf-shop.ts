// A surf shop in teal and pink, with boards standing along its front.

import { blockIds } from "../../../core/blocks/registry";
import { cellHash } from "../../../core/hash";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { clearOfDoor, type Footprint, post, posts, ring, row, slab, steps, walls, windows } from "./parts";

export function buildSurfShop(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const wall = lot.rng.pick([blockIds.teal_planks, blockIds.pink_planks]);
  const shop: Footprint = [1, 3, w - 2, d - 2];
  lot.floor(blockIds.drift_planks);
  walls(lot, shop, y, y + 4, wall);
  ring(lot, shop, y + 4, wall === blockIds.teal_planks ? blockIds.pink_planks : blockIds.teal_planks);
  slab(lot, shop, y + 5, blockIds.concrete_dark);
  posts(lot, span(2, w - 3), 3, y + 1, y + 2, blockIds.window);
  windows(lot, shop, y + 1, y + 2, { step: 3, margin: 2, sides: "bls" });
  lot.sign(du - 2, du + 2, 3, y + 3);
  lot.door(du, 3, y);
  lot.s((w - 1) >> 1, y + 3, (d + 1) >> 1, blockIds.lamp);

  clearOfDoor(lot, steps(1, w - 1, 2)).forEach((u, board) => {
    post(lot, u, 2, y, cellHash(u, board + 1, 71) < 0.5 ? y + 2 : y + 1, blockIds.surfboard);
  });
  row(lot, [3, 4], y + 6, 4, blockIds.surf_sign);
  row(lot, clearOfDoor(lot, span(0, w - 1)), y, 0, blockIds.rope_rail);
}
