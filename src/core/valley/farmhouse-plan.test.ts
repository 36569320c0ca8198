/*
 * Runs small saves through the choice of floor plan and compares the results. Positions are taken
 * from the house's rectangle, so the cases move with the house.
 */
import { expect, it } from "vitest";
import { savedFarmhouseLayout } from "./farmhouse-plan";
import { farmLayout } from "./layout";

const { x0, z0, z1 } = farmLayout.house;
/**
 * The inverse of the decoding in hasEditsNearHouse: x runs fastest, then z, then y. Edits
 * alternate cell and value, so a cell number in second place, or last without a partner, must not
 * count.
 */
const cell = (x: number, y: number, z: number): number => x + 1024 * (z + 1024 * y);
/**
 * The null ahead of the chest must be passed over without hiding the chest after it.
 */
const withChest = (...chest: unknown[]) => ({ farm: { chests: [null, chest] } });

// biome-ignore format: table
it.each<[string, Parameters<typeof savedFarmhouseLayout>[0], string]>([
  ["a new farm", null, "upstairs"],
  ["a farm that chose the open storey", { homeLayout: "legacy" }, "legacy"],
  ["a two-storey house that was built in", { homeLayout: "upstairs", edits: [cell(x0, 47, z0), 5] }, "upstairs"],
  ["untouched rooms", { homeLayout: "rooms", edits: [cell(x0, 47, z1 + 3), 5, cell(x0, 45, z0), 0] }, "upstairs"],
  ["rooms with an edit on the porch", { homeLayout: "rooms", edits: [cell(x0, 47, z1 + 2), 5] }, "rooms"],
  ["an old save with an edit over the roof", { edits: [7, 1, cell(x0 - 1, 64, z0 - 1), 5] }, "legacy"],
  ["edits that name no cell", { edits: [-1, 5, cell(x0, 47, z0) + 0.5, 5, 7, cell(x0, 47, z0), cell(x0, 47, z0)] }, "upstairs"],
  ["a starting chest", withChest(x0 + 4, 47, z0 + 1), "upstairs"],
  ["a chest that came with the house", withChest(x0 + 2, 47, z0 + 5, {}, {}, { home: 1 }), "upstairs"],
  ["the player's own chest", withChest(x0 + 2, 47, z0 + 5, {}), "legacy"],
])("chooses the layout for %s", (_, save, layout) => {
  expect(savedFarmhouseLayout(save)).toBe(layout);
});
