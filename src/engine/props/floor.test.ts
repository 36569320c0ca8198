import { expect, test } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { groundWorld } from "../../core/world/test-worlds";
import { propFloor } from "./floor";

// The top block is at y = 4 everywhere, and the smooth ground lies three quarters of a block above its top.
test.each<[string, BlockName[], number, number]>([
  ["a bench stands on the smooth ground", ["bench"], 5, 5.75],
  ["a crate levels the ground under it", ["crate"], 5, 5],
  ["a plant on a crate stays on the crate", ["crate", "potted_plant"], 6, 6],
  ["a flagpole's foot stays under its pole", ["flagpole", "flagpole"], 5, 5],
  ["a lamp that hangs into a cell keeps its height", ["air", "lamp"], 5, 5],
])("%s", (_what, stack, y, floor) => {
  const world = groundWorld(
    () => 4.75,
    (ground) => {
      for (const [level, name] of stack.entries()) ground.gset(8, 5 + level, 8, blockIds[name]);
    },
  );
  expect(propFloor(world, 8, y, 8)).toBe(floor);
});
