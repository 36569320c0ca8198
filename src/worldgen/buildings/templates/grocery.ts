// A grocery: a white hall with a glass front under a green awning, and a corral for the carts.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { box, type Footprint, lamps, posts, ring, row, slab, steps, walls, windows } from "./parts";

export function buildGrocery(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const hall: Footprint = [0, 3, w - 1, d - 1];
  lot.floor(blockIds.concrete);
  walls(lot, hall, y, y + 5, blockIds.white_concrete);
  ring(lot, hall, y + 5, blockIds.wool_green);
  slab(lot, hall, y + 6, blockIds.concrete_dark);

  const middle = (w - 1) >> 1;
  posts(lot, span(1, w - 2), 3, y, y + 3, blockIds.office_glass);
  lot.sign(middle - 4, middle + 4, 3, y + 4);
  lot.awning(0, w - 1, 2, 2, y + 4, blockIds.wool_green);
  lot.door(du, 3, y, 3);
  windows(lot, hall, y + 2, y + 3, { step: 3, margin: 2, sides: "ls", block: blockIds.office_glass });
  for (const v of steps(7, d - 1, 5)) lamps(lot, steps(3, w - 2, 5), y + 4, v);
  for (const u of [3, w - 6]) box(lot, [u, d - 5, u + 2, d - 3], y + 7, y + 8, blockIds.metal);

  row(lot, span(1, 3), y, 0, blockIds.fence);
  row(lot, [1, 3], y, 1, blockIds.fence);
  lot.lampPost(w - 1, 0, y);
}
