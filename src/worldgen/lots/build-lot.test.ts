import { beforeEach, describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { grownRect, type Rect } from "../../core/geometry";
import { span } from "../../core/math";
import { fixedBuilding } from "../../core/valley/buildings";
import { lotDef } from "../../core/valley/lots";
import type { NaturalSurface } from "../../core/world/overlay-types";
import { roofCellAt } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { restoreBlocks, serializeWorld } from "../../core/world/world-save";
import { playWorldAdapter } from "../../core/world/writer";
import { buildRestaurant } from "../buildings/restaurant";
import { fillBox } from "../parts/kit";
import { countBlocks, flatWorld, nameAt } from "../parts/test-ground";
import { buildLot } from "./build-lot";
import { decayLot, reopenBuilding } from "./decay";
import { withoutHangingBanks } from "./legacy-banks";
import { convertLegacyRoofs } from "./legacy-roofs";
import { sweepingScraps } from "./loose-leaves";

const floor = 47;
let world: World;

beforeEach(() => {
  world = flatWorld();
  world.recordEdits = true;
});

function blocksOf(from: World, rect: Rect, y0 = floor - 1, y1 = floor + 24): string {
  const blocks: number[] = [];
  for (let y = y0; y <= y1; y++) {
    for (let z = rect.z0; z < rect.z1; z++) for (let x = rect.x0; x < rect.x1; x++) blocks.push(from.get(x, y, z));
  }
  return blocks.join();
}

function liveRoofCells(from: World) {
  return [...(from.smoothRoofs?.cells.values() ?? [])].filter(({ x, y, z }) => roofCellAt(from, x, y, z));
}

describe("buildLot", () => {
  it.each([
    { id: "es_n2", progress: 0.05, courses: 1, crane: false },
    { id: "es_s3", progress: 1, courses: 6, crane: true },
  ])("sets up a building site on $id at progress $progress", ({ id, progress, courses, crane }) => {
    const lot = lotDef(id);
    buildLot(world, id, "building", null, progress);
    expect(world.height[lot.x0 + world.W * lot.z0]).toBe(floor - 1 + courses);
    expect(countBlocks(world, lot, floor + 21, floor + 21, "metal_rust") > 0).toBe(crane);
    const ringLength = 2 * (lot.x1 - lot.x0 + lot.z1 - lot.z0) + 4;
    expect(countBlocks(world, grownRect(lot, 1), floor, floor, "fence")).toBe(ringLength - 3);
    expect(nameAt(world, lot.door[0], floor, lot.door[1] < lot.z0 ? lot.z0 - 1 : lot.z1)).toBe("air");
  });

  it.each([
    ["es_n3", "south"],
    ["es_h2", "west"],
  ])("furnishes the library on %s, but not its portico to the %s", (id) => {
    const lot = lotDef(id);
    buildLot(world, id, "built", "library");
    const [door] = [...world.doorOpenings.values()].filter(({ building }) => building === id);
    const outside = door.alongX ? { ...lot, z0: door.z + 1 } : { ...lot, x1: door.x };
    const count = (rect: Rect, block: "bookshelf" | "desk") => countBlocks(world, rect, floor, floor + 1, block);
    expect([count(lot, "bookshelf") > 20, count(lot, "desk"), count(outside, "bookshelf")]).toEqual([true, 1, 0]);
  });

  it.each(["lf_4", "lf_5", "es_n2", "es_n5"])("leaves the way out of the hunting store on %s clear", (id) => {
    buildLot(world, id, "built", "huntstore");
    const [{ x, z, ox, oz }] = [...world.doorOpenings.values()].filter(({ building }) => building === id);
    const way = span(0, 4).flatMap((out) => [0, 1].map((up) => nameAt(world, x + ox * out, floor + up, z + oz * out)));
    expect(new Set(way)).toEqual(new Set(["air"]));
  });

  it("writes nothing for a proposed or an unknown lot", () => {
    buildLot(world, "lf_1", "proposed", "bakery");
    buildLot(world, "nowhere", "built", "bakery");
    expect(world.edits.size).toBe(0);
  });

  it.each([
    { first: "ph_s209a", use: "home", second: "ph_s209b", why: "a house that it touches" },
    { first: "es_n3", use: "library", second: "es_n4", why: "walls of stone, which pass for ground" },
  ])("spares $why", ({ first, use, second }) => {
    buildLot(world, first, "built", use, 1, 3);
    const standing = blocksOf(world, lotDef(first), floor, floor + 3);
    for (const status of ["building", "built"] as const) {
      buildLot(world, second, status, null);
      expect(blocksOf(world, lotDef(first), floor, floor + 3)).toBe(standing);
    }
  });

  it("leaves the restaurant next door its awning, and takes its terracotta eaves for no hill", () => {
    const restaurant = fixedBuilding("restaurant");
    world.withEditRecording(false, () => buildRestaurant(playWorldAdapter(world), restaurant));
    const standing = () => blocksOf(world, grownRect(restaurant, 1), floor);
    const before = standing();
    buildLot(world, "lf_4", "built", "gas");
    expect(standing()).toBe(before);
  });

  it("leaves no vehicles, tanks or doors of the last use behind", () => {
    buildLot(world, "es_h2", "built", "firestation");
    expect(world.parked.get("es_h2")?.map(({ kind }) => kind)).toEqual(["firetruck", "firetruck"]);
    buildLot(world, "ng_1", "built", "chemical");
    for (const id of ["es_h2", "ng_1"]) buildLot(world, id, "approved", null);
    expect([world.parked.size, world.industrialShapes?.cells.size, world.doorOpenings.size]).toEqual([0, 0, 0]);
  });

  it.each([
    ["lg_1", "recycling"],
    ["wr_1", "chemical"],
    ["wr_1", "cement"],
  ])("keeps the works on the narrow lot %s as %s", (id, use) => {
    const { x1, z0, z1 } = lotDef(id);
    buildLot(world, id, "built", use);
    expect(new Set(blocksOf(world, { x0: x1, z0, x1: x1 + 30, z1 }, floor).split(","))).toEqual(new Set(["0"]));
  });

  it.each([
    { extras: { fill: 1250, cells: 3 }, status: "built", mounds: [8, 8, 4, 0], ground: "metal_dark" },
    { extras: { fill: 2750, cells: 6, capped: true }, status: "closed", mounds: [16, 12, 8, 8], ground: "grass" },
  ] as const)("heaps a $status landfill by its fill", ({ extras, status, mounds, ground }) => {
    const { x0, z0 } = lotDef("si_1");
    buildLot(world, "si_1", status, "landfill", 1, 1, extras);
    const middles = [0, 1, 2, 3].map((cell) => x0 + 14 + 12 * cell);
    expect(middles.map((x) => world.height[x + world.W * (z0 + 16)] - (floor - 1))).toEqual(mounds);
    expect(nameAt(world, middles[0], floor - 1, z0 + 16)).toBe(ground);
    expect(nameAt(world, x0 + 3, floor + 4, z0 + 3), "the hut's roof").toBe("metal");
  });
});

describe("a branch that the builders cut off", () => {
  const [x, y, z] = [20, floor + 6, 20];

  it.each([
    ["goes with its leaves", "air", false, "air"],
    ["goes where only a fern touches it", "fern", false, "air"],
    ["stays on another trunk", "pine_log", false, "log"],
    ["stays on a log that somebody has set", "log", true, "log"],
  ] as const)("%s", (_what, end, isSet, left) => {
    world.withEditRecording(false, () => {
      fillBox(world, x, floor, z, x, y, z, blockIds.log);
      fillBox(world, x, y, z, x + 5, y, z, blockIds.log);
      fillBox(world, x + 4, y + 1, z - 3, x + 10, y + 3, z + 3, blockIds.leaves);
      if (end === "pine_log") fillBox(world, x + 6, floor, z, x + 6, y, z, blockIds.pine_log);
    });
    world.withEditRecording(isSet, () => world.set(x + 6, y, z, blockIds[end]));
    sweepingScraps(world, () => world.set(x + 2, y, z, blockIds.air));
    expect([x + 1, x + 4, x + 6].map((at) => nameAt(world, at, y, z))).toEqual(["log", left, end]);
    expect(nameAt(world, x + 8, y + 2, z)).toBe(left === "air" ? "air" : "leaves");
  });
});

describe("decay", () => {
  it("boards every window of a closed shop and darkens its lamps; abandoned, at once or later, it loses some panes", () => {
    const lot = lotDef("lf_2");
    const count = (block: "office_glass" | "lamp" | "dark_planks") => countBlocks(world, lot, floor, floor + 8, block);
    buildLot(world, lot.id, "built", "dealership");
    const [panes, planks] = [count("office_glass"), count("dark_planks")];
    buildLot(world, lot.id, "closed", "dealership");
    expect([count("office_glass"), count("lamp"), count("dark_planks")]).toEqual([0, 0, planks + panes]);
    buildLot(world, lot.id, "abandoned", "dealership");
    const boardsAfterClosing = count("dark_planks");
    reopenBuilding(world, lot);
    expect(count("office_glass")).toBe(panes);
    buildLot(world, lot.id, "abandoned", "dealership");
    expect((count("dark_planks") - planks) / panes).toBeCloseTo(0.7, 0.5);
    expect(count("dark_planks")).toBe(boardsAfterClosing);
  });

  it("is undone after a save and a load, smooth roof and all, but not where the player has worked", () => {
    const lot = lotDef("es_s3");
    buildLot(world, lot.id, "built", "brewery");
    const [open, roof] = [blocksOf(world, grownRect(lot, 3)), liveRoofCells(world).length];
    buildLot(world, lot.id, "abandoned", "brewery");
    expect(liveRoofCells(world).length).toBeLessThan(roof);

    const loaded = flatWorld();
    restoreBlocks(loaded, JSON.parse(JSON.stringify(serializeWorld(world))));
    const [x, y, z] = [lot.x0 + 3, floor + 1, lot.z0 + 5];
    expect(nameAt(loaded, x, y, z)).not.toBe("window");
    loaded.set(x, y, z, blockIds.cobble);
    reopenBuilding(loaded, lot);
    expect(nameAt(loaded, x, y, z)).toBe("cobble");
    loaded.set(x, y, z, blockIds.window);
    expect(blocksOf(loaded, grownRect(lot, 3))).toBe(open);
    expect(liveRoofCells(loaded)).toHaveLength(roof);
  });

  it("stops at the wall of the house next door", () => {
    const [left, lived] = [lotDef("ph_s209a"), lotDef("ph_s209b")];
    for (const { id } of [left, lived]) buildLot(world, id, "built", "home");
    const standing = blocksOf(world, lived);
    const panes = countBlocks(world, left, floor, floor + 6, "window");
    for (const status of ["closed", "abandoned"] as const) buildLot(world, left.id, status, "home");
    expect(blocksOf(world, lived)).toBe(standing);
    expect([panes > 0, countBlocks(world, left, floor, floor + 6, "window")]).toEqual([true, 0]);
  });

  it("reaches a lot high in the hills, and a fixed building", () => {
    const [hill, diner] = [lotDef("ridgecrest"), fixedBuilding("diner")];
    world.set(hill.x0, 97, hill.z0, blockIds.window);
    world.set(diner.x0, floor + 1, diner.z0, blockIds.window);
    buildLot(world, hill.id, "closed", "mansion");
    decayLot(world, diner, false);
    expect(nameAt(world, hill.x0, 97, hill.z0)).toBe("dark_planks");
    expect(nameAt(world, diner.x0, floor + 1, diner.z0)).toBe("dark_planks");
  });

  it.each([
    ["hardware", true],
    ["bar", false],
  ])("without notes, takes the boards off a %s only if they can be told from its walls", (use, unboarded) => {
    const lot = lotDef("lf_1");
    buildLot(world, lot.id, "built", use);
    const panes = countBlocks(world, lot, floor, floor + 6, "window");
    buildLot(world, lot.id, "closed", use);
    world.decayed.clear();
    reopenBuilding(world, lot);
    expect(countBlocks(world, lot, floor, floor + 6, "window")).toBe(unboarded ? panes : 0);
  });
});

describe("convertLegacyRoofs", () => {
  it("swaps a roof of plain blocks for the smooth one, around the player's hole", () => {
    const lot = lotDef("park_lodge");
    const modern = flatWorld();
    buildLot(modern, lot.id, "built", "lodge");
    world.legacyRoofs = true;
    buildLot(world, lot.id, "built", "lodge");
    buildLot(world, "es_n2", "built", "grocery");
    world.legacyRoofs = false;
    world.smoothRoofs?.plans.clear();
    const [hole] = liveRoofCells(modern).filter(({ x, y, z }) => nameAt(world, x, y, z) === "roof_green");
    for (const broken of [world, modern]) broken.set(hole.x, hole.y, hole.z, blockIds.air);
    fillBox(world, lot.x0 + 8, floor, lot.z0, lot.x0 + 8, floor, lot.z0, blockIds.cobble);

    const lots = { [lot.id]: { status: "closed", use: "lodge" }, es_n2: { status: "built", use: "grocery" } } as const;
    expect(convertLegacyRoofs(world, lots)).toMatchObject({ lots: 1, preserved: 1 });
    expect(blocksOf(world, lot, floor + 7)).toBe(blocksOf(modern, lot, floor + 7));
    expect(liveRoofCells(world)).toHaveLength(liveRoofCells(modern).length);
    expect(nameAt(world, lot.x0 + 8, floor, lot.z0)).toBe("cobble");
  });
});

it("an older save loses the slopes that hung under the restaurant's eaves, and keeps what the player put there", () => {
  const { x0, z0 } = fixedBuilding("restaurant");
  const { W, D } = world;
  world.naturalSurface = { base: new Int16Array(W * D).fill(floor - 1) } as unknown as NaturalSurface;
  const { grass, air, cobble } = blockIds;
  const columnAt = (x: number, z: number, base: number) => [x + W * z, base, base, 0, grass];
  const road = columnAt(x0 + 5, z0 - 1, floor - 1);
  const hill = columnAt(x0 + 5, z0 - 9, floor + 2);
  const hanging = columnAt(x0 + 6, z0 - 1, floor + 2);
  const cells = (x: number, z: number) => [0, 1, 2, 3].map((dy) => world.idx(x, floor + dy, z));
  const [low, , grown, cut] = cells(x0 + 6, z0 - 1);
  const [elsewhere] = cells(x0 + 5, z0 - 9);
  const tunnel = world.idx(x0 + 6, floor - 4, z0 - 1);
  const saved = {
    generatedSurface: { version: 1, columns: [road, hanging, hill], edits: [] },
    edits: [low, cobble, grown, grass, elsewhere, grass, cut, air, tunnel, air],
  };
  expect(withoutHangingBanks(world, saved)).toEqual({
    generatedSurface: { version: 1, columns: [road, hill], edits: [] },
    edits: [low, cobble, elsewhere, grass, tunnel, air],
  });
});
