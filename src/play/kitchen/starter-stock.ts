// What a new farmer finds in the kitchen.

import { blockIds } from "../../core/blocks/registry";
import { forEachColumn } from "../../core/geometry";
import { farmLayout } from "../../core/valley/layout";
import type { StoresGame } from "./kitchen-game";
import { isStoreBlock } from "./nearby";

/**
 * Each store block other than a chest gets the full stock for its kind, so two such stores that
 * aren't fridges hold 8 flour between them.
 */
export function stockStarterKitchen({ world, farm }: Pick<StoresGame, "world" | "farm">): void {
  forEachColumn(farmLayout.house, (x, z) => {
    for (let y = 1; y <= world.H - 2; y++) {
      const block = world.get(x, y, z);
      if (block === blockIds.chest || !isStoreBlock(world, x, y, z, block)) continue;
      const stock = block === blockIds.fridge ? { milk: 2, cheese: 1 } : { flour: 4, potato: 6 };
      // Counts are set, not added: these items are overwritten, and other goods stay.
      Object.assign(farm.chestAt(x, y, z).items, stock);
    }
  });
}
