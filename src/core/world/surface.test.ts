/*
 * Exercises the smooth ground on 32-cell worlds from `groundWorld`, checking corners, points,
 * footprints, water, rays and mesh output against worked values or brute-force sampling. A case
 * builds a world, writes blocks through `set` for the player or `gset` for generation and
 * builders, and reads the surface before or after `rebuildNaturalSurface`. Corners are cached on
 * first read, so whether a case reads before it writes decides if it also covers their
 * invalidation.
 */
import { describe, expect, it } from "vitest";
import { blockDefs, blockIds } from "../blocks/registry";
import { makeRng } from "../rng";
import { type Vec3, vecNormalize } from "../vec";
import {
  hasSurfaceColumn,
  isNaturalGround,
  naturalSurfaceHeight,
  surfaceCornerHeight,
  surfaceHeightUnder,
  surfaceWaterHeight,
  surfaceWaterLevel,
} from "./surface";
import {
  buildNaturalSurface,
  logSurfaceEdits,
  rebuildNaturalSurface,
  setGeneratedSurfaceColumn,
} from "./surface-build";
import { emitSurfaceTop, emitSurfaceWater, surfaceMapData } from "./surface-mesh";
import { raycastNaturalSurface } from "./surface-ray";
import { fillBox, groundWorld } from "./test-worlds";
import { World } from "./world";
import { playWorldAdapter } from "./writer";

const { brick, water, grass, asphalt } = blockIds;

const slope = (x: number) => 4 + x / 4;
/**
 * Heights stay within 4 and 12, so the surface, one higher, lies between 5 and 13.
 */
const hills = (x: number, z: number) => 8 + 2 * Math.sin(x * 1.3) + 2 * Math.cos(z * 0.9 + x);

/** The slope with water up to y = 5, which reaches the columns up to x = 3. */
function shore() {
  return groundWorld(slope, (world) => fillBox(world, [0, 5, 0], [3, 5, 31], water));
}

describe("the smooth ground", () => {
  it("runs through the real heights instead of the steps", () => {
    const world = groundWorld(slope);
    // Corner 10 averages columns 9 and 10 to 7.375 and corner 11 gives 7.625, hence 7.5 midway. At
    // the far corner the columns clamp to x = 31, so it is 11.75 + 1.
    expect([naturalSurfaceHeight(world, 10.5, 3.2), surfaceCornerHeight(world, 32, 32)]).toEqual([7.5, 12.75]);
    expect([naturalSurfaceHeight(world, -0.1, 3), surfaceCornerHeight(world, 33, 0)]).toEqual([null, null]);
    expect([5, 6, 7].map((y) => isNaturalGround(world, 10, y, 3))).toEqual([true, true, false]);
    expect(() => buildNaturalSurface(world, [1, 2])).toThrow("Natural height dimensions differ");
  });

  it("follows ground that generation cut or raised, and gives up over a cave or in a room", () => {
    const world = groundWorld(
      () => 4.5,
      (shaped) => {
        // Three columns square, so that all four corners of the middle column touch changed
        // columns only and no untouched neighbour blends into the mean.
        fillBox(shaped, [2, 3, 2], [4, 4, 4], 0);
        fillBox(shaped, [12, 5, 2], [14, 6, 4], blockIds.sand);
        shaped.gset(20, 1, 20, 0);
        shaped.markInside(25, 5, 7, 25, 1);
      },
    );
    // The half survives both changes: the top cells are now 2 and 6, and the surface lies at 2.5 +
    // 1 and 6.5 + 1.
    expect([naturalSurfaceHeight(world, 3.5, 3.5), naturalSurfaceHeight(world, 13.5, 3.5)]).toEqual([3.5, 7.5]);
    expect([20, 21, 25].map((at) => hasSurfaceColumn(world, at, at))).toEqual([false, true, false]);
  });

  it.each([
    ["a block on it", 5, brick, 5],
    ["a hole in it", 4, 0, 4],
    ["a tunnel under it", 2, 0, 5],
    ["a log on it", 5, blockIds.log, 5.5],
    ["a flower on it", 5, blockIds.flower_red, 5.5],
    ["a block above it", 6, brick, 5.5],
  ])("meets %s, also after a rebuild", (_, y, id, corner) => {
    const world = groundWorld(() => 4.5);
    const state = () => [hasSurfaceColumn(world, 15, 15), surfaceCornerHeight(world, 16, 16)];
    // Fills the corner cache before the write. Without this read the corner would first be
    // computed afterwards, and a missing invalidation would go unnoticed.
    state();
    world.recordEdits = true;
    world.set(15, y, 15, id);
    // A corner still at 5.5 means the column stayed smooth, and then `dirty[3]` must stay 0 too.
    // Otherwise only the changed column's block top counts.
    expect([...state(), world.dirty[3]]).toEqual([corner === 5.5, corner, corner === 5.5 ? 0 : 1]);
    rebuildNaturalSurface(world);
    expect(state()).toEqual([corner === 5.5, corner]);
  });

  it("keeps a builder's ground smooth until the player takes it over", () => {
    const world = groundWorld();
    world.recordEdits = true;
    logSurfaceEdits(world, playWorldAdapter(world)).gset(8, 5, 8, asphalt);
    expect(hasSurfaceColumn(world, 8, 8)).toBe(false);
    setGeneratedSurfaceColumn(world, 8, 8, 5, 5.4);
    rebuildNaturalSurface(world);
    // Three untouched columns at 5 and this one at 5.4 + 1 give 21.4 / 4 = 5.35.
    expect(surfaceCornerHeight(world, 8, 8)).toBeCloseTo(5.35);
    world.set(8, 5, 8, 0);
    // The blocks end up exactly as the builder left them, so only the record of who wrote them can
    // tell that the column is now the player's.
    world.set(8, 5, 8, asphalt);
    rebuildNaturalSurface(world);
    expect(hasSurfaceColumn(world, 8, 8)).toBe(false);
  });

  it("rebuilds the surface that a world with the same blocks and rooms would get, whatever is dug and filled", () => {
    const world = groundWorld(hills);
    const aboveGround = (world.naturalSurface?.base[25 + 5 * world.W] ?? 0) + 1;
    world.gset(25, aboveGround, 5, brick);
    rebuildNaturalSurface(world);
    // The rebuild in between sees the brick, so this removal checks that a covered column can
    // become smooth again.
    world.gset(25, aboveGround, 5, 0);
    const rng = makeRng(7);
    for (let i = 0; i < 3000; i++) {
      const write = rng.chance(0.5) ? "set" : "gset";
      world[write](rng.int(0, 5), rng.int(0, world.H - 1), rng.int(0, 5), rng.chance(0.7) ? brick : water);
    }
    world.markInside(20, 0, world.H - 1, 20, 1);
    const sameBlocks = new World(world.W, world.D, world.H);
    for (let y = 0; y < world.H; y++) sameBlocks.bareLayer(y).set(world.bareLayer(y));
    sameBlocks.markInside(20, 0, world.H - 1, 20, 1);
    sameBlocks.surfaceBlueprint = world.surfaceBlueprint;
    rebuildNaturalSurface(world);
    rebuildNaturalSurface(sameBlocks);
    // `stale` is left out of the comparison because it marks chunks touched along the way, which
    // differ between the two worlds.
    expect({ ...world.naturalSurface, stale: 0 }).toEqual({ ...sameBlocks.naturalSurface, stale: 0 });
    // Guards against an empty comparison: the digging must have produced varied `hollow` values.
    expect(new Set(world.naturalSurface?.hollow).size).toBeGreaterThan(5);
  });

  it("stays under the water, which laps over the first dry column", () => {
    const world = shore();
    // Column 4 is dry, but its corner at x = 4 is (5.68 + 6) / 2 = 5.84, below the water's 5.88,
    // so the water laps over it. Column 5 has no wet neighbour.
    expect([3, 4, 5].map((x) => surfaceWaterLevel(world, x, 9))).toEqual([5, 5, null]);
    // 5.88 rounds to 1505 steps of 1/256. Corner 5 finds water only in the wider ring of sixteen
    // columns, and corner 6 not even there.
    expect([4.5, 5, 6].map((x) => surfaceWaterHeight(world, x, 9))).toEqual([1505 / 256, 1505 / 256, null]);
    // Column 2 keeps its own 5.5, while column 3 would stand at 5.75 and is held down to 5.68
    // under the water.
    expect(surfaceCornerHeight(world, 3, 9)).toBeCloseTo((5.5 + 5.68) / 2);
    fillBox(world, [0, 5, 0], [3, 5, 31], 0);
    expect([surfaceWaterLevel(world, 3, 9), surfaceCornerHeight(world, 3, 9)]).toEqual([null, 5.625]);
  });

  it("holds a foot at the highest point under it", () => {
    const world = groundWorld(hills);
    const rng = makeRng(5);
    for (let i = 0; i < 60; i++) {
      const [x, z] = [rng.range(1, 31), rng.range(1, 31)];
      // Walks a 61 by 61 grid in steps of 0.01 over the default footprint of half width 0.3.
      const sample = (n: number) =>
        naturalSurfaceHeight(world, x - 0.3 + (n % 61) / 100, z - 0.3 + Math.floor(n / 61) / 100);
      const sampled = Math.max(...Array.from({ length: 61 * 61 }, (_, n) => sample(n) ?? 0));
      const above = (surfaceHeightUnder(world, x, z) ?? 0) - sampled;
      expect(above).toBeGreaterThan(-1e-9);
      // The grid can miss the true peak by a fraction of a step, so the exact answer may lie
      // slightly above the samples but not below them.
      expect(above).toBeLessThan(0.03);
    }
  });

  it("stops a ray where it first goes under", () => {
    const world = groundWorld(hills);
    const rng = makeRng(6);
    for (let i = 0; i < 100; i++) {
      // Starts above the highest ground. No ray runs flatter than one across per one down on
      // either axis, so it sinks the 9 to the lowest ground before leaving the world.
      const origin: Vec3 = [rng.range(12, 20), 14, rng.range(12, 20)];
      const dir = vecNormalize([rng.int(-2, 2), -2, rng.int(-2, 2)]);
      const clearance = (t: number) =>
        origin[1] + dir[1] * t - (naturalSurfaceHeight(world, origin[0] + dir[0] * t, origin[2] + dir[2] * t) ?? 0);
      // A miss becomes 0, where the clearance is at least 1, so the next check fails.
      const dist = raycastNaturalSurface(world, origin, dir, 40)?.dist ?? 0;
      expect(clearance(dist)).toBeCloseTo(0, 3);
      expect(Math.min(...Array.from({ length: 50 }, (_, n) => clearance((dist * n) / 50)))).toBeGreaterThan(0);
      expect(raycastNaturalSurface(world, origin, dir, dist - 0.01)).toBeNull();
    }
  });

  it("packs its quads and texels for the renderer", () => {
    const world = shore();
    const vertices: number[][] = [];
    const sink = { ensure() {}, push: (...bytes: number[]) => vertices.push(bytes) };
    expect([emitSurfaceTop(sink, world, 17, 18, 16, 16), emitSurfaceWater(sink, world, 17, 18, 16, 16)]).toEqual([
      true,
      false,
    ]);
    expect(emitSurfaceWater(sink, world, 1, 2, 0, 0)).toBe(true);
    const { tTop } = blockDefs[grass];
    // Corner (18, 19) relative to (16, 16) is 2 and 3. Its height 9.375 is split into 9 and 96 /
    // 256.
    expect(vertices[1]).toEqual([2, 9, 3, 89, tTop, 96, 9, 1]);
    // The dry column pushed no water, so the water's vertices follow the first four. Its height
    // 1505 / 256 splits into 5 and 225.
    expect(vertices[7]).toEqual([1, 5, 2, 89, blockDefs[water].tTop, 225, 11, 0]);
    expect([...surfaceMapData(world, 0, 32, 1, 1)]).toEqual([5, tTop + 1, Math.fround(5.88), 100]);
  });
});
