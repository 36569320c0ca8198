/*
 * Checks the coast distance, the high country's border and the wild regions at chosen world
 * points.
 */
import { expect, it } from "vitest";
import { highCountry, shoreDistance, wildRegion } from "./layout";

// The coast's corner is rounded about (860, 860) with radius 110, so (740, 700) gives max(-120,
// -160) - 110 = -230.
it.each([
  [970, 500, 0],
  [500, 980, 10],
  [860 + 110 / Math.SQRT2, 860 + 110 / Math.SQRT2, 0],
  [740, 700, -230],
])("(%d, %d) lies %d m out to sea", (x, z, distance) => {
  expect(shoreDistance(x, z)).toBeCloseTo(distance);
});

it("ends the high country at the valley's west and north edge", () => {
  expect([highCountry(321, 900), highCountry(900, 343), highCountry(322, 344)]).toEqual([true, true, false]);
});

// The tamarack and beaver points also lie in the high country, so these rows fail if that is
// tested first.
it.each([
  [150, 606, "tamarack"],
  [298, 764, "beaver"],
  [300, 400, "ridge"],
  [700, 200, "eastrange"],
  [700, 950, "marsh"],
  [500, 960, "beach"],
  [600, 600, null],
])("names (%d, %d) %s", (x, z, region) => {
  expect(wildRegion(x, z)).toBe(region);
});
