/*
 * Builds small worlds column by column and checks what `TreeIndex` finds in them: which log runs
 * count as trunks, which trunk a leaf takes its key from, and where a pine bough points.
 */
import { expect, test } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { World } from "../../core/world/world";
import { looseLeafKey, treeLeafKey } from "./seasons";
import { TreeIndex } from "./tree-index";

/** Columns on stone; their blocks from y = 1 upward. */
function indexOf(...columns: [x: number, z: number, blocks: BlockName[]][]): TreeIndex {
  const world = new World(16, 16, 16);
  for (const [x, z, blocks] of columns) {
    world.set(x, 0, z, blockIds.stone);
    for (const [level, name] of blocks.entries()) world.set(x, level + 1, z, blockIds[name]);
  }
  const index = new TreeIndex();
  index.reset(world, 0, 0, 16);
  return index;
}

// The scan goes down from the top: a log run with air or leaves right under it is passed over,
// while `snag_log` ends the search before the log below is reached. `toMatchObject` also compares
// array lengths, so an extra trunk fails.
test.each<[string, BlockName[], object[]]>([
  ["a trunk under its crown", ["log", "log", "leaves"], [{ base: 1, top: 2, pine: false, willow: false }]],
  ["a trunk under a limb", ["pine_log", "leaves", "log", "leaves"], [{ base: 1, top: 1, pine: true }]],
  ["a limb alone", ["air", "log"], []],
  ["a snag", ["log", "snag_log"], []],
])("%s", (_case, blocks, trunks) => {
  expect(indexOf([5, 5, blocks]).build()).toMatchObject(trunks);
});

test("a short trunk that forks near the ground is a willow", () => {
  // The log at (6, 6) sits at y = 2, diagonal to the trunk and one above its base; with top - base
  // = 2, that makes a willow. Air under that log keeps it from being a trunk itself.
  const index = indexOf([5, 5, ["log", "log", "log"]], [6, 6, ["air", "log"]]);
  expect(index.build()).toMatchObject([{ x: 5, willow: true }]);
});

test("a leaf belongs to the nearest broadleaf trunk that reaches its height", () => {
  // A crown reaches four above its trunk's top. At y = 5 the trunk at x = 9 wins, two away; at y =
  // 6 those at 9 and 11 are too low, so x = 2 wins at distance 5; at y = 7 none reaches. The pine
  // in the leaf's own column never counts.
  const index = indexOf([2, 5, ["log", "log"]], [9, 5, ["log"]], [7, 5, ["pine_log"]], [11, 5, ["log"]]);
  const keyOfTrunk = (x: number) => treeLeafKey({ x, z: 5, willow: false }, false);
  expect([5, 6, 7].map((y) => index.leafKey(7, y, 5, false))).toEqual([keyOfTrunk(9), keyOfTrunk(2), looseLeafKey]);
});

// Offset (2, 1) is 37.8 of 512 steps, rounded to 38 = 2 * 16 + 6. At (10, 5) the trunk is 5 away,
// beyond the pine reach of 4.5, so the distance is the fallback 1.5. Directions that come from a
// hash are left out.
test.each([
  [5, 3, { direction: 24, fine: 0, distance: 2, onTrunk: false }],
  [7, 6, { direction: 2, fine: 6, distance: Math.sqrt(5) }],
  [5, 5, { distance: 0, onTrunk: true }],
  [10, 5, { distance: 1.5, onTrunk: false }],
])("the bough at %i, %i", (x, z, bough) => {
  expect(indexOf([5, 5, ["pine_log"]]).pine(x, 2, z)).toMatchObject(bough);
});
