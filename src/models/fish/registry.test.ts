/*
 * Checks the fish registry as a whole, then builds every model in it, so a recipe is covered as
 * soon as its group is registered. The ids are checked first, then each model's mesh and size, and
 * last the change in shape that puffing brings.
 */
import { expect, test } from "vitest";
import { legendById } from "../../core/fish/legends";
import { speciesById } from "../../core/fish/species";
import { roundTo } from "../../core/math";
import type { Vec3 } from "../../core/vec";
import { bothSides } from "../kit/frames";
import { sampleAlong } from "../kit/outlines";
import { fishBoxReach } from "./mesher/sample-field";
import { buildPuffer } from "./recipes/showcase/puffer";
import { fishRecipeGroups, hasFishModel, speciesModels } from "./registry";

test("every recipe belongs to a species or a legend, and no id is in two groups", () => {
  const ids = Object.values(fishRecipeGroups).flatMap(Object.keys);
  expect(ids.filter((id) => !speciesById.has(id) && !legendById.has(id))).toEqual([]);
  // A map holds one entry per key, so an id used in two groups makes it smaller than the list.
  expect(speciesModels.size).toBe(ids.length);
  // "constructor" would be found on a plain object through its prototype; the map must not find
  // it.
  expect(["cutthroat", "grayling", "tamqueen", "constructor"].filter(hasFishModel)).toEqual([]);
});

test.each([...speciesModels])(
  "%s makes a sound mesh when very sick, and its body fits the mesher's box",
  (_, { build }) => {
    const fish = build({ q: 0.3, sick: 0.9, puffed: true });
    const mesh = fish.build({ res: 20 });
    expect([mesh.p, mesh.n, mesh.c].map((floats) => floats.every(Number.isFinite))).toEqual([true, true, true]);
    // The small excess over 1 leaves room for rounding.
    expect(mesh.c.every((channel) => channel >= 0 && channel <= 1.001)).toBe(true);
    const plump = build({ plump: 0.8, puffed: true });
    const [wide, high, long] = fishBoxReach;
    const walls = sampleAlong(60, (t): Vec3[] => {
      const along = 2 * t - 1;
      // Points along the middle lines of the box's six faces, with along running from -1 to 1.
      return bothSides.flatMap((side): Vec3[] => [
        [side * wide, 0, along * long],
        [0, side * high, along * long],
        [0, along * high, side * long],
      ]);
    });
    // A distance of zero or less means the body touches or crosses a wall.
    expect(walls.flat().filter((point) => plump.sdf(point) <= 0)).toEqual([]);
  },
);

test("the puffer swells and raises more spines when it is puffed", () => {
  const [resting, puffed] = [buildPuffer({}), buildPuffer({ puffed: true })];
  expect([resting.botAt(0), puffed.botAt(0)].map((depth) => roundTo(depth, 3))).toEqual([-0.235, -0.432]);
  expect(puffed.parts.length - resting.parts.length).toBe(93 - 51);
});
