/*
 * Checks planRoute and outingProgress: where a route leaves the door and meets the sidewalk, when
 * there is none, and how a walker's place and speed follow from the hours gone by.
 */
import { expect, test } from "vitest";
import { fixedBuilding } from "../../../core/valley/buildings";
import { lotDef } from "../../../core/valley/lots";
import { nearestRoadPoint } from "../../../core/valley/routing";
import { outingProgress, planRoute } from "./routes";

test("a walk leaves the door for the sidewalk, and there is none far from a road", () => {
  const { door } = fixedBuilding("home_1");
  const route = planRoute(7, "dog", door);
  expect(route?.pts[0]).toEqual(door);
  // d2 is a squared distance, hence the root. An end of the line has no corner to mitre, so its
  // offset is exactly sidewalkOffset.
  expect(Math.sqrt(nearestRoadPoint(route?.pts[1][0] ?? 0, route?.pts[1][1] ?? 0).d2)).toBeCloseTo(3.4);
  expect(planRoute(7, "dog", [-200, -200])).toBeNull();
});

test("a dog is walked between the houses where the door faces away from the road", () => {
  const { door } = lotDef("sh_h488");
  const [, turn, sidewalk] = planRoute(7, "dog", door)?.pts ?? [];
  const { z1 } = lotDef("sh_h476");
  expect([turn, sidewalk].map(([, z]) => z > z1 && z < lotDef("sh_h488").z0)).toEqual([true, true]);
});

test.each([
  [0.23, { metres: expect.closeTo(50), back: false, standing: false }],
  [0.5, { metres: 100, back: false, standing: true }],
  [0.77, { metres: expect.closeTo(50), back: true, standing: false }],
  [1, { back: true, standing: true }],
])("a route too long for the least pace still fits the outing: after %d h", (hours, progress) => {
  // Out and back is 200 m in 0.92 h, about 217 m an hour against the least pace of 51. Each way
  // takes 0.46 h, which leaves a pause from 0.46 to 0.54.
  expect(outingProgress({ kind: "dog", t0: 0, t1: 1 }, 100, hours)).toMatchObject(progress);
});

test("nobody jogs faster than people run, however long the route", () => {
  expect(outingProgress({ kind: "jog", t0: 0, t1: 0.5 }, 80, 0.1).speed).toBe(5);
});
