import { describe, expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { makeRng } from "../../core/rng";
import type { World } from "../../core/world/world";
import { copyWriter } from "../../core/world/writer";
import { fillBox } from "../parts/kit";
import type { BuildingSite } from "../parts/outline";
import { canStand, countBlocks, nameAt, walkFrom } from "../parts/test-ground";
import { detectBuildingRooms } from "./detect";
import { splitApartment } from "./flats";
import { furnishBuilding } from "./furnish";
import { type Item, RoomFurnisher } from "./furnisher";
import { chair, table } from "./pieces";
import { roomRecipes } from "./recipes";
import { placeShopCounter } from "./recipes-trade";
import type { FurnishTarget } from "./room";
import { emptyShell, shellFloor as y } from "./test-shell";

type Shell = { world: World; building: BuildingSite };

function furnisherOf({ world, building }: Shell, seed = 1, target: FurnishTarget = world): RoomFurnisher {
  const furnisher = new RoomFurnisher(target, detectBuildingRooms(world, building, y)[0], makeRng(seed));
  furnisher.door = building.door;
  return furnisher;
}

function count({ world, building }: Shell, block: BlockName, up = 0): number {
  return countBlocks(world, building, y + up, y + up, block);
}

/** The layers of a shell as plain numbers, which compare quickly. */
function blocksOf({ world }: Shell): string {
  return world.data.slice(world.idx(0, y - 1, 0), world.idx(0, y + 5, 0)).join();
}

describe("placing furniture", () => {
  const shelf = (height: number): number[] => new Array(height).fill(blockIds.shelf);
  // A room of 3 by 8 and 3 high, in room coordinates x 1 to 3 and z 1 to 8, with its doorway at (2, 0).
  // biome-ignore format: table
  it.each<[string, Item[], boolean]>([
    ["a table by the wall", [[1, 5, table]], true],
    ["a wall of tables across the room", [[1, 5, table], [2, 5, table], [3, 5, table]], false],
    ["the same with a chair, which one can pass", [[1, 5, table], [2, 5, chair], [3, 5, table]], true],
    ["tables that shut in a corner", [[1, 7, table], [2, 8, table]], false],
    ["a chair two steps behind the door", [[2, 2, chair]], false],
    ["a chair three steps behind the door", [[2, 3, chair]], true],
    ["a group that reaches into the wall", [[3, 5, table], [4, 5, table]], false],
    ["two pieces on one cell", [[1, 5, table], [1, 5, chair]], false],
    ["a stack with air above it", [[1, 5, shelf(2)]], true],
    ["a stack up to the ceiling", [[1, 5, shelf(3)]], false],
  ])("%s", (_, items, accepted) => {
    const shell = emptyShell(3, 8, 3);
    const room = furnisherOf(shell);
    const before = blocksOf(shell);
    expect(room.place(items)).toBe(accepted);
    expect(blocksOf(shell) !== before).toBe(accepted);
    // A refusal must leave no trace in the furnisher either.
    if (!accepted) expect([room.nFree, room.place([[1, 5, table]])]).toEqual([25, true]);
  });

  it("keeps the floor clear beside a fixture and under a parked vehicle", () => {
    const shell = emptyShell(12, 12);
    shell.world.gset(5, y, 10, blockIds.chest);
    const truck = { kind: "truck", x: 12.5, y, z: 13.5, yaw: Math.PI / 2, foot: [0.9, 2.4] as [number, number] };
    const room = furnisherOf(shell, 1, { ...copyWriter(shell.world), parkedHere: [truck] });
    const usable = (x: number, z: number): boolean => room.usable(x - 4, z - 4);
    expect([usable(6, 10), usable(7, 10)]).toEqual([false, true]);
    expect([usable(14, 14), usable(15, 13), usable(12, 15)]).toEqual([false, true, true]);
  });

  it("keeps tall pieces off windows only when asked", () => {
    const shell = emptyShell(6, 6);
    for (const [x0, z0, x1, z1] of [
      [4, 4, 4, 11],
      [11, 4, 11, 11],
      [4, 11, 11, 11],
    ]) {
      fillBox(shell.world, x0, y + 1, z0, x1, y + 1, z1, blockIds.window);
    }
    const room = furnisherOf(shell);
    const run = [shelf(2), shelf(2), shelf(2)];
    expect(room.wallRun(run, { noGlass: true })).toBeUndefined();
    expect(room.wallRun(run)).toBeDefined();
  });

  it.each<[string, number, boolean, number | undefined]>([
    ["hangs under a high ceiling", 4, false, 3],
    ["is set into a low ceiling with a roof above", 3, true, 3],
    ["makes no hole in a bare low roof", 3, false, undefined],
  ])("a lamp %s", (_, head, roofed, lampHeight) => {
    const shell = emptyShell(4, 4, head);
    if (roofed) fillBox(shell.world, 4, y + head + 6, 4, 9, y + head + 6, 9, blockIds.planks);
    furnisherOf(shell).lamps(5);
    expect([1, 2, 3, 4].find((up) => count(shell, "lamp", up) > 0)).toBe(lampHeight);
  });
});

describe("recipes", () => {
  it.each(Object.entries(roomRecipes))("%s leaves rooms of any shape walkable", (_, recipe) => {
    // biome-ignore format: table
    const shapes = [[2, 12, 3], [6, 6, 4], [17, 9, 2], [15, 22, 5]];
    shapes.forEach(([width, depth, head], seed) => {
      const shell = emptyShell(width, depth, head);
      const { world, building } = shell;
      const room = furnisherOf(shell, seed);
      recipe(room);
      const reached = walkFrom(world, [building.door[0], y, 4], building);
      const floor = room.points().filter(([x, z]) => canStand(world, 4 + x, y, 4 + z));
      expect([reached.size, room.nFree]).toEqual([floor.length, floor.length]);
      if (width > 6) expect(count(shell, "air")).toBeLessThan(width * depth - 5);
    });
  });

  it.each<[use: string, width: number, depth: number, up: number, expected: Partial<Record<BlockName, number>>]>([
    ["townhall", 16, 14, 0, { table: 9, desk: 1, fence: 10, chair: 10 + 3 * 8 }],
    ["townhall", 16, 12, 0, { table: 5, fence: 0, desk: 6 }],
    ["lighthouse", 6, 8, 0, { table: 1, chair: 1 }],
    ["home", 7, 6, 0, { bed: 6, stove: 1, fridge: 1 }],
    ["motel", 7, 6, 0, { bed: 6, stove: 0 }],
    ["icehouse", 9, 7, 2, { ice: 5, shelf: 0 }],
    ["feedstore", 12, 9, 0, { shelf: 0, counter: 3 }],
    ["bar", 12, 9, 0, { stove: 2, counter: 6 }],
  ])("furnishes a %s of %i by %i", (use, width, depth, up, expected) => {
    const shell = emptyShell(width, depth);
    furnishBuilding(shell.world, shell.building, use, y);
    const names = Object.keys(expected) as BlockName[];
    expect(Object.fromEntries(names.map((name) => [name, count(shell, name, up)]))).toEqual(expected);
  });

  it("leaves an aisle between a chapel's pews", () => {
    const shell = emptyShell(5, 12);
    furnishBuilding(shell.world, shell.building, "funeral", y);
    expect([6, 7, 8].map((x) => nameAt(shell.world, x, y, 9))).toEqual(["chair", "air", "chair"]);
  });

  it("stands a shop's counter off a side wall, with the clerk's aisle kept behind it", () => {
    const room = furnisherOf(emptyShell(16, 8));
    const spot = placeShopCounter(room);
    if (!spot) throw new Error("no counter");
    expect(spot.dz).toBe(0);
    expect(room.blockAt(spot.x - spot.dx, spot.z + 1)).toBe(blockIds.counter);
    expect([room.blockAt(spot.x, spot.z + 1), room.usable(spot.x, spot.z + 1)]).toEqual([blockIds.air, false]);
  });

  it("furnishes alike for one salt, otherwise for another, and not at all without a plan", () => {
    const furnished = (use: string, salt: number): string => {
      const shell = emptyShell(8, 8);
      furnishBuilding(shell.world, shell.building, use, y, salt);
      return blocksOf(shell);
    };
    const first = furnished("home", 3);
    expect([3, 4].map((salt) => furnished("home", salt) === first)).toEqual([true, false]);
    expect(furnished("landfill", 3) === blocksOf(emptyShell(8, 8))).toBe(true);
  });
});

describe("flats", () => {
  const split = ({ world, building }: Shell) => splitApartment(world, detectBuildingRooms(world, building, y)[0]);

  it("divides a long room with walls of its own material and doorways on the middle line", () => {
    const shell = emptyShell(5, 20);
    expect(split(shell)?.map((flat) => [flat.cells.length, flat.entries.length])).toEqual([
      [31, 2],
      [30, 2],
      [30, 1],
    ]);
    const partition = [5, 6, 7, 8, 9].map((x) => nameAt(shell.world, x, y + 3, 11));
    expect(partition).toEqual(["brick", "brick", "air", "brick", "brick"]);
  });

  it.each<[string, number, (world: World) => void]>([
    ["is short", 10, () => {}],
    ["has a pillar before the doorway", 20, (world) => fillBox(world, 7, y, 12, 7, y + 3, 12, blockIds.brick)],
  ])("builds nothing in a room that %s", (_, depth, change) => {
    const shell = emptyShell(5, depth);
    change(shell.world);
    const before = blocksOf(shell);
    expect(split(shell)).toBeUndefined();
    expect(blocksOf(shell) === before).toBe(true);
  });
});
