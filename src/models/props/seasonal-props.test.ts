/*
 * These tests build the meshes, flatten them to plain points and measure those points against the
 * layout's numbers. `pointsOf` pairs each vertex's position with its part, so a test can single
 * out the glowing glass or the points in a given space.
 */
import { expect, it } from "vitest";
import { iceShantyLayout } from "../../core/fish/winter-layout";
import type { MeshData } from "../../core/model-mesh";
import type { Vec3 } from "../../core/vec";
import { listOf } from "../kit/outlines";
import { modelParts } from "../kit/parts";
import { buildRinkLights } from "./seasonal/rink";
import { buildRinkSnowBank } from "./seasonal/snow";
import { seasonalPropModels } from "./seasonal-props";

function pointsOf({ p, part }: MeshData) {
  return listOf(p.length / 3, (at) => ({ x: p[3 * at], y: p[3 * at + 1], z: p[3 * at + 2], part: part[4 * at] }));
}

it("hangs 15 bulbs between posts 8 m apart, the middle one 0.49 m lower, where its light is", () => {
  const posts = [-4, 4].map((x): Vec3 => [x, 0, 0]);
  const glass = pointsOf(buildRinkLights(posts, [[0, 1]])).filter(({ part }) => part === modelParts.glow);
  // Doubling x gives bulbs 0.5 m apart neighbouring whole numbers, and a bulb is narrow enough for
  // its points to round to the same one.
  expect(new Set(glass.map(({ x }) => Math.round(2 * x))).size).toBe(15);
  const middle = glass.filter(({ x }) => Math.abs(x) < 0.1).map(({ y }) => y);
  expect((Math.min(...middle) + Math.max(...middle)) / 2).toBeCloseTo(2.45 - 0.49);
});

it("leaves a gap in the snow bank at the entrance only", () => {
  const raised = pointsOf(buildRinkSnowBank(8, 8, -Math.PI / 2)).filter(({ y }) => y > 0);
  // Angles are taken from -z, which is where the gap angle of -π/2 points.
  const fromEntrance = raised.map(({ x, z }) => Math.abs(Math.atan2(x, -z)));
  expect(Math.min(...fromEntrance)).toBeGreaterThan(0.14);
  expect(Math.min(...fromEntrance)).toBeLessThan(0.3);
});

it("keeps the shanty's doorway clear", () => {
  const { door, doorH, d } = iceShantyLayout;
  const inTheWay = pointsOf(seasonalPropModels.ice_shanty()).filter(
    ({ x, y, z }) => x > door[0] + 0.03 && x < door[1] - 0.01 && y < doorH - 0.01 && y > 0.07 && z > d - 0.1,
  );
  expect(inTheWay).toEqual([]);
});
