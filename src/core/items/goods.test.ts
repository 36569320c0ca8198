/*
 * Pins the size of the built catalogue and the buyers of a few sample goods.
 */
import { expect, test } from "vitest";
import { extraCraftedKeys, goodsCatalog, resellableInputKeys } from "./goods";

test("the tables join into one catalogue with no key twice", () => {
  // Of the 170, produce, inputs and resources give 10 + 25 + 5. A key in two tables would
  // overwrite itself and lower the total.
  expect([Object.keys(goodsCatalog).length, extraCraftedKeys.length, resellableInputKeys.length]).toEqual([
    170, 103, 18,
  ]);
  // An object with a prototype would find the inherited function here.
  expect(goodsCatalog.constructor).toBeUndefined();
});

test.each([
  ["bread", { buyers: ["lot:bakery", "firm:restaurant", "firm:diner", "firm:supermarket"], food: true }],
  ["carrot_cake", { buyers: ["lot:cafe", "lot:bakery", "firm:diner", "firm:restaurant", "firm:supermarket"] }],
  ["tin_can", { buyers: ["lot:recycling"], trash: 0.1 }],
  ["old_boot", { buyers: [], trash: 0.5 }],
  ["axe", { resell: ["lot:hardware", "firm:westridge", "firm:supermarket"] }],
])("the supermarket is the last to be asked, and never for junk: %s", (key, good) => {
  // Only the named fields are compared, but a buyer list must match in full and in order.
  expect(goodsCatalog[key]).toMatchObject(good);
});
