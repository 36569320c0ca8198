/*
 * Checks the distant land on a made-up coast whose height functions are simple enough to give
 * exact answers. One mesh serves the first two tests, which only read it: one adds up its ground
 * area, the other reads heights and alphas back from its vertices. The remaining tests call the
 * colour and region functions directly, with hand-made input.
 */
import { describe, expect, it } from "vitest";
import type { FarMesh } from "../../api/renderer";
import { buildFarMesh, type FarTerrain, farColor } from "./far-mesh";
import { FarMeshWriter, straightUp } from "./far-mesh-writer";
import { splitFarRegions } from "./far-regions";

/** Wooded land at 50 m in the west, sea from x = 512 on. */
const coast: FarTerrain = {
  natural: (x) => (x < 512 ? 50 : 30),
  shape: (x) => ({ h: 50, water: x >= 512, waterLevel: 40, rd: 0, rl: 0, cs: 0, mesa: 0, zone: 0 }),
  mesaAmount: () => 0,
  N: { fbm: () => 1, n2: () => 0, ridged: () => 0 },
};

/** The signed area of a triangle seen from above. */
function groundArea({ positions, indices }: FarMesh, first: number): number {
  const [a, b, c] = [0, 1, 2].map((corner) => indices[first + corner] * 3);
  // The upward part of the cross product of two edges, so a triangle that faces down lowers the
  // sum.
  const across = (positions[b + 2] - positions[a + 2]) * (positions[c] - positions[a]);
  return (across - (positions[b] - positions[a]) * (positions[c + 2] - positions[a + 2])) / 2;
}

describe("the far mesh", () => {
  const mesh = buildFarMesh(coast, 1);

  it("covers everything around the valley with upward triangles, and nothing of the valley", () => {
    let area = 0;
    for (let first = 0; first < mesh.indices.length; first += 3) area += groundArea(mesh, first);
    // Each hole shrinks to whole cells: the 12 m grid starts at -1600, its first line inside -252
    // is -244, and 1024 + 2 * 244 = 1512. Overlaps count twice.
    const rings = 1536 ** 2 - 1024 ** 2 + (4224 ** 2 - 1512 ** 2) + (11424 ** 2 - 4128 ** 2);
    expect(area).toBe(rings);
  });

  it("marks water and forest for the shader", () => {
    const kinds = new Set<string>();
    for (let vertex = 0; vertex < mesh.positions.length / 3; vertex++) {
      const x = mesh.positions[vertex * 3];
      // Beside the shore the 4 m ring falls 12 m over 8 m, and a slope of 1.5 gives rock instead
      // of forest.
      if (Math.abs(x - 512) > 100)
        kinds.add(`${mesh.positions[vertex * 3 + 1].toFixed(2)} ${mesh.colors[vertex * 4 + 3]}`);
    }
    expect([...kinds].sort()).toEqual(["40.88 0", "51.00 213"]);
  });

  // biome-ignore format: table
  it.each([
    ["sea", 40.2, 0, 0, 1, null],
    ["snow", 136, 1, 2, 1, [236, 240, 244]],
    ["a mesa's top", 134, 0.4, 0.4, 1, [176, 110, 60]],
    ["a mesa's cliff", 76, 0.4, 0.5, 1, [110, 74, 51]],
    ["a steep shore", 41, 0, 1.2, 1, [120, 120, 118]],
    ["a beach", 41.5, 0, 0, 1, [214, 204, 160]],
    ["upland", 79, 0, 0, 0.56, [78, 98, 56]],
  ])("colours %s", (_name, height, mesa, slope, moisture, colour) => {
    // Snow at 0.5 puts the snow line at 135, between the rows for 136 and 134.
    expect(farColor(height, mesa, slope, moisture, 0.5)).toEqual(colour);
  });

  it("groups triangles into regions, which are larger far from the valley", () => {
    const writer = new FarMeshWriter();
    for (const x of [-300, -200, -310]) {
      const corner = (dx: number, dz: number) => writer.vertex(x + dx, 50 + dz, 600 + dz, [0, 0, 0], 255, straightUp);
      writer.triangle(corner(0, 0), corner(0, 2), corner(2, 0));
    }
    // The first and third triangles lie more than 256 m outside the valley and share a 1024 m
    // region, so the third moves up beside the first.
    const { regions, indices } = splitFarRegions(writer.finish());
    expect([...indices]).toEqual([0, 1, 2, 6, 7, 8, 3, 4, 5]);
    expect(regions).toMatchObject([
      { size: 1024, offset: 0, count: 6, x0: -310, x1: -298, minY: 50, maxY: 52, z0: 600, z1: 602 },
      { size: 512, offset: 6, count: 3, x0: -200, x1: -198 },
    ]);
  });
});
