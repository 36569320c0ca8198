/*
 * Builds one birch trunk in an empty world and compares leafKeyAt with the keys made directly.
 */
import { expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { World } from "../../core/world/world";
import { leafKeyAt } from "./leaf-key";
import { looseLeafKey, treeLeafKey } from "./seasons";

it("gives a leaf the key of the trunk within reach on any side, and a stray leaf the loose key", () => {
  const world = new World();
  world.set(20, 9, 20, blockIds.dirt);
  for (let y = 10; y < 16; y++) world.set(20, y, 20, blockIds.birch_log);
  // The trunk stands at x 20, so the first two leaves are 5 cells away and the third, at 6, is out
  // of reach.
  const keys = [15, 25, 26].map((x) => {
    world.set(x, 16, 20, blockIds.birch_leaves);
    return leafKeyAt(world, x, 16, 20);
  });
  const birchKey = treeLeafKey({ x: 20, z: 20, willow: false }, true);
  expect(keys).toEqual([birchKey, birchKey, looseLeafKey]);
});
