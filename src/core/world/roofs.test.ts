/*
 * Exercises smooth roofs end to end: a builder registers a plan on a small World, its pieces are
 * cut into cells, and the tests read back blocks, cells, plans and overrides. Heights are measured
 * by casting a ray down through the cut cells, so they check geometry rather than voxels. Later
 * cases cover removal, restoring saved plans over a grid, and the stepped roofs written when
 * legacyRoofs is set.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../blocks/registry";
import { raycastRoofCell, roofCellAt, roofCellHasCube, smoothRoofState } from "./roof-cells";
import { restoreRoofs, serializeRoofs } from "./roof-save";
import { addGableRoof, addRoundRoof, addShedRoof, clearRoofCells, removeOwnerRoofs } from "./roofs";
import { World } from "./world";
import { playWorldAdapter } from "./writer";

const { brick, planks, metal } = blockIds;

/** Walls from 4 to 8 in x and 4 to 12 in z, so the ridge runs along z at x = 6.5. */
function house(world = new World(32, 32, 32)): World {
  // Bounds are inclusive, so cells 4 to 8 span x from 4 to 9, with the middle at 6.5. The z side
  // is longer (8 against 4), which picks the axis. Slope and overhang default to 1.
  addGableRoof(world, 4, 4, 8, 12, 10, metal, planks);
  return world;
}

/** Where a ray from the sky meets the roof. */
function roofTop(world: World, x: number, z: number): number | null {
  for (let y = world.H - 1; y >= 0; y--) {
    const cell = roofCellAt(world, Math.floor(x), y, Math.floor(z));
    // A cell can hold a part that this exact x and z misses, so a miss goes on to the cell below.
    // The ray starts at 32, the world's height, hence 32 minus the distance.
    const hit = cell && raycastRoofCell(cell, [x, 32, z], [0, -1, 0]);
    if (hit) return 32 - hit.dist;
  }
  return null;
}

describe("smooth roofs", () => {
  // Expected heights follow from the shapes: the shed gives 0.25 * 6 - 0.5 * 3 + 10 = 10, the cone
  // halfway out 10 + 6 * (1 - 2 / 4) = 13, and the dome 10 + 2 * sqrt(1 - 8 / 16).
  it.each<[string, (world: World) => unknown, number, number, number]>([
    ["a gable's overhang", house, 3.2, 3.1, 10.45],
    ["a gable's ridge", house, 6.5, 13.9, 13.75],
    ["a square gable, along x", (w) => addGableRoof(w, 4, 4, 8, 8, 10, metal, 0, null, 0.5, 0), 4.1, 8.5, 10.5],
    ["a shed", (w) => addShedRoof(w, 2, 2, 9, 9, 5, metal, 0.25, -0.5, 10), 6, 3, 10],
    ["a cone", (w) => addRoundRoof(w, 16.5, 16.5, 10, 4, 6, metal), 18.5, 16.5, 13],
    ["a dome", (w) => addRoundRoof(w, 16.5, 16.5, 10, 4, 2, metal, "dome"), 16.5, 16.5 + Math.sqrt(8), 10 + Math.SQRT2],
  ])("has the height of %s", (_, build, x, z, height) => {
    const world = new World(32, 32, 32);
    build(world);
    expect(roofTop(world, x, z)).toBeCloseTo(height, 5);
  });

  it("fills the gable ends with wall, lets the roof's block win a shared cell, and leaves the attic empty", () => {
    const world = house();
    const hasCube = (y: number) => [roofCellAt(world, 5, y, 4)].some((cell) => cell && roofCellHasCube(cell));
    expect([world.get(5, 11, 4), hasCube(11), world.get(5, 12, 4), hasCube(12)]).toEqual([planks, true, metal, false]);
    expect([world.get(4, 10, 8), world.get(6, 11, 8), roofTop(world, 2.9, 8)]).toEqual([planks, 0, null]);
  });

  it("ignores a plan that it knows, even with another block", () => {
    const world = house();
    // Block ids are not part of a plan's key, so the brick gable matches the metal one and addRoof
    // returns early.
    expect(addGableRoof(world, 4, 4, 8, 12, 10, brick, brick).roof).toBe(metal);
    expect(world.data.includes(brick)).toBe(false);
  });

  it("makes a cube of a cell for good, even when its own block is written", () => {
    const world = house();
    world.recordEdits = true;
    world.set(3, 10, 8, metal);
    expect([roofCellAt(world, 3, 10, 8), world.edits.size, world.dirty[0]]).toEqual([null, 1, 1]);
    world.put(3, 10, 9, brick);
    expect(roofCellAt(world, 3, 10, 9)).toBeNull();
    expect(roofCellAt(world, 3, 10, 10)).not.toBeNull();
  });

  it("takes down one owner's roofs but keeps a crossing roof and the player's block", () => {
    const world = house();
    addGableRoof({ ...playWorldAdapter(world), roofOwner: "lot" }, 4, 6, 14, 10, 10, brick, 0);
    // This cell lies in the lot roof's overhang, one row outside z = 6. Its block no longer
    // matches the roof's, so removal leaves it alone.
    world.set(12, 10, 5, planks);
    removeOwnerRoofs(world, "lot");
    const expected = house();
    expected.gset(12, 10, 5, planks);
    expect(world.data).toEqual(expected.data);
    expect([smoothRoofState(world).plans.size, roofTop(world, 3.2, 8)]).toEqual([1, expect.closeTo(10.45)]);
  });

  it("drops a plan only with its last cell", () => {
    const world = house();
    // Only cells from y = 12 up go; the lower slopes still name the plan as owner, which keeps it.
    clearRoofCells(world, 0, 0, 31, 31, 12);
    expect([roofTop(world, 6.5, 8), serializeRoofs(world).roofs.length]).toEqual([null, 1]);
    clearRoofCells(world, 0, 0, 31, 31);
    expect([serializeRoofs(world).roofs, smoothRoofState(world).chunks.size]).toEqual([[], 0]);
  });

  it("skips damaged plans and keeps the rest", () => {
    const cone = { kind: "cone", cx: 9, cz: 9, y: 5, radius: 2, rise: 2, roof: metal };
    const [gable] = serializeRoofs(house()).roofs;
    // In order: no record, a radius over 64, an unknown block, a slope that is text, and an x1
    // below x0.
    const damaged = [
      null,
      { ...cone, radius: 65 },
      { ...cone, roof: 255 },
      { ...gable, slope: "1" },
      { ...gable, x1: 3 },
    ];
    const world = new World(32, 32, 32);
    restoreRoofs(world, [...damaged, cone, gable], [-1, 1.5, 7]);
    expect(serializeRoofs(world)).toMatchObject({ roofs: [cone, gable], roofOverrides: [7] });
  });

  it.each([
    [undefined, false],
    [[], true],
  ])("with the roofs %j and no overrides, an edited cell is smooth: %s", (roofs, smooth) => {
    const world = house();
    // Writing to the map directly skips the World's own write path, so only restoreRoofs can turn
    // this edit into an override.
    world.edits.set(world.idx(3, 10, 8), metal);
    restoreRoofs(world, roofs, undefined);
    expect(roofCellAt(world, 3, 10, 8) !== null).toBe(smooth);
  });

  it.each([
    ["simple", ["...R...", "..RWR..", ".RWWWR.", "RWWWWWR"], 0],
    ["pitch", ["...R...", "..RWR..", ".RWWWR.", "RWWWWWR"], planks],
    ["pediment", [".......", ".......", "..RRR..", "RRRRRRR"], metal],
  ] as const)("writes an older save's %s gable as steps", (mode, gableEnd, underEaves) => {
    const world = new World(32, 32, 32);
    world.legacyRoofs = true;
    addGableRoof(world, 4, 4, 8, 12, 10, metal, planks, "z", 1, 1, mode);
    // Any other block gives undefined, which join turns into nothing, so the row comes out short
    // and the comparison fails.
    const letter = (x: number, y: number) => ".RW"[[0, metal, planks].indexOf(world.get(x, y, 4))];
    expect([13, 12, 11, 10].map((y) => [3, 4, 5, 6, 7, 8, 9].map((x) => letter(x, y)).join(""))).toEqual(gableEnd);
    expect([world.get(4, 10, 8), roofCellAt(world, 3, 10, 8)]).toEqual([underEaves, null]);
  });
});
