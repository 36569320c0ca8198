/*
 * Checks that a two-metre step is cut to the reach, unless the height changes by more than a
 * storey.
 */
import { expect, test } from "vitest";
import { Strides } from "./strides";

test.each([
  ["a step aside takes some frames", 0, 0.1],
  ["another floor is reached at once", 3, 2],
])("%s", (_, up, metres) => {
  const strides = new Strides();
  strides.at(1, { x: 0, y: 0, z: 0 }, 1, 0.1, 1);
  const to = { x: 2, y: up, z: 0 };
  strides.steady(1, to, 0.1, 2);
  expect(to.x).toBe(metres);
});
