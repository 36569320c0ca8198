/*
 * Checks natural trees from registration through collision to saving, in small worlds whose logs
 * are placed by hand. `plant` writes the logs as blocks and registers them as one tree; the tests
 * then compare its structure, pieces, ray hits or saved form with answers worked out beforehand.
 * Order matters around `recordEdits`: a tree planted once it is on counts as grown in play and is
 * saved. The second group writes logs without registering them, and leaves it to the migration to
 * find the tree.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../blocks/registry";
import { treeHash } from "../hash";
import type { NaturalTreeCell } from "./overlay-types";
import { naturalSurfaceHeight } from "./surface";
import { fillBox, groundWorld, trunkPlaces, writeLogs } from "./test-worlds";
import { naturalTreeCollides, naturalTreePieces, raycastNaturalTrees } from "./tree-collision";
import { migrateNaturalTrees } from "./tree-migration";
import { treeLogPieces } from "./tree-pieces";
import { restoreNaturalTrees, serializeNaturalTrees } from "./tree-save";
import { isLimbTip, isTrunkCell, limbParent } from "./tree-structure";
import { naturalTreeCellAt, naturalTreeState, registerNaturalTree } from "./trees";
import { World } from "./world";
import { serializeWorld } from "./world-save";

const { log, leaves, brick } = blockIds;

/**
 * The first place is the root. A refusal throws, so the tests need no null checks of their own.
 */
function plant(world: World, places: number[][], kind = "oak") {
  const [x, y, z] = places[0];
  const tree = registerNaturalTree(world, { x, y, z, kind, cells: writeLogs(world, places) });
  if (!tree) throw new Error("The tree was refused");
  return tree;
}

/** A trunk at the edge of a chunk, and a limb of two logs that reaches into the next. */
const oakPlaces = [...trunkPlaces(15, 2, 8, 6), [16, 6, 8], [17, 7, 8]];

describe("natural trees", () => {
  it("bends by a fixed hash", () => {
    expect(treeHash(1, 2, 3)).toBe(0.13811971782706678);
  });

  it("keeps only the logs of a registration", () => {
    const world = new World(32, 32, 16);
    // A leaf, a height above the world, a fraction, a missing block and no list at all: none
    // becomes a cell, and a registration with nothing else is refused.
    const junk = [[1, 2, 1, leaves], [1, 99, 1, log], [1.5, 1, 1, log], [1, 3, 1], null];
    expect(registerNaturalTree(world, { x: 1, y: 1, z: 1, cells: junk })).toBeNull();
    const tree = registerNaturalTree(world, { x: 1, y: 1, z: 1, kind: "palm", cells: [...junk, [1, 1, 1, log]] });
    expect([tree?.kind, tree?.cells.length, tree?.dynamic]).toEqual(["oak", 1, false]);
  });

  // biome-ignore format: table
  it.each([
    ["oak", oakPlaces, "TTTTTT46", [7]],
    ["oak", [[5, 2, 5], [6, 3, 5], [5, 3, 6], [6, 4, 5], [8, 5, 5]], "TT1T-", [2, 4]],
    ["fallen", [[5, 2, 5], [6, 2, 5], [7, 2, 5]], "-01", [2]],
  ])("finds the trunk of an %s, the log that each limb grows from, and the tips", (kind, places, links, tips) => {
    const { cells } = plant(new World(32, 32, 16), places, kind);
    // One sign a log: T for trunk, the parent's index for a limb, a dash for no parent. In the
    // second row logs 1 and 2 are equally near the root, and the lower cell index wins the trunk.
    // Log 2 then has a squared distance of 2 to both 0 and 1, and takes 1 as the level one. Log 4
    // is at 5 from log 3, over the limit of 2.05 squared, about 4.2.
    const linkOf = (cell: NaturalTreeCell) => {
      if (isTrunkCell(cell)) return "T";
      const parent = limbParent(cell);
      return parent ? cells.indexOf(parent) : "-";
    };
    expect(cells.map(linkOf).join("")).toBe(links);
    expect(cells.flatMap((cell, i) => (!isTrunkCell(cell) && isLimbTip(cell) ? [i] : []))).toEqual(tips);
  });

  it("is thinner than its blocks to bodies and rays", () => {
    const world = new World(32, 32, 16);
    const tree = plant(world, oakPlaces);
    const collides = (x: number, y: number) => naturalTreeCollides(world, x, y, 8.5, 0.05, 0.5);
    // At height 4 the trunk's radius is about 0.34 around x = 15.5, so a box that begins at 15.65
    // touches it and one at 15.92 does not, though the block runs to 16. The last two boxes lie in
    // the next chunk, whose list must hold the tree too.
    expect([collides(15.7, 4), collides(15.97, 4), collides(16.5, 6.3), collides(16.5, 5)]).toEqual([
      true,
      false,
      true,
      false,
    ]);
    // A precision of 0.8 digits allows about 0.08 either way, so a hit on the block's flat side at
    // x = 16, a distance of 4, would fail.
    const hit = raycastNaturalTrees(world, [20, 4.5, 8.5], [-1, 0, 0]);
    expect(hit).toMatchObject({
      x: 15,
      y: 4,
      id: log,
      tree,
      dist: expect.closeTo(4.18, 0.8),
      nx: expect.closeTo(1, 0.8),
    });
    expect(raycastNaturalTrees(world, [20, 4.5, 8.5], [-1, 0, 0], 0, 4)).toBeNull();
    // Zero times Infinity is not a number, so a vertical ray without a limit works only because
    // the world's diagonal replaces its length.
    expect(raycastNaturalTrees(world, [17.5, 40, 8.5], [0, -1, 0], 0, Infinity)).toMatchObject({ x: 17, y: 7 });
  });

  it("is rooted in the ground on a slope, also where that falls away under it", () => {
    const world = groundWorld((x) => 20 - 0.9 * x);
    const tree = plant(world, trunkPlaces(10, 12, 8, 5));
    const roots = treeLogPieces(world, tree.cells[0]).flatMap(({ faces }) => faces.flatMap(({ p }) => p));
    const below = Math.min(...roots.map(([, y]) => y));
    // A missing surface counts as 0 and fails, since the root must also stay above 10.
    expect(below).toBeLessThanOrEqual(naturalSurfaceHeight(world, 11, 8.5) ?? 0);
    expect(below).toBeGreaterThan(10);
  });

  it("loses a log to any write, and shows the cuts", () => {
    const world = new World(32, 32, 16);
    const tree = plant(world, trunkPlaces(8, 2, 8, 4));
    const caps = () => naturalTreePieces(world, tree).flatMap((piece) => piece.faces.filter((f) => f.cap && f.visible));
    expect(caps()).toHaveLength(2);
    // The block stays the same, but the write alone takes the log out of the tree.
    world.set(8, 4, 8, log);
    expect([naturalTreeCellAt(world, 8, 4, 8), naturalTreeCollides(world, 8.5, 4.2, 8.5, 0.3, 0.5)]).toEqual([
      null,
      false,
    ]);
    // The root's underside, the top of log 3, the underside of log 5 and the trunk's top.
    expect(caps().map((face) => face.p[0][1])).toEqual([2, 4, 5, 6]);
  });

  it("hands a cell over to a later tree, and is replaced by one with its root", () => {
    const world = new World(32, 32, 16);
    const first = plant(world, oakPlaces);
    // Fills the cache, so that the handover has old pieces to drop.
    naturalTreePieces(world, first);
    const second = registerNaturalTree(world, { x: 17, y: 7, z: 8, cells: [[17, 7, 8, log]] });
    expect(naturalTreeCellAt(world, 17, 7, 8)?.tree).toBe(second);
    expect(naturalTreePieces(world, first).some((piece) => piece.cell.x === 17)).toBe(false);
    // This shares the first tree's root and so removes all of that tree, but not the cell that
    // `second` took over.
    plant(world, trunkPlaces(15, 2, 8, 2));
    expect([naturalTreeCellAt(world, 16, 6, 8), naturalTreeCellAt(world, 17, 7, 8)?.tree]).toEqual([null, second]);
  });

  it("keeps the pieces of a bounded number of trees", () => {
    const world = new World(32, 32, 4);
    const trees = Array.from({ length: 300 }, (_, i) => plant(world, [[i % 32, 1, i >> 5]]));
    for (const tree of trees) naturalTreePieces(world, tree);
    // The 44 trees met first have lost their pieces.
    expect(trees.findIndex((tree) => tree.parts !== null)).toBe(300 - 256);
  });

  it("saves the trees grown in play while a log of them stands, and skips damaged ones", () => {
    const world = new World(32, 32, 16);
    plant(world, trunkPlaces(2, 2, 2, 2));
    world.recordEdits = true;
    plant(world, trunkPlaces(5, 2, 5, 2), "apple");
    plant(world, trunkPlaces(9, 2, 9, 1));
    world.set(5, 3, 5, 0);
    world.set(9, 2, 9, 0);
    // Both logs are expected, also the felled one: the overrides record the felling separately.
    const cells = trunkPlaces(5, 2, 5, 2).map((place) => [...place, log]);
    expect(serializeNaturalTrees(world)).toEqual([[5, 2, 5, "apple", cells]]);

    const loaded = new World(32, 32, 16);
    // Only the third entry is sound. Unlike a registration, a restore skips an unknown kind
    // instead of making it an oak.
    restoreNaturalTrees(loaded, [[1, 2, 5, "palm", cells], [2, 2, 5, "oak", cells, 0], [5, 2, 5, "apple", cells], 4]);
    expect([...naturalTreeState(loaded).trees.keys()]).toEqual(["5,2,5"]);
  });
});

describe("trees of an older save", () => {
  // Nine leaves, one more than the migration asks for; taking two away leaves seven.
  function grownWorld(id: number): World {
    const world = groundWorld();
    fillBox(world, [7, 9, 7], [9, 9, 9], leaves);
    world.recordEdits = true;
    writeLogs(world, trunkPlaces(8, 5, 8, 3), id);
    return world;
  }
  const noOrchard = { orchard: [] };

  it.each<[string, (world: World) => void, number]>([
    ["a planted tree", () => {}, 1],
    ["too few leaves", (world) => fillBox(world, [7, 9, 7], [8, 9, 7], 0), 0],
    ["two trunks grown together", (world) => writeLogs(world, trunkPlaces(9, 5, 8, 3)), 0],
    ["logs against a wall", (world) => world.set(9, 6, 9, brick), 0],
    ["logs beside a room", (world) => world.markInside(7, 5, 7, 8, 3), 0],
    ["logs on a floor", (world) => world.set(8, 4, 8, brick), 0],
  ])("%s", (_, change, count) => {
    const world = grownWorld(blockIds.birch_log);
    change(world);
    expect(migrateNaturalTrees(world, noOrchard, { edits: serializeWorld(world).edits })).toBe(count);
    expect(naturalTreeCellAt(world, 8, 6, 8)?.tree.kind).toBe(count ? "birch" : undefined);
  });

  it("takes an orchard tree once, as an apple, and only from a save without trees", () => {
    const world = grownWorld(log);
    const farm = { orchard: [{ x: 8, y: 5, z: 8, growth: 1 }] };
    const { edits } = serializeWorld(world);
    // An empty list still counts as a section, so nothing is migrated.
    expect(migrateNaturalTrees(world, farm, { edits, naturalTrees: [] })).toBe(0);
    // The orchard goes first and claims the logs, so the search through the edits does not count
    // them again as an oak.
    expect(migrateNaturalTrees(world, farm, { edits })).toBe(1);
    expect(serializeNaturalTrees(world).map((tree) => tree[3])).toEqual(["apple"]);
  });
});
