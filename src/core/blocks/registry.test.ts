import { expect, test } from "vitest";
import { fnv1a } from "../hash";
import { blockDefs, blockIds, isBlockName, pineCardLayer, tileNames } from "./registry";
import { blockCross, blockModelIndex, blockOpaque, blockSolid } from "./tables";

test("the ids that saves store keep their meaning", () => {
  const { air, stone, water, crop, stairs, fruit_pear } = blockIds;
  expect([air, stone, water, crop, stairs, fruit_pear]).toEqual([0, 5, 9, 143, 186, 188]);
  const storedNames = blockDefs.slice(0, 189).map((def) => def.name);
  expect(fnv1a(storedNames.join())).toBe(1179786103);
});

test("tiles keep the layers that seed their painters", () => {
  expect(fnv1a(tileNames.join())).toBe(3182302065);
  expect(pineCardLayer).toBe(172);
  expect(blockDefs[blockIds.grass]).toMatchObject({ tTop: 1, tSide: 2, tBottom: 3, tEmit: -1 });
  expect(blockDefs[blockIds.tall_grass].tVar).toEqual([82, 82, 82, 168, 168, 168, 169, 82]);
  expect(blockDefs[blockIds.birch_leaves].tCard).toBe(171);
});

test.each([
  ["air", 0, 0, 0, 0],
  ["stone", 1, 1, 0, 0],
  ["tent", 1, 0, 0, 61],
  ["bbq", 0, 0, 1, 74],
  ["awning_rust", 1, 0, 0, 57],
  ["stairs", 1, 0, 0, 89],
] as const)("%s: solid %i, opaque %i, crossed %i, model %i", (name, ...expected) => {
  expect([blockSolid, blockOpaque, blockCross, blockModelIndex].map((table) => table[blockIds[name]])).toEqual(
    expected,
  );
});

test("a name from outside is a block only when the registry has it", () => {
  expect(["stone", "constructor", ""].map(isBlockName)).toEqual([true, false, false]);
});
