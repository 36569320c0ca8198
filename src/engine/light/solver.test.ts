/*
 * Checks snapshot and solver together by exact light levels in small stone worlds. Each case
 * passes a builder, and where needed lamps, fires or an origin, to `solve`, which runs both
 * generators to their end on the page and returns a lookup into the packed texture bytes. The
 * expected numbers are written as a source level minus step costs, so a change to those constants
 * in the solver must be carried over here.
 */
import { expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import type { Vec3 } from "../../core/vec";
import { fillBox } from "../../core/world/test-worlds";
import { World } from "../../core/world/world";
import { runToEnd } from "./light-grid";
import { emitterSignatures, type LightSources, lightSnapshot } from "./snapshot";
import { LightVolumeSolver } from "./solver";

const { stone, lamp, water, leaves, glass } = blockIds;
/**
 * Half as high as the world, so that blocks can also stand above the box.
 */
const size: Vec3 = [32, 16, 32];

/** Stone up to row 1, and whatever `build` adds. Answers the texel [lamp, sky, fire, air] of a world cell. */
function solve(build: (world: World) => void, sources: LightSources = {}, origin: Vec3 = [0, 0, 0]) {
  const world = new World(32, 32, 32);
  fillBox(world, [0, 0, 0], [31, 1, 31], stone);
  build(world);
  // The snapshot starts each column's sky at its stored height, so heights must be current before
  // it is taken.
  world.recomputeHeights();
  const snapshot = runToEnd(lightSnapshot(world, size, origin, sources));
  // Holds in every case: signatures worked out later from `worldEmit` must equal the snapshot's
  // own, or unchanged sources would make the page ask for another build.
  expect(emitterSignatures(snapshot.worldEmit, sources)).toEqual(snapshot.sourceSignatures);
  const { out } = runToEnd(new LightVolumeSolver(snapshot).run());
  return (x: number, y: number, z: number) => {
    // Texels run along x first, then y, then z, four bytes each.
    const at = 4 * (x - origin[0] + size[0] * (y - origin[1] + size[1] * (z - origin[2])));
    return [...out.subarray(at, at + 4)];
  };
}

/** A closed room whose air runs from (5, 2, 5) to (11, 4, 11). */
function room(world: World): void {
  fillBox(world, [4, 2, 4], [12, 5, 12], stone);
  fillBox(world, [5, 2, 5], [11, 4, 11], 0);
}

it("lets the sky creep seven cells under a roof", () => {
  const texel = solve((world) => fillBox(world, [10, 6, 0], [31, 6, 31], stone));
  const sky = [9, 10, 11, 16, 17].map((x) => texel(x, 3, 16)[1]);
  // The roof starts at x = 10, and each step under it costs 34: seven steps leave 255 - 238 = 17,
  // and the eighth nothing.
  expect(sky).toEqual([255, 221, 187, 17, 0]);
  expect(texel(20, 7, 16)).toEqual([0, 255, 0, 255]);
  expect(texel(20, 6, 16)).toEqual([0, 0, 0, 0]);
});

it.each([
  ["water", water, 255 - 3 * 10],
  ["leaves", leaves, 255 - 3 * 10],
  ["glass", glass, 255 - 3 * 14],
  ["stone", stone, 0],
])("dims the sky through %s, above the box as in it", (_name, id, sky) => {
  // Row 15 is the box's top row; rows 16 and 17 dim the sky before it enters.
  expect(solve((world) => fillBox(world, [0, 15, 0], [31, 17, 31], id))(16, 3, 16)[1]).toBe(sky);
});

it("has air beside the world and rock below it", () => {
  const texel = solve(() => {}, {}, [-8, -4, -8]);
  expect([texel(-1, 0, 3), texel(-1, -1, 3), texel(0, 1, 3)].map((found) => found[3])).toEqual([255, 0, 0]);
});

it("burns a lamp lower indoors than out, and keeps its light behind the walls", () => {
  const texel = solve(
    (world) => {
      room(world);
      world.gset(8, 3, 8, lamp);
      world.gset(28, 3, 28, lamp);
    },
    { glowOn: true },
  );
  expect([texel(9, 3, 8)[0], texel(9, 3, 9)[0], texel(29, 3, 28)[0]]).toEqual([225 - 18, 225 - 25, 255 - 18]);
  // The wall behind a lamp is lit through the lamp's cell: a little air there, as bright as that around it.
  expect(texel(8, 3, 8)).toEqual([Math.round((24 * (225 - 18)) / 255), 0, 0, 24]);
  expect(texel(13, 3, 8)[0]).toBe(0);
});

it.each([
  [3, 170],
  [4, 0],
])("shines a window outward, unless %i blocks of eaves leave it too little sky", (extraEaves, light) => {
  // With 3 the roof ends at x = 16, so the pane's outer cell is four steps from open sky: 255 - 4
  // * 34 = 119, enough for the threshold of 100. With 4 it gets 85, and the window stays dark.
  const texel = solve(
    (world) => {
      room(world);
      world.gset(12, 3, 8, blockIds.window);
      fillBox(world, [0, 5, 0], [13 + extraEaves, 5, 31], stone);
    },
    { glowOn: true },
  );
  expect(texel(13, 3, 8)[0]).toBe(light);
});

it.each([
  { name: "by day", sources: { glowOn: false }, block: 0, point: 0 },
  { name: "in a dark building", sources: { glowOn: true, mask: new Uint8Array(32 * 32) }, block: 0, point: 150 },
  { name: "by night", sources: { glowOn: true, mask: new Uint8Array(32 * 32).fill(9) }, block: 237, point: 150 },
])("switches the lamps $name, and never the fires", ({ sources, block, point }) => {
  const texel = solve((world) => world.gset(3, 3, 3, lamp), {
    ...sources,
    lamps: [[25.5, 3.5, 25.5, 150]],
    fires: [
      [16.9, 3, 3, 200],
      [32, 3, 3, 255],
    ],
  });
  expect([texel(4, 3, 3)[0], texel(25, 3, 25)[0]]).toEqual([block, point]);
  expect([texel(17, 3, 3)[2], texel(31, 3, 3)[2]]).toEqual([200 - 16, 0]);
});

it("takes no diagonal past a corner", () => {
  const texel = solve((world) => world.gset(9, 3, 8, stone), { fires: [[8, 3, 8, 200]] });
  // The open diagonal costs 23; the one beside the stone must go round through (8, 3, 9), two
  // steps of 16.
  expect([texel(7, 3, 9)[2], texel(9, 3, 9)[2]]).toEqual([200 - 23, 200 - 2 * 16]);
});
