/*
 * Checks fillGroundTexels and bleedAlpha on plain arrays, without a WebGL context. The ground
 * cases stack columns in a small world, recompute its heights and then compare the bytes read
 * back.
 */
import { describe, expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { registerNaturalTree } from "../../core/world/trees";
import { World } from "../../core/world/world";
import { bleedAlpha } from "./atlas-texture";
import { fillGroundTexels } from "./ground-map";

describe("the ground map", () => {
  it.each<[BlockName[], number[]]>([
    [["air"], [0, 0, 0]],
    [
      ["stone", "grass", "tall_grass"],
      [1, 1, 1],
    ],
    [
      ["stone", "dirt", "air", "leaves"],
      [3, 1, 1],
    ],
    [
      ["stone", "coarse_dirt", "air", "glass", "glass"],
      [2, 1, 4],
    ],
    [
      ["stone", "sand", "water", "water"],
      [0, 1, 1],
    ],
  ])("reads the column %j as %j", (column, texel) => {
    const world = new World(16, 16, 8);
    // Names stack upwards from y 0. The expected red is 1 for grass, 2 for coarse dirt, 3 for dirt
    // and 0 for other ground; green is the ground's height, and blue also counts the glass above
    // it.
    for (const [y, name] of column.entries()) world.gset(3, y, 2, blockIds[name]);
    world.recomputeHeights();
    const texels = new Uint8Array(2 * 2 * 4);
    fillGroundTexels(world, 2, 1, 2, 2, texels);
    // The area starts at (2, 1) and is two wide, so column (3, 2) is the fourth texel, from byte
    // 12.
    expect([...texels.subarray(12)]).toEqual([...texel, 255]);
  });

  it("sees the ground under a tree, but not under a log that somebody put there", () => {
    const world = new World(16, 16, 8);
    for (const x of [3, 4]) {
      world.gset(x, 0, 2, blockIds.grass);
      for (const y of [1, 2, 3]) world.gset(x, y, 2, blockIds.log);
    }
    world.recomputeHeights();
    // Only the trunk at x 3 is registered; its identical neighbour at x 4 must still count as
    // built.
    registerNaturalTree(world, { x: 3, y: 1, z: 2, cells: [1, 2, 3].map((y) => [3, y, 2, blockIds.log]) });
    const texels = new Uint8Array(2 * 4);
    fillGroundTexels(world, 3, 2, 2, 1, texels);
    expect([...texels]).toEqual([1, 0, 0, 255, 0, 3, 3, 255]);
  });
});

describe("bleedAlpha", () => {
  it("gives transparent texels the mean colour of the others, and leaves an empty tile alone", () => {
    // Alpha 128 counts as opaque and 127 as transparent, so red becomes (10 + 30) / 2 = 20 while
    // the alpha stays.
    const tile = [10, 20, 30, 255, 30, 40, 50, 128, 0, 0, 0, 127];
    expect([...bleedAlpha(tile)]).toEqual([10, 20, 30, 255, 30, 40, 50, 128, 20, 30, 40, 127]);
    expect([...bleedAlpha([1, 2, 3, 0])]).toEqual([1, 2, 3, 0]);
  });
});
