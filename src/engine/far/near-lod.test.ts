/*
 * Checks distant cells, the mesh of a whole tile and the queue that rebuilds tiles, on small
 * worlds made for each case. A mesh is made by running a tile job to its end and is then taken
 * apart into triangles, so that the tests can judge it by area, facing and height instead of by
 * vertex order. The queue tests stop the clock and limit work or uploads, which makes the point
 * where a call breaks off exact.
 */
import { isDeepStrictEqual } from "node:util";
import { describe, expect, it } from "vitest";
import type { FarMesh, LodBudget } from "../../api/renderer";
import { blockDefs, blockIds } from "../../core/blocks/registry";
import { roundedFlowerBlocks } from "../../core/blocks/sets";
import { type Vec3, vecCross, vecDot, vecSub } from "../../core/vec";
import { buildNaturalSurface } from "../../core/world/surface-build";
import { World } from "../../core/world/world";
import { lodCell } from "./lod-cell";
import { LodTileJob } from "./lod-tile";
import { NearLodBuilder } from "./near-lod-builder";

type Ground = (x: number, z: number) => number;

/** Grass of the given height, with water up to y = 4 over it. `change` runs before the ground is smoothed. */
function meadow(size: number, ground: Ground, smooth = true, change?: (world: World) => void): World {
  const world = new World(size, size, 32);
  const heights = Float32Array.from(world.height, (_, column) => ground(column % size, Math.floor(column / size)));
  heights.forEach((height, column) => {
    // Ground 2 gives grass at y = 0 to 2 and water at 3 and 4. Ground 8.25 gives grass up to 8,
    // and only `heights` keeps the fraction.
    for (let y = 0; y <= Math.max(height, 4); y++) {
      world.gset(column % size, y, Math.floor(column / size), y <= height ? blockIds.grass : blockIds.water);
    }
  });
  change?.(world);
  world.recomputeHeights();
  // The smoothing is given the bare ground, so a block that `change` set stands on the surface and
  // does not bend these heights.
  if (smooth) buildNaturalSurface(world, heights);
  return world;
}

function meshOf(world: World): FarMesh {
  const job = new LodTileJob(world, 0, 0);
  for (;;) {
    const mesh = job.advance();
    if (mesh) return mesh;
  }
}

function trianglesOf({ positions, normals, colors, indices }: FarMesh) {
  const triple = (list: ArrayLike<number>, at: number): Vec3 => [list[at * 3], list[at * 3 + 1], list[at * 3 + 2]];
  return Array.from({ length: indices.length / 3 }, (_, triangle) => {
    const first = indices[triangle * 3];
    const points = [0, 1, 2].map((corner) => triple(positions, indices[triangle * 3 + corner]));
    // Left unnormalised: its length is twice the triangle's area, and its y part is twice the area
    // seen from above.
    const facing = vecCross(vecSub(points[1], points[0]), vecSub(points[2], points[0]));
    return { points, facing, normal: triple(normals, first), alpha: colors[first * 4 + 3] };
  });
}

describe("a distant cell", () => {
  const slope: Ground = (x) => 8 + x / 4;

  it("follows smooth ground, and is drawn column by column where something else stands on it", () => {
    const world = meadow(16, slope, true, (raw) => raw.gset(9, 11, 5, blockIds.brick));
    // The corner at x = 4 lies between columns with ground 8.75 and 9; their mean is 8.875, and
    // the surface is expected one higher. At x = 8 the same sum gives 10.875.
    expect(lodCell(world, 1, 1)).toMatchObject({ heights: [9.875, 10.875, 10.875, 9.875], detail: null });
    expect(lodCell(world, 2, 1)?.detail).toHaveLength(16);
    expect(lodCell(world, 4, 0)).toBeNull();
  });

  it("is water from half of its columns on", () => {
    // The first cell has 8 of its 16 columns under water, just enough. The second has 4 at x = 0
    // and 3 at x = 1, so 7, and stays land.
    const world = meadow(8, (x, z) => (x < 2 && (z < 7 || x === 0) ? 2 : 6), false);
    expect(lodCell(world, 0, 0)).toMatchObject({ water: true, h: 4 });
    expect(lodCell(world, 0, 1)).toMatchObject({ water: false, h: 6 });
  });

  it("looks through a standing log, unless the player put it there", () => {
    const world = meadow(
      8,
      () => 8,
      true,
      (raw) => raw.gset(1, 9, 1, blockIds.log),
    );
    expect(lodCell(world, 0, 0)?.detail).toBeNull();
    // The same log stands there in both halves of the test; only the entry in `edits` makes the
    // column count.
    world.edits.set(world.idx(1, 9, 1), blockIds.log);
    expect(lodCell(world, 0, 0)?.detail?.[5]).toMatchObject({ x: 1, z: 1, y: 9, id: blockIds.log });
  });
});

describe("a distant tile", () => {
  it("covers its ground exactly once and faces outward, across shores, slopes and buildings", () => {
    // The ground rises from 2 to about 11 and so crosses the water at 4. As 22 is no multiple of
    // the 4 m cell, the last cells reach past the world, yet the area must still come out at 22 *
    // 22.
    const world = meadow(
      22,
      (x, z) => 2 + x / 3 + z / 9,
      true,
      (raw) => {
        for (let y = 8; y < 14; y++) raw.gset(17, y, 9, blockIds.brick);
      },
    );
    const triangles = trianglesOf(meshOf(world));
    expect(triangles.filter(({ facing, normal }) => vecDot(facing, normal) < 0)).toEqual([]);
    // Walls have no y part and add nothing, and a slope counts by the ground it covers, so a hole
    // or an overlap changes the sum.
    const area = (alpha: number) =>
      triangles.reduce((sum, triangle) => sum + (triangle.alpha === alpha ? triangle.facing[1] / 2 : 0), 0);
    const wet = world.naturalSurface?.water.filter((level) => level >= 0).length ?? 0;
    expect(area(255)).toBeCloseTo(22 * 22 - wet);
    // More than the wet columns is allowed, because water also laps over the land columns at the
    // shore.
    expect(area(0)).toBeGreaterThanOrEqual(wet);
    expect(triangles.some(({ points, facing }) => facing[0] > 0 && points.some(([x, y]) => x === 18 && y > 13))).toBe(
      true,
    );
  });

  it("closes a step with a skirt down to the lower cell, and hangs 6 m at the rim", () => {
    const triangles = trianglesOf(meshOf(meadow(8, (x) => (x < 4 ? 12 : 9), false)));
    const heightsFacingEastAt = (x: number) => {
      const skirts = triangles.filter(({ facing, points }) => facing[0] > 0 && points[0][0] === x);
      return new Set(skirts.flatMap(({ points }) => points.map((point) => point[1].toFixed(2))));
    };
    expect(heightsFacingEastAt(4)).toEqual(new Set(["9.88", "12.88"]));
    // At the rim there is no neighbour to measure against, so the foot is 9.88 - 6 = 3.88.
    expect(heightsFacingEastAt(8)).toEqual(new Set(["3.88", "9.88"]));
  });

  it("leaves no gap in the wall of a flat cell beside a detailed one", () => {
    const world = meadow(
      8,
      () => 8,
      true,
      (raw) => {
        for (let y = 9; y < 20; y++) {
          // The first cell is bricked all over up to y = 19. The one beside it has ground at x = 4
          // and 5 but brick at 6 and 7, so a wall reaching only to its mean height would end above
          // the ground.
          for (let z = 0; z < 4; z++) for (const x of [0, 1, 2, 3, 6, 7]) raw.gset(x, y, z, blockIds.brick);
        }
      },
    );
    const wall = trianglesOf(meshOf(world)).filter(({ facing, points }) => facing[0] > 0 && points[0][0] === 4);
    expect(Math.min(...wall.flatMap(({ points }) => points.map(([, y]) => y)))).toBeLessThanOrEqual(9);
  });

  it("merges the leaves of four cells into one outward cone of the commoner kind", () => {
    const world = meadow(
      8,
      () => 8,
      true,
      (raw) => {
        for (let z = 1; z < 7; z++) {
          for (let x = 1; x < 6; x++) raw.gset(x, 15, z, x < 4 ? blockIds.pine_leaves : blockIds.leaves);
        }
      },
    );
    const cone = trianglesOf(meshOf(world)).filter(({ alpha }) => alpha !== 255);
    // There are 18 pine leaves against 12 of the other kind. The ground is dry and has alpha 255,
    // so whatever the filter leaves is the crown.
    expect(cone.map(({ alpha }) => alpha)).toEqual(new Array(32).fill(254));
    // The leaves fill x from 1 to 6 and z from 1 to 7, so this point lies on the axis at 3.5, 4,
    // and each triangle must face away from it.
    expect(cone.every(({ points, facing }) => vecDot(facing, vecSub(points[0], [3.5, 15.3, 4])) > 0)).toBe(true);
    expect(Math.max(...cone.flatMap(({ points }) => points.map(([x]) => x)))).toBeGreaterThan(5.8);
  });
});

it("is told of each block that a distant tile shows, and of no flower", () => {
  const world = meadow(8, () => 8);
  let told = false;
  world.onDirtyColumn = (_x, _z, fromAfar) => {
    told ||= fromAfar;
  };
  // Each call makes a job with its own writer, so the later meshes cannot overwrite this one.
  const before = meshOf(world);
  const wrong = blockDefs.filter(({ id }) => {
    told = false;
    world.set(3, 11, 3, id);
    const shows = !isDeepStrictEqual(meshOf(world), before);
    // A block that shows must be told of. One that does not show may be told of needlessly, unless
    // it is a rounded flower.
    const wrong = shows ? !told : told && roundedFlowerBlocks[id];
    world.set(3, 11, 3, blockIds.air);
    return wrong;
  });
  expect(wrong).toEqual([]);
});

describe("NearLodBuilder", () => {
  // With the clock standing still the time limit is never reached, so only the limits a test sets
  // itself can end a call.
  const plenty = { now: () => 0, maxWork: 1e6, maxUploads: 99, maxUploadBytes: 1e9 };

  /** Four tiles. `step` answers the tiles that one call delivered. */
  function setUp(smooth = false) {
    const builder = new NearLodBuilder(meadow(128, () => 6, smooth));
    const step = (budget: LodBudget = {}) => {
      const delivered: number[] = [];
      builder.step((key) => delivered.push(key), { ...plenty, ...budget });
      return delivered;
    };
    return { builder, step };
  }

  // Keys are tx + 2 tz. Column 63 is within one cell of the edge at 64, so its sides reach tiles 1
  // and 2; tile 3 is reached only by the diagonal, which counts on smooth ground. The column's own
  // tile is marked first, hence [1, 0] for x = 64.
  it.each([
    [16, 16, false, [0]],
    [64, 10, false, [1, 0]],
    [63, 63, false, [0, 1, 2]],
    [63, 63, true, [0, 1, 2, 3]],
  ])("rebuilds the tiles in which the column %i, %i shows (smooth ground: %s)", (x, z, smooth, tiles) => {
    const { builder, step } = setUp(smooth);
    step();
    builder.markColumn(x, z);
    expect(step()).toEqual(tiles);
  });

  it("keeps a waiting tile's place, and starts a changed one again at the back", () => {
    const { builder, step } = setUp();
    // A full tile takes 18 * 18 = 324 steps to sum up its cells with their border and 16 * 16 =
    // 256 to draw them, 580 in all. This stops one short.
    expect(step({ maxWork: 579 })).toEqual([]);
    builder.markTile(1, 0);
    // Tile 0 is under way, so its job is dropped and it joins the queue behind 3, while tile 1 was
    // still waiting and stays in front.
    builder.markTile(0, 0);
    expect(step({ maxWork: 580 })).toEqual([1]);
    expect(step()).toEqual([2, 3, 0]);
  });

  it("delivers one tile a call when each is larger than the upload budget", () => {
    const { builder, step } = setUp();
    expect(step({ maxUploads: 0 })).toEqual([]);
    expect([step({ maxUploadBytes: 10 }), step({ maxUploadBytes: 10 })]).toEqual([[0], [1]]);
    // After delivering tile 1 the call went on to finish tile 2, which waits for the next budget.
    // It counts as pending together with tile 3.
    expect(builder.lastStats).toMatchObject({ uploads: 1, pending: 2 });
  });
});
