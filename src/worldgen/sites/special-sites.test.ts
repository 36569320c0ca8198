import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { lotRow } from "../../core/valley/lot-def";
import { type DoorSide, type LotDef, lotDef } from "../../core/valley/lots";
import { skiLiftTowers } from "../../core/valley/ski-lift";
import type { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { fillBox } from "../parts/kit";
import { canStand, countBlocks, flatWorld, nameAt } from "../parts/test-ground";
import { unmarkOutdoors } from "./outdoors";
import { buildTestSite } from "./test-sites";

const level = 10;
const wholeWorld = { x0: 0, z0: 0, x1: 110, z1: 110 };
const { air, water, stone, gravel } = blockIds;

function testLot(width: number, depth: number, side: DoorSide = "n", more: Partial<LotDef> = {}): LotDef {
  const [sizeX, sizeZ] = side === "n" || side === "s" ? [width, depth] : [depth, width];
  const [middleX, middleZ] = [30 + (sizeX >> 1), 30 + (sizeZ >> 1)];
  const doors: Record<DoorSide, Point> = {
    n: [middleX, 28],
    s: [middleX, 31 + sizeZ],
    w: [28, middleZ],
    e: [31 + sizeX, middleZ],
  };
  return lotRow("test", "res", [], [30, 30 + sizeX, 30, 30 + sizeZ], doors[side], { height: 18, ...more });
}

/** A pond whose surface is level with the ground; inclusive bounds. */
function digPond(world: World, x0: number, z0: number, x1: number, z1: number): void {
  fillBox(playWorldAdapter(world), x0, level - 2, z0, x1, level, z1, water);
}

it("leaves other uses to the next builder", () => {
  const world = flatWorld(110, level);
  expect(buildTestSite(world, testLot(12, 12), level, "bakery").built).toBe(false);
  expect(world.editRev).toBe(0);
});

describe.each([
  ["cabin", "test", 12, 10, 2, "bed"],
  ["skilodge", "test", 24, 22, 1, "table"],
  ["datahall", "test", 20, 28, 2, "machine"],
  ["complex", "test", 34, 26, 3, "bed"],
  ["complex", "test", 26, 34, 3, "bed"],
  ["florist", "test", 14, 14, 1, "counter"],
  ["mansion", "test", 24, 22, 1, "dark_brick"],
  ["mansion", "ridgecrest", 22, 22, 1, "cedar"],
] as const)("%s on the lot %s of %i x %i", (use, id, width, depth, doorCount, landmark) => {
  it.each(["n", "s", "w", "e"] as const)("has doorways that can be walked through, facing %s", (side) => {
    const world = flatWorld(110, level);
    const lot = testLot(width, depth, side, { id });
    buildTestSite(world, lot, level, use);
    expect(countBlocks(world, lot, level, level + 20, landmark)).toBeGreaterThan(0);
    expect(world.doorOpenings.size).toBe(doorCount);
    for (const { x, y, z, ox, oz, alongX, width: cells, key } of world.doorOpenings.values()) {
      for (let along = 0; along < cells; along++) {
        const [cellX, cellZ] = alongX ? [x + along, z] : [x, z + along];
        expect(canStand(world, cellX, y, cellZ), key).toBe(true);
        expect(world.solidAt(cellX + ox, y, cellZ + oz), key).toBe(false);
      }
    }
  });
});

describe("a cabin", () => {
  it("runs a boardwalk to the water and ends it in a dock", () => {
    const world = flatWorld(110, level);
    digPond(world, 20, 50, 60, 70);
    buildTestSite(world, testLot(12, 10), level, "cabin");
    for (let z = 43; z <= 55; z++) expect(nameAt(world, 35, level, z)).toBe("planks");
    expect(nameAt(world, 35, level, 56)).toBe("water");
    expect(nameAt(world, 33, level - 2, 55)).toMatch(/log/);
    expect(nameAt(world, 38, level + 2, 54)).toBe("lamp");
    expect(nameAt(world, 31, level + 1, 45)).toBe("fire_ring");
  });

  it("is styled as a room inside, but not on the deck under its eaves", () => {
    const world = flatWorld(110, level);
    buildTestSite(world, testLot(12, 10), level, "cabin");
    // Over a grill on the deck, the style begins above the floor.
    world.markInside(34, level + 3, level + 3, 38, 0);
    const isStyled = (x: number, z: number) => world.insideAt(x, level + 4, z) !== 0;
    const styled = () => [isStyled(35, 36), isStyled(35, 38), isStyled(34, 38)];
    expect(styled()).toEqual([true, true, true]);
    unmarkOutdoors(world, "test");
    expect(styled()).toEqual([true, false, false]);
  });

  it("gets a short gravel path without water, and no fire ring on uneven ground", () => {
    const world = flatWorld(110, level);
    world.set(29, level + 1, 47, stone);
    buildTestSite(world, testLot(12, 10), level, "cabin");
    expect([43, 46, 47].map((z) => nameAt(world, 35, level, z))).toEqual(["gravel", "gravel", "grass"]);
    expect(countBlocks(world, wholeWorld, level, level + 2, "fire_ring")).toBe(0);
  });
});

it("puts the ski lodge's terrace toward the run, clears the run and stands the towers on their own ground", () => {
  const world = flatWorld(460, level);
  const writer = playWorldAdapter(world);
  fillBox(writer, 430, level + 1, 232, 434, level + 10, 236, stone);
  fillBox(writer, 410, level + 1, 200, 410, level + 5, 200, blockIds.pine_log);
  const { parked } = buildTestSite(world, lotDef("ski"), level, "skilodge");

  expect(nameAt(world, 418, level + 1, 305)).toBe("planks");
  expect(parked).toMatchObject([{ kind: "snowcat", x: 421.4, yaw: -Math.PI / 2 }]);
  expect(nameAt(world, 410, level + 1, 200)).toBe("air");
  const tops = skiLiftTowers((x, z) => (x === 432 && z === 234 ? level + 10 : level));
  expect(tops.map(([, y]) => y - level)).toEqual([5, 7, 7, 17, 7, 7, 5]);
  for (const top of tops) expect(world.height[top[0] + world.W * top[2]]).toBe(top[1]);
});

describe("a data hall", () => {
  const pipeAt = (world: World, x: number, z: number) =>
    countBlocks(world, { x0: x, z0: z, x1: x + 1, z1: z + 1 }, 1, level + 4, "metal") > 0;

  it.each([
    ["near its outfall point", { outfall: [40, 74] as Point }, true],
    ["found without one", {}, true],
    ["not when there is none near that point", { outfall: [80, 74] as Point }, false],
  ])("drains to the water behind it: %s", (_name, more, drains) => {
    const world = flatWorld(110, level);
    digPond(world, 39, 72, 39, 76);
    buildTestSite(world, testLot(20, 28, "n", more), level, "datahall");
    for (let z = 55; z <= 72; z++) expect(pipeAt(world, 39, z), `z ${z}`).toBe(drains);
    expect(nameAt(world, 39, level + 1, 55) === "machine").toBe(drains);
    expect(nameAt(world, 38, level + 1, 71) === "concrete").toBe(drains);
  });

  it("climbs a bank in one piece without digging into it", () => {
    const world = flatWorld(110, level);
    fillBox(playWorldAdapter(world), 30, level + 1, 64, 50, level + 3, 80, stone);
    world.set(39, level + 3, 72, water);
    buildTestSite(world, testLot(20, 28), level, "datahall");
    expect([1, 2, 3, 4].map((up) => nameAt(world, 39, level + up, 63))).toEqual(Array(4).fill("metal"));
    expect([3, 4].map((up) => nameAt(world, 39, level + up, 64))).toEqual(["stone", "metal"]);
  });

  it("draws from the lake's bed, under a track and through its fence", () => {
    const world = flatWorld(110, level);
    digPond(world, 2, 34, 8, 44);
    world.set(20, level, 38, gravel);
    // biome-ignore format: table
    buildTestSite(world, testLot(20, 28, "n", { intake: [[5, 38], [15, 38], [29, 38]] }), level, "datahall");
    expect(nameAt(world, 5, level - 1, 38)).toBe("metal_dark");
    for (let x = 5; x <= 32; x++) expect(pipeAt(world, x, 38), `x ${x}`).toBe(x !== 20);
    expect(world.get(20, level + 1, 38)).toBe(air);
  });
});

it.each([
  [13, false],
  [14, true],
])("a florist %i deep has a greenhouse: %s", (depth, hasOne) => {
  const { site } = buildTestSite(flatWorld(110, level), testLot(10, depth), level, "florist");
  expect(site.g(1, level + 1, depth - 1) === blockIds.white_planks).toBe(hasOne);
});
