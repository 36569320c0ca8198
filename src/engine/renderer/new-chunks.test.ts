import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { fillBox } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";
import { createTestGl } from "../gl/test-gl";
import { Renderer } from "./renderer";

/** A plain of 20 x 20 chunks under a low sun in the east, with a tower, seen from its middle toward the west. */
function setUp() {
  const renderer = new Renderer(createTestGl().canvas);
  const world = new World(320, 320, 64);
  fillBox(world, [0, 0, 0], [319, 3, 319], blockIds.stone);
  fillBox(world, [200, 4, 160], [203, 40, 163], blockIds.stone);
  world.recomputeHeights();
  const aim = (x: number, yaw: number) => {
    renderer.viewDist = 100;
    renderer.setCamera([x, 6, 160], yaw, 0, 1);
    renderer.computeShadow([x, 4, 160], [0.9, 0.43, 0], 150);
  };
  const mesh = (timeMs: number) => renderer.meshNewChunks(world, timeMs, [160, 0, 160]);
  const has = (x: number, z: number) => renderer.chunks.has(world.chunkOf(x, z));
  const [west, east] = [-Math.PI / 2, Math.PI / 2];
  return { renderer, world, aim, mesh, has, west, east };
}

describe("a new valley's chunks", () => {
  it("are meshed at once close by, and the view ends where the first in sight is missing", () => {
    const { renderer, aim, mesh, has, west } = setUp();
    aim(160, west);
    expect(mesh(0)).toBeGreaterThan(0);
    expect([has(150, 160), has(130, 160), has(80, 160), has(200, 160)]).toEqual([true, true, false, false]);
    expect(renderer.viewDist).toBeGreaterThanOrEqual(40);
    expect(renderer.viewDist).toBeLessThan(60);
  });

  it("wait, without a place to go on from, unless the picture or a shadow in it needs them", () => {
    const { renderer, world, aim, has, west } = setUp();
    aim(160, west);
    expect(renderer.meshNewChunks(world, Infinity, null)).toBe(0);
    expect([has(80, 160), has(200, 160), has(300, 160)]).toEqual([true, true, false]);
    expect(renderer.viewDist).toBe(100);
  });

  it("follow as they are looked at, and a tower behind the viewer whose shadow is in sight comes before the rest", () => {
    const { renderer, world, aim, mesh, has, west, east } = setUp();
    aim(160, west);
    const order: number[] = [];
    renderer.chunkListeners.push((cx, cz) => order.push(cx + cz * world.CX));
    expect(mesh(Infinity)).toBe(0);
    expect(renderer.viewDist).toBe(100);
    expect(order).toHaveLength(400);
    const seen = order.indexOf(world.chunkOf(80, 160));
    const shading = order.indexOf(world.chunkOf(200, 160));
    expect(order.indexOf(world.chunkOf(170, 100))).toBeGreaterThan(shading);
    expect(shading).toBeGreaterThan(seen);
    aim(10, east);
    expect([mesh(0), renderer.viewDist, has(10, 160), order.length]).toEqual([0, 100, true, 400]);
  });
});

it("a distant tile that was never built is covered until it is, so that the land has no hole", () => {
  const { renderer, world, aim, west } = setUp();
  aim(310, west);
  const drawnTiles = () => renderer.distant.drawTiles(renderer);
  renderer.initNearLod(world);
  const { lacking } = renderer.updateNearLod(world, { maxWork: 1 });
  expect(lacking).toBeGreaterThan(3);
  expect(drawnTiles()).toBe(lacking);
  renderer.updateNearLod(world, { timeMs: 1e6, maxWork: 1e6, maxUploads: 2, maxUploadBytes: 1e9 });
  expect(renderer.updateNearLod(world, { maxWork: 0 }).lacking).toBe(lacking - 2);
  expect(drawnTiles()).toBe(lacking);
});
