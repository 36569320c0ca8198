/*
 * Checks distance and pan for sounds around a listener at x = 4, z = 5.
 */
import { expect, test } from "vitest";
import { heardFrom } from "./hearing";

const north = 0;
const east = Math.PI / 2;

test.each([
  ["to the right of whoever looks north", north, 14, 5, 10, 0.9],
  ["to their left", north, -6, 5, 10, -0.9],
  ["ahead", north, 4, -5, 10, 0],
  ["to the right of whoever looks east", east, 4, 15, 10, 0.9],
  ["in the listener's place", east, 4, 5, 1, 0],
])("a sound %s", (_, yaw, x, z, dist, pan) => {
  // A full pan of 1 is clamped to 0.9. `closeTo` absorbs the rounding, as cos(pi / 2) is not quite
  // 0.
  expect(heardFrom({ pos: [4, 47, 5], yaw }, x, z)).toEqual({ dist, pan: expect.closeTo(pan) });
});
