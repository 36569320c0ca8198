import { expect, test } from "vitest";
import { flatWorld } from "../../../worldgen/parts/test-ground";
import { scanArea } from "./outdoor-area";

test("nobody strolls behind a house, unless the houses leave no more than an alley", () => {
  const house = { x0: 41, x1: 48, z0: 33, z1: 47 };
  const next = { ...house, x0: 33, x1: 40 };
  const world = flatWorld(80);
  const behindIt = [[house], [house, next]].map((houses) => {
    const { cells } = scanArea(world, [40.5, 40.5], houses);
    return cells.filter(({ x, z }) => x >= house.x1 && z === 40).length;
  });
  expect(behindIt).toEqual([0, 5]);
});
