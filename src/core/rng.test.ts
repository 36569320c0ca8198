/*
 * Pins the generator's exact draws, the handing over of its state and the range of its whole
 * numbers.
 */
import { expect, test } from "vitest";
import { makeRng } from "./rng";

test.each([
  [1, [0.6270739405881613, 0.002735721180215478, 0.5274470399599522]],
  [0, [0.26642920868471265, 0.0003297457005828619, 0.2232720274478197]],
  [Number.NaN, [0.26642920868471265, 0.0003297457005828619, 0.2232720274478197]],
])("seed %d gives its known draws", (seed, draws) => {
  const rng = makeRng(seed);
  expect([rng(), rng(), rng()]).toEqual(draws);
});

test("a saved state continues the sequence in another generator", () => {
  const first = makeRng(0xf000_0000);
  first.gauss();
  const second = makeRng(0);
  // The seed lies above 2 ** 31, where a signed 32-bit reading would be negative.
  expect(first.state()).toBeGreaterThan(0);
  second.setState(first.state());
  // Both sides make the same calls in the same order, so they stay in step.
  expect([second.gauss(), second.int(1, 6), second()]).toEqual([first.gauss(), first.int(1, 6), first()]);
});

test("whole numbers reach both ends and nothing beyond", () => {
  const rng = makeRng(7);
  expect(new Set(Array.from({ length: 200 }, () => rng.int(-1, 2)))).toEqual(new Set([-1, 0, 1, 2]));
});
