import { expect, test } from "vitest";
import type { ExtraPass } from "../../api/renderer";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { blockSolid } from "../../core/blocks/tables";
import type { Point } from "../../core/geometry";
import { makeRng } from "../../core/rng";
import { World } from "../../core/world/world";
import { createTestGl } from "../../engine/gl/test-gl";
import { createFrameEnv } from "../../engine/sky/environment";
import { buildHouse } from "../../worldgen/buildings/homes";
import { flatWorld } from "../../worldgen/parts/test-ground";
import { porchStyle } from "../../worldgen/yards/porch";
import type { SignPainter } from "./face-painter";
import { mountSign } from "./mount-sign";
import { homePlaque } from "./place-signs";
import { SignAtlas } from "./sign-atlas";
import { signMesh, signVertexFloats } from "./sign-mesh";
import { facing, type SignSpec } from "./sign-spec";
import { Signs } from "./signs";

/** Every letter is a hundred pixels wide. */
const painter: SignPainter = {
  widthOf: ({ text }) => 100 * text.length,
  face: () => ({}) as HTMLCanvasElement,
  wood: () => ({}) as HTMLCanvasElement,
};

function sign(key: string, letters: number, more: Partial<SignSpec> = {}): SignSpec {
  return { key, text: "x".repeat(letters), style: "shop", x: 0, y: 0, z: 0, n: facing.s, h: 1, ...more };
}

function atlasOf(list: SignSpec[]) {
  const gpu = createTestGl();
  const atlas = new SignAtlas(gpu.gl, painter);
  const update = (next: SignSpec[]) => {
    atlas.update(next);
    for (const slot of atlas.waiting) atlas.paint(slot);
    atlas.finish();
  };
  update(list);
  /** What the next list uploads, as x, y, page and width. */
  const uploads = (next: SignSpec[]) => {
    gpu.calls.length = 0;
    update(next);
    return gpu.argsOf("texSubImage3D").map((args) => args.slice(2, 6));
  };
  return { atlas, uploads, gpu };
}

test.each([
  ["unchanged", 10, []],
  ["shorter, in its place", 5, [[0, 128, 0, 1000]]],
  ["longer, at the end", 12, [[2008, 128, 0, 1200]]],
])("a face that is %s uploads only its own rectangle", (_how, letters, rectangles) => {
  const { uploads } = atlasOf([sign("a", 10), sign("b", 10)]);
  expect(uploads([sign("a", letters), sign("b", 10)])).toEqual(rectangles);
});

test("a town that outgrows the page gets another, once, and every face has a place of its own", () => {
  const town = Array.from({ length: 100 }, (_, at) => sign(`s${at}`, 10));
  const { atlas, uploads, gpu } = atlasOf(town.slice(0, 50));
  expect(atlas.pages).toBe(1);
  expect(uploads(town)).toHaveLength(101);
  const slots = [...atlas.slots.values()];
  expect(new Set(slots.map(({ page, x, y }) => `${page} ${x} ${y}`)).size).toBe(100);
  expect(slots.every(({ page, x, y, w }) => page < atlas.pages && x + w <= 4096 && y + 128 <= 2048)).toBe(true);
  expect([atlas.pages, gpu.live.size]).toEqual([2, 1]);
  expect(uploads(town)).toEqual([]);
});

test("a sign in sight is lettered in the first picture; the others follow one a picture and then show together", () => {
  const gpu = createTestGl();
  // Whatever lies north of the camera is in its picture.
  const renderer = { gl: gpu.gl, extraPasses: [] as ExtraPass[], planes: [[0, 0, -1, 0]] };
  Object.assign(renderer, { viewProj: new Float32Array(16), setAtmos() {}, drawCalls: 0 });
  const signs = new Signs({ renderer } as never, painter);
  signs.setSigns([
    sign("seen", 5, { z: -9 }),
    sign("seen from behind", 5, { z: -9, n: facing.n }),
    sign("behind the camera", 5, { z: 9 }),
    sign("behind it too", 5, { z: 9 }),
    sign("and this one", 5, { z: 9 }),
  ]);
  /** How many signs a picture shows. */
  const draw = () => {
    renderer.extraPasses[0](gpu.gl, createFrameEnv(), "opaque", renderer as never, false);
    return Number(gpu.argsOf("drawArrays").at(-1)?.[2]) / 6;
  };
  expect([draw(), draw(), draw(), draw()]).toEqual([3, 5, 5, 5]);

  signs.setSigns([sign("new", 5, { z: 9 }), sign("new too", 5, { z: 9 }), sign("newest", 5, { z: 9 })]);
  expect(draw()).toBe(1);
  renderer.planes = [[0, 0, 1, 0]];
  expect(draw()).toBe(3);

  // What held the first one was taken down.
  signs.setSigns([sign("new", 5, { z: 9, posts: 3 }), sign("new too", 5, { z: 9 }), sign("newest", 5, { z: 9 })]);
  expect(draw()).toBe(3 + 1 + 2 * 4);
});

test("a face wider than it may be shrinks as a whole, and its posts begin at its lower edge", () => {
  const { atlas } = atlasOf([sign("a", 10, { h: 1.28, maxW: 8, posts: 2 })]);
  const mesh = signMesh(atlas.slots.values());
  const extent = (axis: number) => {
    const values = mesh.filter((_, at) => at % signVertexFloats === axis);
    return [Math.min(...values), Math.max(...values)].map((value) => Number(value.toFixed(3)));
  };
  expect([extent(0), extent(1)]).toEqual([
    [-4, 4],
    [-2.512, 0.512],
  ]);
});

// The sign hangs at z 5 and faces north; a wall would stand in row 5, and an awning or eaves before it in row 4.
// biome-ignore format: table
test.each<[string, [BlockName, z: number, levels: number[]][], y: number, posts?: number]>([
  ["clear of an awning in its way", [["brick", 5, [7, 8, 9]], ["awning_red", 4, [8]]], 9.6],
  ["where it was, well over an awning", [["brick", 5, [7, 8, 9]], ["awning_red", 4, [6]]], 8.9],
  ["on the edge of a porch roof", [["planks", 5, [9]], ["roof_dark", 4, [9]]], 10.6],
  ["under the eaves", [["brick", 5, [7, 8, 9]], ["roof_dark", 4, [9, 10]]], 8.4],
  ["on posts, a metre deep in the ground, before a wall farther back", [["brick", 7, [7, 8, 9]]], 8.9, 4.9],
])("a lot's sign hangs %s", (_where, blocks, y, posts) => {
  const world = new World(16, 16, 16);
  for (const [block, z, levels] of blocks) for (const level of levels) world.set(7, level, z, blockIds[block]);
  const mounted = mountSign(world, sign("shop", 5, { x: 7.5, y: 8.9, z: 5, n: facing.n, h: 1.2 }), 5);
  expect([mounted.y, mounted.posts]).toEqual([expect.closeTo(y), posts && expect.closeTo(posts)]);
});

test.each(["full", "part", "none"])(
  "with a porch of the kind %s, a name hangs over the door, clear of the lamp",
  (kind) => {
    const x0 = Array.from({ length: 30 }, (_, x) => 4 + x).find((x) => porchStyle({ x0: x, z0: 10 }) === kind) ?? 0;
    const home = { id: "home", type: "home", x0, z0: 10, x1: x0 + 8, z1: 18, door: [x0 + 4, 9] as Point, height: 6 };
    const world = flatWorld(48, 4);
    buildHouse(world, { ...home, baseY: 5 }, makeRng(1));

    const { x, y, h } = homePlaque({ ...home, lot: true, base: 5 } as never, []);
    const cells = (z: number) =>
      [y - h / 2, y + h / 2].flatMap((level) =>
        [-1, 0, 1].map((aside) => world.get(Math.floor(x) + aside, Math.floor(level), z)),
      );
    expect(cells(10).every((block) => blockSolid[block])).toBe(true);
    expect(cells(9)).toEqual(Array(6).fill(blockIds.air));
  },
);
