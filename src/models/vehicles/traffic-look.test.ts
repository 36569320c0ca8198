/*
 * Pins the looks of three ids, because a change to the hashes or the lists can give citizens other
 * cars.
 */
import { expect, it } from "vitest";
import { hexToLinear } from "../../core/colour";
import { trafficCarLook } from "./traffic-look";

it.each([
  [0, "car_wagon", "#a3a8ad", 2.27],
  [5, "car_hatch", "#ddd3b8", 2.05],
  [20, "car_pickup", "#8e2b2b", 2.24],
])("gives citizen %i a %s painted %s", (id, kind, paint, half) => {
  expect(trafficCarLook(id)).toEqual({ kind, paint: hexToLinear(paint), half });
});
