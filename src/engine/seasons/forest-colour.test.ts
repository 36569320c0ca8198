/*
 * Samples forestColour at a few year positions, to pin its summer switch and its seasonal trend.
 */
import { expect, test } from "vitest";
import { forestColour } from "./forest-colour";

test("the woods are untinted in summer, and meet summer without a jump", () => {
  // The last number is the weight: 0 leaves summer green untouched.
  expect(forestColour(1.5)).toEqual([1, 1, 1, 0]);
  expect(forestColour(0.9)).toEqual([...[1, 1, 1].map((factor) => expect.closeTo(factor, 1)), 1]);
});

test("they redden in autumn and lose their green in winter", () => {
  const [autumnRed] = forestColour(2.6);
  const [, winterGreen] = forestColour(3.4);
  expect(autumnRed).toBeGreaterThan(2);
  expect(winterGreen).toBeLessThan(0.5);
});
