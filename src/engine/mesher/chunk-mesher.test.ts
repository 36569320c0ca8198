/*
 * Builds small worlds, meshes their middle chunk and compares the unpacked vertices and prop
 * records with exact values. The helpers put blocks down from that chunk's corner, and the packed
 * bytes come back as one object a vertex, which the tests filter by code, place or style. Many
 * expectations depend on order: the mesher walks y, then z, then x, so lower layers come first in
 * each list. The detail settings are shared by the whole module and are put back after each test.
 */
import { afterEach, describe, expect, test } from "vitest";
import { type BlockName, blockDefs, blockIds } from "../../core/blocks/registry";
import { blockModelNames } from "../../core/blocks/tables";
import { addIndustrialCylinder } from "../../core/world/industrial";
import { naturalSurfaceHeight } from "../../core/world/surface";
import { buildNaturalSurface } from "../../core/world/surface-build";
import { fillLayers } from "../../core/world/test-worlds";
import { registerNaturalTree } from "../../core/world/trees";
import { World } from "../../core/world/world";
import { foliageDetail } from "../seasons/seasons";
import { meshChunk } from "./chunk-mesher";
import { setFlowerDetail, setGrassDensity, setPlantCardDensity } from "./detail";
import { bladeRootX, bladeRootZ, grassRootHeight } from "./grass-blades";

/**
 * The place counts from the middle chunk's corner, so -1 or 16 lands in a neighbouring chunk.
 */
type Placed = [name: BlockName, x: number, y: number, z: number];

/** Three chunks by three, so that the middle one has no rim. Blocks are placed from that chunk's corner. */
function worldWith(...blocks: Placed[]): World {
  const world = new World(48, 48, 16);
  for (const [name, x, y, z] of blocks) world.set(16 + x, y, 16 + z, blockIds[name]);
  return world;
}

/** Smooth grass over base 3, whose surface stands at `height`. */
function meadow(height: (x: number) => number, ...blocks: Placed[]): World {
  // `height` is given the world's x, while the blocks count from the chunk's corner. The blocks go
  // in last, as edits of a finished surface.
  const world = worldWith();
  fillLayers(world, blockIds.grass, 0, 4);
  world.recomputeHeights();
  buildNaturalSurface(
    world,
    Float32Array.from(world.height, (_top, column) => height(column % 48) - 1),
  );
  for (const [name, x, y, z] of blocks) world.set(16 + x, y, 16 + z, blockIds[name]);
  return world;
}

/**
 * A solid cube whose lowest corner is the cell 4, 4, 4; x runs fastest, then y, then z.
 */
function box(name: BlockName, size: number): Placed[] {
  return Array.from({ length: size ** 3 }, (_unused, i) => [
    name,
    4 + (i % size),
    4 + (Math.floor(i / size) % size),
    4 + Math.floor(i / size ** 2),
  ]);
}

/**
 * Eight bytes make a vertex. The seventh holds the corner in its low two bits and a style, face or
 * blade number above them. `height` means something only where the shade byte carries a fraction
 * of a block, as for ground and blades; on cubes that byte holds occlusion and info.
 */
function decode(bytes: Uint8Array) {
  return Array.from({ length: bytes.length / 8 }, (_unused, vertex) => {
    const [x, y, z, code, tile, shade, corner, flags] = bytes.subarray(vertex * 8, vertex * 8 + 8);
    return { x, y, z, code, tile, shade, corner: corner & 3, extra: corner >> 2, flags, height: y + shade / 256 };
  });
}

const opaqueOf = (world: World) => decode(meshChunk(world, 1, 1).opaque);
const waterOf = (world: World) => decode(meshChunk(world, 1, 1).water);
const withCode = (world: World, code: number) => opaqueOf(world).filter((vertex) => vertex.code === code);

afterEach(() => {
  setGrassDensity(1);
  setPlantCardDensity(1);
  setFlowerDetail(1);
  foliageDetail.level = 1;
});

describe("cubes", () => {
  test("only outer faces are written, also across the chunk's border", () => {
    expect(opaqueOf(worldWith(...box("stone", 3))).length).toBe(6 * 9 * 4);
    // Only the first stone lies in the meshed chunk. The other two hide one face each from across
    // the border, which leaves four quads.
    expect(opaqueOf(worldWith(["stone", 0, 2, 15], ["stone", -1, 2, 15], ["stone", 0, 2, 16])).length).toBe(4 * 4);
  });

  test("the rim of the world is closed up to its surface", () => {
    const world = new World(20, 20, 8);
    // The second chunk of a world 20 wide has four columns, so x 19 is the rim and its outward
    // faces lie at 4. Stone is assumed beyond it up to y 1, which leaves only the apple's face,
    // from y 2 to 3.
    world.set(19, 0, 17, blockIds.stone);
    world.set(19, 1, 17, blockIds.server);
    world.set(19, 2, 17, blockIds.fruit_apple);
    const outward = decode(meshChunk(world, 1, 1).opaque).filter((vertex) => vertex.code === 0);
    expect(outward.map(({ x, y }) => [x, y].join())).toEqual(["4,2", "4,2", "4,3", "4,3"]);
  });

  test("a shaded corner is dark, and the quad is split away from it", () => {
    // The stone touches the grass's top only diagonally, at corner 0, which drops from 3 to 2. The
    // diagonals then sum to 2 + 3 = 5 and 3 + 3 = 6, so the quad starts at corner 1.
    const top = withCode(worldWith(["grass", 4, 1, 4], ["stone", 3, 2, 5]), 2).slice(0, 4);
    expect(top.map(({ corner, shade }) => `${corner}:${shade}`)).toEqual(["1:3", "2:3", "3:3", "0:2"]);
    expect(top[3]).toMatchObject({ x: 4, y: 2, z: 5, tile: 1, flags: 1 });
  });

  test("two windows share a frame and put their panes with the water", () => {
    const world = worldWith(["window", 4, 1, 4], ["window", 5, 1, 4]);
    // The frame's info sits above the two bits of shade: 36 is written as 3 + 4 * 36 = 147.
    expect(withCode(world, 4).map(({ shade }) => shade >> 2)).toEqual([36, 36, 36, 36, 40, 40, 40, 40]);
    // Two windows have eight sides, and the two that touch are dropped. Tops and bottoms get no
    // pane.
    expect(waterOf(world).map(({ shade }) => shade)).toEqual(Array(6 * 4).fill(255));
  });

  test("faces that look into a room take its style, with their row and the rug's edges", () => {
    const wall = [1, 2, 3].map((y): Placed => ["brick", 3, y, 4]);
    const world = worldWith(...wall, ["wool_red", 4, 0, 4], ["wool_red", 5, 0, 4], ["wool_red", 4, 0, 3]);
    // The room is the one column in front of the wall, y 1 to 3. Only the wool under it looks into
    // the room; the other two pieces just give the rug its neighbours.
    world.markInside(20, 1, 3, 20, 7);
    const styled = opaqueOf(world).filter(({ extra, corner }) => extra === 7 && corner === 0);
    expect(styled.map(({ code, shade }) => `${code}:${shade >> 2}`)).toEqual(["2:25", "0:0", "0:1", "0:6"]);
  });

  test("a ceiling lamp leaves the ceiling closed and hangs below it", () => {
    const world = worldWith(["planks", 3, 5, 4], ["lamp", 4, 5, 4], ["planks", 5, 5, 4], ["chair", 9, 1, 9]);
    expect(withCode(world, 3).map(({ tile }) => tile)).toEqual(Array(12).fill(blockDefs[blockIds.planks].tBottom));
    const props = [
      25,
      1,
      25,
      blockModelNames.indexOf("chair"),
      0,
      0,
      20,
      4,
      20,
      blockModelNames.indexOf("lamp_drum"),
      0,
      0,
    ];
    // The chair's layer is meshed before the lamp's. Records hold world coordinates, 16 + 9 = 25,
    // and the lamp's model hangs at y 4, one cell under its block.
    expect(meshChunk(world, 1, 1).props).toEqual(Float32Array.from(props));
  });

  test("only the top of a water column is lowered", () => {
    const water = waterOf(worldWith(["water", 4, 1, 4], ["water", 4, 2, 4]));
    expect(water.filter(({ code }) => code === 2).length).toBe(4);
    // 96 is the water flag, 32, with the drop flag, 64. At y 2 the lower cell's top edge must stay
    // level with the upper cell, or a gap would open in the column.
    for (const { y, flags } of water) expect(flags).toBe(y === 3 ? 96 : 32);
  });
});

describe("cells that an overlay draws", () => {
  test("a round tank writes no cubes and hides no floor", () => {
    const world = worldWith(["stone", 8, 0, 8]);
    addIndustrialCylinder(world, 24, 24, 1, 3, () => 2, blockIds.tank, false);
    world.recomputeHeights();
    // A cell drawn as a shape hides nothing, so the stone keeps its top as well as its four sides;
    // its bottom lies on the world's floor and is hidden.
    expect(opaqueOf(world).map(({ tile }) => tile)).toEqual(Array(5 * 4).fill(blockDefs[blockIds.stone].tSide));
  });

  test("a natural pine leaves only the needles on its top three logs", () => {
    const levels = [1, 2, 3, 4, 5];
    const world = worldWith(...levels.map((y): Placed => ["pine_log", 8, y, 8]), ["pine_leaves", 8, 6, 8]);
    const cells = levels.map((y) => [24, y, 24, blockIds.pine_log]);
    registerNaturalTree(world, { x: 24, y: 1, z: 24, kind: "pine", cells });
    // Leaves out what the leaf block at y 6 draws, but keeps cube faces, codes 0 to 5, at any
    // height, so that a log drawn as a cube would fail the test.
    const trunk = opaqueOf(world).filter(({ y, code }) => y < 6 || code < 6);
    expect([...new Set(trunk.map(({ y, code }) => `${y}:${code}`))]).toEqual(["3:98", "4:98", "5:98"]);
  });
});

describe("smooth ground", () => {
  test("is one quad a column and nothing else, with one of water where it is wet", () => {
    const world = meadow(() => 4.5, ["water", 4, 4, 4]);
    expect(opaqueOf(world).map(({ code, height }) => [code, height].join())).toEqual(Array(1024).fill("89,4.5"));
    // One cell of water wets nine columns, each with a quad of its own.
    expect(waterOf(world).map(({ code }) => code)).toEqual(Array(9 * 4).fill(89));
  });

  test("a hole gets walls up to the ground's edge", () => {
    const world = meadow(() => 4, ["air", 4, 3, 4], ["air", 4, 2, 4]);
    const ground = withCode(world, 89);
    expect(ground.filter(({ extra }) => extra === 2).length).toBe(255 * 4);
    expect(withCode(world, 2).map(({ y }) => y)).toEqual([2, 2, 2, 2]);
    // Side faces are cut off at the ground's height, and the ground's corners around the hole sink
    // to its floor at 2.
    expect(Math.max(...ground.filter(({ extra }) => extra !== 2).map(({ height }) => height))).toBe(2);
  });

  test("an enclosed block shows the part of its side that the sunken ground beside it bares", () => {
    const world = meadow(() => 4, ["brick", 4, 3, 4], ["brick", 4, 4, 4], ["air", 5, 3, 5]);
    const skirts = withCode(world, 89).filter(({ tile }) => tile === blockDefs[blockIds.brick].tSide);
    // Only the corner that the brick shares with the hole sinks, to 3.5. The two sides that meet
    // there, faces 0 and 4, each get a skirt from the ground up to the brick's top at 4.
    expect(skirts.map(({ extra, height }) => `${extra}:${height}`).join(" ")).toBe(
      "0:3.5 0:4 0:4 0:4 4:4 4:3.5 4:4 4:4",
    );
  });
});

describe("plants", () => {
  test("every blade stands on the ground where the shader will put it", () => {
    // Odd columns stand higher, 4.42 at x 21 beside 4 at x 20, so the ground slopes under the
    // plant and its blades need different heights.
    const world = meadow((x) => 4 + (x % 2 === 0 ? 0 : x / 50), ["tall_grass", 4, 4, 4]);
    const blades = withCode(world, 7);
    expect(blades.length).toBeGreaterThanOrEqual(7 * 8);
    for (const { extra, height } of blades) {
      const root = { x: bladeRootX(20, 20, extra & 15), z: bladeRootZ(20, 20, extra & 15) };
      // The fraction is stored in steps of 1/256, so rounding may be off by half a step.
      expect(Math.abs(height - (naturalSurfaceHeight(world, root.x, root.z) ?? 0))).toBeLessThanOrEqual(1 / 512);
    }
    expect(meshChunk(world, 1, 1).maxY).toBe(6);
  });

  test("a root's height fits two bytes", () => {
    // 0.999 * 256 rounds to 256, which no byte holds, so it carries into the whole part: 42,0. At
    // 255 there is no room to carry, and the fraction stops at 255.
    expect([41.999, 255.999].map(grassRootHeight).join(" ")).toBe("42,0 255,255");
    expect(() => grassRootHeight(256)).toThrow(RangeError);
  });

  test("a crossed plant carries the fraction of its ground, and sways with the plant under it", () => {
    const world = meadow(() => 4.5, ["reeds", 4, 4, 4], ["reeds", 4, 5, 4]);
    expect(withCode(world, 240).map(({ y, flags }) => [y, flags].join())).toEqual(Array(16).fill("4,4"));
    expect(withCode(world, 6).map(({ flags }) => flags)).toEqual(Array(16).fill(132));
  });

  test("lower settings draw less, and tell when they changed", () => {
    const world = worldWith(["tall_grass", 1, 1, 1], ["flower_red", 2, 1, 2]);
    const bladeVertices = withCode(world, 7).length;
    expect(withCode(world, 90).length).toBe(48);
    // A setter answers true only when the drawing changes: 0.8 still counts as full flower detail,
    // 0.4 does not.
    expect([setGrassDensity(0.3), setGrassDensity(0.3), setFlowerDetail(0.8), setFlowerDetail(0.4)]).toEqual([
      true,
      false,
      false,
      true,
    ]);
    // Thinned grass keeps its number of vertices and changes its code; the flower drops from 48
    // vertices to 28.
    expect(opaqueOf(world).map(({ code }) => code)).toEqual([...Array(bladeVertices).fill(92), ...Array(28).fill(90)]);
    expect([setPlantCardDensity("many"), setPlantCardDensity(0)]).toEqual([false, true]);
    expect(opaqueOf(world).length).toBe(28);
    expect(meshChunk(world, 1, 1)).toMatchObject({ grassy: true, foliagePad: 0, props: null });
  });
});

describe("crowns", () => {
  // Takes one vertex in eight, so a card of two quads is counted once.
  const cardsAt = (world: World, x: number, y: number, z: number) =>
    opaqueOf(world).filter((vertex, i) => i % 8 === 0 && vertex.x === x && vertex.y === y && vertex.z === z);

  test("leaf cards lean toward the open air, and every other enclosed cell has none", () => {
    // The box fills cells 4 to 7: 7,7,4 is a corner with three open sides, 5,4,5 is open only
    // below, and 5,5,5 and 5,5,6 are enclosed.
    const world = worldWith(...box("leaves", 4));
    expect(cardsAt(world, 7, 7, 4).map(({ code, shade }) => [code, shade].join())).toEqual([
      "32,251",
      "33,251",
      "34,251",
    ]);
    expect(cardsAt(world, 5, 4, 5).map(({ code, shade }) => [code, shade & 3].join())).toEqual(["38,0", "39,0"]);
    expect(cardsAt(world, 5, 5, 5)).toMatchObject([{ code: 8 + 3 * 13 }]);
    expect(cardsAt(world, 5, 5, 6)).toEqual([]);
    expect(meshChunk(world, 1, 1).foliagePad).toBe(5);
  });

  test("a pine has a leader on its trunk, and boughs that are folded at high detail", () => {
    const world = worldWith(
      ["pine_log", 9, 0, 9],
      ["pine_log", 9, 1, 9],
      ["pine_leaves", 9, 3, 9],
      ["pine_leaves", 7, 3, 9],
    );
    expect(cardsAt(world, 9, 3, 9).map(({ extra }) => extra)).toEqual([0, 1, 2]);
    expect(cardsAt(world, 7, 3, 9)).toMatchObject([{ code: 96 + 4 * 16, shade: 3 + 4 * 24, extra: 2 }, { extra: 3 }]);
    // At low detail the bough is one piece, numbered 0, instead of the two halves 2 and 3.
    foliageDetail.level = 0.25;
    expect(cardsAt(world, 7, 3, 9)).toMatchObject([{ extra: 0 }]);
  });
});
