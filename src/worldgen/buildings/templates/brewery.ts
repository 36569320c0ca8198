// A brewery: a tall brick hall with the taproom on the left and the fermenters on the right, behind a beer garden.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { clearOfDoor, drum, type Footprint, gable, lamps, posts, row, slab, steps, walls, windows } from "./parts";

export function buildBrewery(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const hall: Footprint = [1, 5, w - 2, d - 2];
  const middle = (w - 1) >> 1;
  lot.floor(blockIds.concrete);
  walls(lot, hall, y, y + 7, blockIds.brick);
  windows(lot, hall, y + 4, y + 5, { step: 3, margin: 2, sides: "bls" });
  slab(lot, hall, y + 8, blockIds.dark_planks);
  gable(lot, hall, y + 8, blockIds.roof_dark, blockIds.brick);

  posts(lot, span(2, middle - 1), 5, y + 1, y + 2, blockIds.window);
  posts(lot, span(middle, w - 3), 5, y + 1, y + 3, blockIds.office_glass);
  lot.door(du, 5, y, 3);
  lot.sign(3, middle - 2, 5, y + 5);
  lamps(lot, steps(3, middle, 3), y + 3, 8);
  row(lot, span(3, middle - 2), y, d - 4, blockIds.dark_planks);

  for (const u of steps(middle + 2, w - 3, 4).slice(0, 3)) {
    drum(lot, u, 9, y, y + 4, 1.3, blockIds.tank);
    drum(lot, u, 9, y + 5, y + 5, 1, blockIds.terra_orange);
  }
  drum(lot, w - 5, d - 5, y, y + 13, 1.6, blockIds.metal);
  lot.s(w - 5, y + 14, d - 5, blockIds.metal_dark);
  layBeerGarden(lot);
  slab(lot, [w - 1, 6, w - 1, 7], y, blockIds.log_pile);
  lot.s(w - 1, y + 1, 6, blockIds.log_pile);
}

function layBeerGarden(lot: LotBuilder): void {
  const { w, y } = lot;
  const tables = clearOfDoor(lot, steps(2, w - 2, 5));
  for (const v of [1, 2]) row(lot, tables, y, v, blockIds.picnic_table);
  for (const u of tables.slice(0, 3)) lot.umbrella(u, 2, y + 1);
  for (const u of [0, w - 1]) lot.lampPost(u, 0, y);
}
