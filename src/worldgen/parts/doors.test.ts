/*
 * Checks how entrances are cut, framed, paved and recorded, by reading back block names and the
 * openings held by the world. The entry cases put a hollow box on flat ground, run `cutEntry` on
 * it and compare rows of blocks or the record left behind. The last case needs no walls: it calls
 * the recording functions directly, through several writers that reach the same world's openings.
 * Each case builds its own world, so no blocks or records carry over.
 */
import { describe, expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { doorwayValid } from "../../core/world/doorways";
import type { World } from "../../core/world/world";
import { copyWriter } from "../../core/world/writer";
import { cutEntry, recordDoorOpening, removeDoorOpenings } from "./doors";
import { fillBox, wallBox } from "./kit";
import { countBlocks, flatWorld, nameAt } from "./test-ground";

const y = 5;
/**
 * The bounds are half-open, so the east and south walls stand at 18, which is the inclusive bound
 * that `walls` passes to `wallBox`.
 */
const house = { id: "house", x0: 10, z0: 10, x1: 19, z1: 19, door: [14, 8] as Point };

function walls(block: BlockName = "brick"): World {
  const world = flatWorld(32, y - 1);
  wallBox(world, 10, y, 10, 18, y + 4, 18, blockIds[block]);
  return world;
}

/** The blocks from x 12 to 16 in one row. */
function row(world: World, level: number, z: number): string {
  return [12, 13, 14, 15, 16].map((x) => nameAt(world, x, level, z)).join(" ");
}

describe("cutting an entry", () => {
  // biome-ignore format: table
  it.each<[Point, number, object]>([
    [[14, 8], 1, { x: 14, z: 10, ox: 0, oz: -1, alongX: true, width: 1, height: 2 }],
    [[13, 19], 3, { x: 12, z: 18, ox: 0, oz: 1, alongX: true, width: 3, height: 3 }],
    [[7, 14.4], 3, { x: 10, z: 13, ox: -1, oz: 0, alongX: false, width: 3, height: 3 }],
    [[22, 12], 1, { x: 18, z: 12, ox: 1, oz: 0, alongX: false, width: 1, height: 2 }],
    [[10, 8], 1, { x: 10, z: 10, ox: -1, oz: 0, alongX: false }],
  ])("opens the wall that faces %j", (door, width, expected) => {
    const world = walls();
    cutEntry(world, { ...house, door }, y, width);
    const openings = [...world.doorOpenings.values()];
    // The match also fixes the number of openings at one. The recorded cell is the low end of the
    // opening: a door point of [7, 14.4] clamps and rounds to x 10, z 14, and width 3 starts one
    // cell lower, at z 13.
    expect(openings).toMatchObject([{ ...expected, y, building: "house", generated: true }]);
    expect(doorwayValid(world, openings[0])).toBe(true);
  });

  it("frames the door in the wall's contrast, around a window, and leaves logs alone", () => {
    const world = walls();
    // The window sits where the surround is probed first and has no surround of its own, so the
    // block must come from the brick on the other side, at x 15.
    world.gset(13, y + 1, 10, blockIds.window);
    cutEntry(world, house, y);
    expect([y + 2, y + 1, y].map((level) => row(world, level, 10))).toEqual([
      "brick stone_brick stone_brick stone_brick brick",
      "brick window air stone_brick brick",
      "brick stone_brick air stone_brick brick",
    ]);
    const cabin = walls("log");
    cutEntry(cabin, house, y);
    // Logs get no surround, yet the threshold is still paved.
    expect([row(cabin, y + 2, 10), nameAt(cabin, 14, y - 1, 9)]).toEqual(["log log log log log", "stone_brick"]);
  });

  it("digs out loose ground, builds only the first step over a drop, and leaves a rock", () => {
    const world = walls();
    // The dirt is three high but only two cells are dug out, so the one at y + 2 stays.
    fillBox(world, 13, y, 8, 13, y + 2, 9, blockIds.dirt);
    // Both steps at x 14 lose their ground. The near one, at z 9, is rebuilt with cobble under it;
    // the far one, at z 8, stays open.
    fillBox(world, 14, y - 2, 8, 14, y - 1, 9, blockIds.air);
    world.gset(15, y, 9, blockIds.stone);
    cutEntry(world, house, y, 3);
    expect([y + 2, y + 1, y, y - 1, y - 2].map((level) => row(world, level, 9))).toEqual([
      "air dirt air air air",
      "air air air air air",
      "air air air stone air",
      "grass stone_brick stone_brick grass grass",
      "dirt dirt cobble dirt dirt",
    ]);
    expect(row(world, y - 1, 8)).toBe("grass stone_brick air stone_brick grass");
  });

  it.each<[string, string, number, BlockName, number | undefined, number]>([
    ["a wide apartment door", "apartment", 3, "brick", undefined, 2],
    ["one with a ledge far above", "apartment", 3, "brick", y + 12, 2],
    ["one under a balcony", "apartment", 3, "brick", y + 11, 0],
    ["a narrow one", "apartment", 1, "brick", undefined, 0],
    ["one in glass", "apartment", 3, "glass", undefined, 0],
    ["a shop door", "shop", 3, "brick", undefined, 0],
  ])("lights a canopy over %s or not", (_, type, width, wall, ledgeY, lamps) => {
    const world = walls(wall);
    // The canopy would lie at y + 3 and needs eight open cells above it, up to y + 11. A ledge at
    // y + 12 is just out of range, and one at y + 11 over this single end cell stops the whole
    // canopy.
    if (ledgeY) world.gset(16, ledgeY, 9, blockIds.planks);
    cutEntry(world, { ...house, type }, y, width);
    expect(countBlocks(world, { x0: 10, z0: 9, x1: 19, z1: 10 }, y, y + 4, "lamp")).toBe(lamps);
  });
});

it("records an opening once, under the nearest owner, and forgets a building's openings alone", () => {
  const world = flatWorld(32, y - 1);
  const lotWriter = { ...copyWriter(world), roofOwner: "lot" };
  const at = (x: number) => ({ x, y, z: 4, ox: 0, oz: 1 });
  recordDoorOpening(world, { ...at(1), building: "old" });
  // The owner is not part of the key, so this replaces the record of "old" and keeps its place in
  // the map's order.
  recordDoorOpening(lotWriter, at(1));
  recordDoorOpening({ ...lotWriter, doorOwner: "project" }, at(2));
  recordDoorOpening(lotWriter, { ...at(3), building: "named" });
  const owners = () => [...world.doorOpenings.values()].map((opening) => opening.building);
  expect(owners()).toEqual(["lot", "project", "named"]);
  removeDoorOpenings(lotWriter, "project");
  expect(owners()).toEqual(["lot", "named"]);
});
