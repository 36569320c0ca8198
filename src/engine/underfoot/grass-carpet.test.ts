/*
 * Follows the grass from the ground to the screen: which cells can bear it, which blades a tile
 * gets, how many of them are drawn, and when the carpet builds and frees its tiles. The earlier
 * tests work on plain worlds and single tiles without any GL. The last one runs the whole carpet
 * on a fake GL, whose recorded calls and live objects stand for the work done and the memory held.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { groundWorld } from "../../core/world/test-worlds";
import type { World } from "../../core/world/world";
import { createTestGl } from "../gl/test-gl";
import { Renderer } from "../renderer/renderer";
import { GrassCarpet } from "./grass-carpet";
import { drawCount } from "./grass-drawing";
import { groundCell } from "./grass-ground";
import { BladeSower, GrassTile } from "./grass-tile";

/**
 * A blade is five floats. The tests read x and z from the first and third, the rank from the
 * fourth, and the height from twice the fraction of the fifth.
 */
function sow(world: World) {
  const tile = new GrassTile(8, 8);
  const floats = new BladeSower().sow(world, tile);
  const blades = Array.from({ length: tile.n }, (_, blade) => [...floats.subarray(5 * blade, 5 * blade + 5)]);
  return { tile, blades };
}

// The number is the height at which the block is put. The ground lies at 4, so 5 is right on top
// of it, 9 leaves air between, and 4 replaces the ground itself.
it.each([
  ["under a flower", 5, blockIds.flower_red, { y: 4, dry: false, roof: false }],
  ["under leaves", 9, blockIds.leaves, { y: 4, dry: false, roof: false }],
  ["under a glass roof", 9, blockIds.glass, { y: 4, dry: false, roof: true }],
  ["when dry", 4, blockIds.dry_grass, { y: 4, dry: true, roof: false }],
  ["under water", 5, blockIds.water, null],
  ["right under glass", 5, blockIds.glass, null],
  ["under a plank", 9, blockIds.planks, null],
])("finds the ground %s", (_name, y, id, ground) => {
  const world = groundWorld();
  world.set(9, y, 9, id);
  expect(groundCell(world, 9, 9)).toEqual(ground);
});

it("grows none in a room or on the world's rim", () => {
  const world = groundWorld();
  world.markInside(9, 5, 7, 9, 1);
  expect([groundCell(world, 9, 9), groundCell(world, 0, 9), groundCell(world, 9, 31)]).toEqual([null, null, null]);
});

describe("a tile", () => {
  // Ranks fall into 256 bins. `rankEnds[63]` is where bin 64 starts, so it counts the blades in
  // the lowest quarter of the ranks, about 1024 of 4096. Drawing a shorter run from the start thus
  // thins the whole tile evenly.
  it("holds its blades by rank, so that the first of them are an even share", () => {
    const { tile, blades } = sow(groundWorld());
    expect(tile.n).toBe(4096);
    const bins = blades.map((blade) => Math.floor(blade[3] * 256));
    expect(bins).toEqual([...bins].sort((a, b) => a - b));
    expect(tile.rankEnds[63]).toBe(bins.indexOf(64));
    expect(tile.rankEnds[63] / tile.n).toBeCloseTo(0.25, 1);
  });

  // The path fills x from 12 to 13. No blade stands within 0.1 of it, those just beyond are short,
  // and from 0.65 on they have full height. Comparing exact positions shows that a path only
  // removes or shortens blades.
  it("fades toward a path, and moves no blade for it", () => {
    const world = groundWorld();
    const before = new Set(sow(world).blades.map(([x, , z]) => `${x} ${z}`));
    for (let z = 8; z < 16; z++) world.set(12, 4, z, blockIds.coarse_dirt);
    const { blades } = sow(world);
    const heightsBetween = (x0: number, x1: number) =>
      blades.filter(([x]) => x > x0 && x < x1).map((blade) => 2 * (blade[4] % 1));
    expect(heightsBetween(11.901, 13.099)).toEqual([]);
    expect(Math.max(...heightsBetween(13.1, 13.2))).toBeLessThan(0.5);
    expect(Math.min(...heightsBetween(13.65, 16))).toBeCloseTo(0.998);
    expect(blades.every(([x, , z]) => before.has(`${x} ${z}`))).toBe(true);
  });

  // The precision of 1.3 digits allows the share to be off by about 0.025.
  it.each([
    { name: "at the eye", d: 0, share: 1 },
    { name: "half-way out", d: 10, share: 0.66 },
    { name: "at the edge", d: 20, share: 0 },
    { name: "in winter", d: 0, winter: 1, share: 0.55 },
    { name: "in thin snow", d: 0, snow: 1, snowDepth: 0.05, share: 0.4 },
    { name: "in deep snow", d: 0, snow: 1, snowDepth: 0.32, share: 0 },
    { name: "in deep snow under a roof", d: 0, snow: 1, snowDepth: 0.32, hasRoof: true, share: 1 },
  ])("draws $share of its blades $name", ({ d, winter = 0, snow = 0, snowDepth = 0, hasRoof = false, share }) => {
    const tile = Object.assign(sow(groundWorld()).tile, { d, hasRoof });
    const count = drawCount({ density: 1, radius: 20, winter }, tile, { snow, snowDepth });
    expect(count / tile.n).toBeCloseTo(share, 1.3);
  });
});

it("builds three tiles a frame, rebuilds only those of a changed chunk, and frees all for a new world", () => {
  const fake = createTestGl();
  const renderer = new Renderer(fake.canvas);
  const carpet = Object.assign(new GrassCarpet(renderer), { radius: 12 });
  const objectsBefore = fake.live.size;
  const world = groundWorld();
  // Building a tile uploads its blades once, by one call or the other, so the sum is the number of
  // tiles built in that frame.
  const uploadsOfAFrame = () => {
    fake.calls.length = 0;
    carpet.update(world, [16, 6, 16], true);
    return fake.argsOf("bufferData").length + fake.argsOf("bufferSubData").length;
  };
  // A radius of 12 around 16 reaches four by four tiles, which makes five frames of three and one
  // of a single tile. In the seventh nothing has changed, and the update returns early.
  expect(Array.from({ length: 7 }, uploadsOfAFrame)).toEqual([3, 3, 3, 3, 3, 1, 0]);
  // Four tiles touch the eye, eight lie 8 m off, and the corners are at 11.3, still inside the
  // radius.
  expect(carpet.want.map((tile) => Math.round(tile.d)).join()).toBe("0,0,0,0,8,8,8,8,8,8,8,8,11,11,11,11");

  // A chunk holds two by two tiles, so the rebuild takes two frames. All 16 stay in `want`
  // meanwhile, as stale tiles keep their old blades.
  renderer.chunkListeners[0](1, 0);
  expect([uploadsOfAFrame(), carpet.want.length, uploadsOfAFrame(), uploadsOfAFrame()]).toEqual([3, 16, 1, 0]);
  // The world is compared before `active` is looked at, so even an inactive update frees the old
  // world's tiles.
  carpet.update(groundWorld(), [16, 6, 16], false);
  expect([carpet.want.length, fake.live.size]).toEqual([0, objectsBefore]);
});
