// An orchard: rows of apple and pear trees along a lane, beehives at the back, and a farm shop by the gate.

import { blockIds } from "../../../core/blocks/registry";
import { span } from "../../../core/math";
import type { LotBuilder } from "../../builder/builder";
import { plantOrchardTree } from "../../builder/builder-trees";
import { clearOfDoor, cornerPosts, type Footprint, gable, row, steps, walls, wholeLot, windows } from "./parts";

export function buildOrchard(lot: LotBuilder): void {
  const { w, d, du, y } = lot;
  const shopRight = Math.min(w - 3, du + 11);
  lot.floor(blockIds.grass);
  lot.floor(blockIds.gravel, du, 0, du + 1, d - 2);
  if (shopRight >= du + 8) buildFarmShop(lot, [du + 4, 3, shopRight, 8]);

  steps(12, d - 5, 6).forEach((v, treeRow) => {
    const fruit = treeRow % 3 === 2 ? blockIds.fruit_pear : blockIds.fruit_apple;
    for (const u of clearOfDoor(lot, steps(3, w - 3, 6), 3)) plantOrchardTree(lot, u, v, y, fruit);
  });
  row(lot, clearOfDoor(lot, steps(3, w - 3, 4), 3), y, d - 3, blockIds.beehive);
  lot.fenceRect(...wholeLot(lot), y, du);
  lot.sign(du - 1, Math.min(du + 2, w - 1), 0, y + 2);
}

function buildFarmShop(lot: LotBuilder, shop: Footprint): void {
  const { y } = lot;
  const [left, front, right] = shop;
  const door = (left + right) >> 1;
  walls(lot, shop, y, y + 2, blockIds.red_planks);
  cornerPosts(lot, shop, y, y + 2, blockIds.white_planks);
  windows(lot, shop, y + 1, y + 1, { step: 2, margin: 1 });
  gable(lot, shop, y + 3, blockIds.roof_red, blockIds.red_planks);
  lot.door(door, front, y);
  lot.s(left + 1, y + 2, 5, blockIds.lamp);
  lot.awning(left, right, 1, 2, y + 3, blockIds.wool_red);
  const display = span(left, right).filter((u) => u !== door);
  row(lot, display, y, 2, (u) => (u % 2 === 1 ? blockIds.apple_crate : blockIds.crate));
}
