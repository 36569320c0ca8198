import { expect, test } from "vitest";
import { blockIds } from "../../../core/blocks/registry";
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

test("the fair spreads along the kerb into the yards beyond, but nobody lingers on the kerb", () => {
  const world = flatWorld(80);
  const { W, D, height } = world;
  const distance = Float32Array.from({ length: W * D }, (_, column) => Math.abs(Math.floor(column / W) - 51));
  world.generatedRoads = {
    distance,
    grade: new Float32Array(W * D),
    base: Uint8Array.from(height),
    cells: new Uint8Array(W * D),
  };
  for (let x = 0; x < W; x++) for (let z = 49; z < 54; z++) world.set(x, height[x + W * z], z, blockIds.asphalt);
  const houses = [
    { x0: 41, x1: 48, z0: 20, z1: 48 },
    { x0: 33, x1: 40, z0: 20, z1: 48 },
  ];
  const { cells } = scanArea(world, [40.5, 40.5], houses);
  expect(cells.filter(({ x, z }) => x >= 48 && z === 40)).toHaveLength(5);
  expect(cells.filter(({ z }) => z >= 48)).toEqual([]);
});
