// An ice cream kiosk with a serving window and a giant cone, at the back of a checkered terrace.

import { blockIds } from "../../../core/blocks/registry";
import { clamp, span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { checker, clearOfDoor, cornerPosts, type Footprint, patioTable, ring, row, slab, steps, walls } from "./parts";

export function buildIceCream(lot: LotBuilder): void {
  const { w, d, du, y, rng } = lot;
  const wall = rng.pick([blockIds.pink_planks, blockIds.teal_planks, blockIds.yellow_planks]);
  const awning = rng.pick([blockIds.wool_red, blockIds.wool_blue, blockIds.pink_planks, blockIds.wool_green]);
  const width = Math.min(7, w - 4);
  const left = clamp(du - (width >> 1), 1, w - 1 - width);
  const right = left + width - 1;
  const [front, back] = [d - 6, d - 2];
  const kiosk: Footprint = [left, front, right, back];
  const roof: Footprint = [left - 1, front, right + 1, back];
  const middle = (left + right) >> 1;

  lot.floor(checker(blockIds.white_concrete, blockIds.pink_planks));
  walls(lot, kiosk, y, y + 2, wall);
  cornerPosts(lot, kiosk, y, y + 2, blockIds.white_planks);
  row(lot, span(left + 1, right - 1), y, front, blockIds.white_planks);
  row(lot, span(left + 1, right - 1), y + 1, front, blockIds.glass);
  slab(lot, roof, y + 3, blockIds.white_planks);
  ring(lot, roof, y + 3, wall);
  lot.awning(left - 1, right + 1, front - 2, front - 1, y + 3, awning);
  lot.s(middle, y + 2, front + 2, blockIds.lamp);
  lot.doorV(right, back - 2, y);
  lot.s(middle, y + 4, front + 2, blockIds.cone_sign);

  const tableRow = front - 4;
  const tables = tableRow >= 1 ? clearOfDoor(lot, steps(1, w - 1, 4)) : [];
  for (const [number, u] of tables.entries()) patioTable(lot, u, tableRow, number < 2);
  lot.bench(1, 1, y);
  lot.lampPost(w - 2, 1, y);
}
