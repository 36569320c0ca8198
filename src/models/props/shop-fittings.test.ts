/*
 * Fills shelves and builds bookcases from seeded randomness, then checks that the contents keep
 * within their compartment and that the same model comes out alike each time.
 */
import { expect, test } from "vitest";
import { ModelMesh } from "../../core/model-mesh";
import { meshBounds } from "../kit/test-meshes";
import { parkMillerRng } from "../kit/variety";
import { fillShelf } from "./fittings/book-rows";
import { caseShelves } from "./fittings/bookcases";
import { shopFittingModels } from "./shop-fittings";

test("books and ornaments stay between a compartment's sides and under its top", () => {
  const [, { floor, height }] = caseShelves(1);
  // Pins the second compartment's size first, since the limits below are computed from it.
  expect([floor, height]).toEqual([expect.closeTo(0.5015, 6), expect.closeTo(0.3635, 6)]);
  const random = parkMillerRng(77);
  // One stream runs through all 200 fillings, so each differs. The comparisons are strict: merely
  // touching a side fails.
  for (let run = 0; run < 200; run++) {
    const mesh = new ModelMesh();
    fillShelf({ mesh, random, x0: -0.441, x1: 0.441, floor, height, back: 0, front: 0.4 });
    const { low, high } = meshBounds(mesh);
    expect(low[0]).toBeGreaterThan(-0.441);
    expect(high[0]).toBeLessThan(0.441);
    expect(high[1]).toBeLessThan(floor + height);
    expect(low[2]).toBeGreaterThan(0);
  }
});

test("a bookcase holds the same books every time, and another filling holds others", () => {
  const { bookcase2_0: first, bookcase2_1: second } = shopFittingModels;
  expect(first().c).toEqual(first().c);
  expect(first().c).not.toEqual(second().c);
});
