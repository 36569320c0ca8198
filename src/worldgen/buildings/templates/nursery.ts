// A plant nursery: a greenhouse left of the path, a shop right of it, and rows of saplings behind both.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { clearOfDoor, cornerPosts, type Footprint, gable, row, slab, steps, walls, wholeLot, windows } from "./parts";

const bedFlowers = [
  blockIds.flower_red,
  blockIds.flower_yellow,
  blockIds.flower_blue,
  blockIds.flower_purple,
  blockIds.flower_white,
];
const potFlowers = [blockIds.flower_red, blockIds.flower_yellow, blockIds.flower_purple];

export function buildNursery(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const greenhouseRight = Math.min(w - 3, du - 2);
  const greenhouseBack = Math.min(d - 3, 14);
  const shopRight = Math.min(w - 3, du + 9);
  lot.floor(blockIds.grass);
  lot.floor(blockIds.gravel, du, 0, du, d - 1);
  if (greenhouseRight >= 7) buildGreenhouse(lot, [2, 3, greenhouseRight, greenhouseBack]);
  if (shopRight >= du + 6) buildShop(lot, [du + 2, 3, shopRight, 8]);

  const beds = clearOfDoor(lot, span(2, w - 3));
  for (const v of steps(Math.max(greenhouseBack, 8) + 3, d - 2, 2)) {
    row(lot, beds, lot.level, v, (v >> 1) % 2 === 1 ? blockIds.farmland_wet : blockIds.dirt);
    row(lot, beds, y, v, (u) => (u % 2 === 1 ? blockIds.young_tree : blockIds.sapling));
  }
  lot.fenceRect(...wholeLot(lot), y, du);
}

function buildGreenhouse(lot: LotBuilder, house: Footprint): void {
  const { y } = lot;
  const [left, front, right, back] = house;
  slab(lot, house, lot.level, blockIds.dirt);
  walls(lot, house, y, y + 3, blockIds.glass);
  cornerPosts(lot, house, y, y + 3, blockIds.white_concrete);
  lot.roof(...house, y + 4, blockIds.glass, blockIds.glass);
  for (const v of steps(5, back - 1, 2)) row(lot, span(4, right - 2), y, v, (u) => bedFlowers[(u + v) % 5]);
  for (const v of steps(6, back - 1, 4)) lot.s((left + right) >> 1, y + 3, v, blockIds.lamp);
  lot.doorV(right, (front + back) >> 1, y);
}

function buildShop(lot: LotBuilder, shop: Footprint): void {
  const { y } = lot;
  const [left, front, right] = shop;
  walls(lot, shop, y, y + 2, blockIds.green_planks);
  windows(lot, shop, y + 1, y + 1, { step: 2, margin: 1 });
  gable(lot, shop, y + 3, blockIds.roof_green, blockIds.green_planks);
  lot.doorV(left, 5, y);
  // A side door is taken to face right, and this one faces the path on its left.
  lot.recordDoor(left, 5, y, 1, 2, "v", -1);
  lot.s((left + right) >> 1, y + 2, 5, blockIds.lamp);
  row(lot, span(left, right), y, front - 1, blockIds.crate);
  row(lot, span(left, right), y + 1, front - 1, (u) => potFlowers[u % 3]);
  lot.sign(left + 1, right - 1, front, y + 3);
}
