import { expect, it } from "vitest";
import type { BlockName } from "../../core/blocks/registry";
import { blockIds } from "../../core/blocks/registry";
import { World } from "../../core/world/world";
import { isCarInSight } from "./car-sight";

it.each<[string, BlockName, number[], boolean]>([
  ["behind lamp posts", "lamp_post", [6, 7, 8, 9, 10], true],
  ["behind a house", "brick", [6, 7, 8, 9, 10], false],
  ["with its nose beyond the corner of a house", "brick", [6, 7, 8], true],
])("a car %s", (_, block, columns, seen) => {
  const world = new World(16, 16, 8);
  for (const x of columns) for (let y = 0; y < 6; y++) world.set(x, y, 8, blockIds[block]);
  expect(isCarInSight(world, [8.5, 1, 4.5], 8.5, 1, 12.5, Math.PI / 2)).toBe(seen);
});
