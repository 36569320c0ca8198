import { describe, expect, it } from "vitest";
import { pointAlongPath, projectOnSegment } from "../../core/geometry";
import { lerp } from "../../core/math";
import { makeRng } from "../../core/rng";
import { creeks, farmPond, outflowRiver } from "../../core/valley/layout";
import { terrainZones } from "../../core/valley/zones";
import { roadDistance, roadSegments } from "./road-distance";
import { makeSimplexNoise, noiseBound } from "./simplex";
import { makeTerrain } from "./terrain";

it("keeps its noise within the bound that lets stages skip it", () => {
  const noise = makeSimplexNoise(3);
  const rng = makeRng(1);
  let largest = 0;
  for (let i = 0; i < 200_000; i++)
    largest = Math.max(largest, Math.abs(noise.n2(rng.range(-99, 99), rng.range(-99, 99))));
  expect(largest).toBeGreaterThan(0.99);
  expect(largest).toBeLessThan(noiseBound);
});

it("finds the same road through its patches as by measuring every segment", () => {
  const rng = makeRng(2);
  for (let i = 0; i < 2000; i++) {
    const x = rng.range(-50, 1074);
    const z = rng.range(-50, 1074);
    const { d2, t, level0, level1 } = roadSegments
      .map((road) => ({ ...road, ...projectOnSegment(x, z, road.x0, road.z0, road.x1, road.z1) }))
      .reduce((best, road) => (road.d2 < best.d2 ? road : best));
    expect(roadDistance(x, z)).toEqual({
      roadDistance: expect.closeTo(Math.sqrt(d2), 9),
      roadLevel: expect.closeTo(lerp(level0, level1, t), 9),
    });
  }
});

describe.each([1, 42, 2147483647])("the terrain of seed %d", (seed) => {
  const terrain = makeTerrain(seed);

  // biome-ignore format: table
  it.each([
    ["the sea", 1010, 500, { water: true, waterLevel: 40, zone: terrainZones.none }],
    ["the town lake", 566, 628, { water: true, waterLevel: 40 }],
    ["the farm pond", farmPond.cx, farmPond.cz, { water: true, waterLevel: 45 }],
    ["the alpine lake", 150, 606, { water: true, waterLevel: 80, zone: terrainZones.alpineLake }],
    ["the beaver pond", 296, 762, { water: true, waterLevel: 57, zone: terrainZones.beaverPond }],
    ["the town", 560, 480, { h: 46, water: false, waterLevel: 40, mesa: 0 }],
    ["the west pass", 0, 548, { h: 90, rd: 0, rl: 90 }],
  ])("has %s in its place", (_, x, z, shape) => {
    expect(terrain.shape(x, z)).toMatchObject(shape);
  });

  it("levels the floor of the old mine", () => {
    const corners = [
      terrain.shape(158, 672),
      terrain.shape(199, 672),
      terrain.shape(158, 703),
      terrain.shape(199, 703),
    ];
    expect(corners.map((shape) => Math.floor(shape.h))).toEqual([77, 77, 77, 77]);
  });

  it("lets the creeks run only downhill", () => {
    // Below the beaver pond, whose dam holds the first creek above its own bed.
    for (const points of [creeks[0].points.slice(8), creeks[1].points]) {
      const shapes = Array.from({ length: 200 }, (_, i) => {
        const [x, z] = pointAlongPath(points, i / 199);
        return terrain.shape(x, z);
      });
      expect(shapes.every((shape) => shape.water)).toBe(true);
      const levels = shapes.map((shape) => shape.waterLevel);
      expect(levels).toEqual([...levels].sort((a, b) => b - a));
    }
  });

  it("leaves the river's mouth open", () => {
    for (let step = 0; step <= 200; step++) {
      const [x, z] = pointAlongPath(outflowRiver.points.slice(-3), step / 200);
      expect(terrain.shape(x, z).h).toBeLessThan(39);
    }
  });

  it("answers the same in any order, also far outside the grid", () => {
    const rng = makeRng(seed);
    const points = Array.from({ length: 400 }, (_, i) => {
      const reach = i % 2 === 0 ? 0 : 4000;
      return [rng.range(-reach, 1024 + reach), rng.range(-reach, 1024 + reach)];
    });
    const forward = points.map(([x, z]) => terrain.shape(x, z));
    const backward = [...points].reverse().map(([x, z]) => terrain.shape(x, z));
    expect(backward.reverse()).toEqual(forward);
    expect(forward.every((shape) => shape.h >= 2 && shape.h <= 118)).toBe(true);
    expect(forward.map((shape) => [shape.cs, shape.mesa])).toEqual(
      points.map(([x, z]) => [terrain.coast(x, z), terrain.mesaAmount(x, z)]),
    );
  });
});
