/*
 * Draws with LotBuilder, parkVehicle and plantOrchardTree on a flat world, then reads back its
 * blocks, doors, roofs and trees. The first suite repeats the same local calls with the door on
 * the north, south, west and east, so expectations in u and v stay the same while the table
 * supplies the world's side. The second suite keeps the north door and pins spacing, visiting
 * order and counts. Each test calls lotWithDoor for itself. Where editRev is compared, it serves
 * as a count of the cells written.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { lotRow } from "../../core/valley/lot-def";
import { doorwayValid } from "../../core/world/doorways";
import type { ParkedVehicle } from "../../core/world/records";
import { playWorldAdapter } from "../../core/world/writer";
import { countBlocks, flatWorld } from "../parts/test-ground";
import { lotBuilder } from "./builder";
import { parkVehicle } from "./builder-parking";
import { plantOrchardTree } from "./builder-trees";

const { air, brick, fence, window } = blockIds;
const level = 4;

/** A lot of 14 by 10 cells from (10, 20). */
function lotWithDoor(door: Point) {
  const world = flatWorld(48, level);
  const parked: ParkedVehicle[] = [];
  // Vehicles are only collected in a list here. Without a park member parkVehicle would return at
  // once.
  const writer = { ...playWorldAdapter(world), park: (vehicle: ParkedVehicle) => parked.push(vehicle) };
  return { world, parked, lot: lotBuilder(writer, lotRow("lot", "com", ["bar"], [10, 24, 20, 30], door), level) };
}

// biome-ignore format: table
describe.each<[side: string, door: Point, origin: Point, size: number[], du: number, street: Point]>([
  ["n", [13, 18], [10, 20], [14, 10], 3, [0, -1]],
  ["s", [13, 30], [23, 29], [14, 10], 10, [0, 1]],
  ["w", [9, 29], [10, 29], [10, 14], 1, [-1, 0]],
  ["e", [25, 29], [23, 20], [10, 14], 8, [1, 0]],
])("a lot that faces %s", (side, door, origin, size, du, street) => {
  it("has its own frame, which covers the lot exactly", () => {
    const { world, lot } = lotWithDoor(door);
    expect([lot.side, lot.xz(0, 0), [lot.w, lot.d], lot.du]).toEqual([side, origin, size, du]);
    lot.floor(brick);
    // 14 times 10 is 140 on each side. The block count shows that no cell is missed, the equal
    // edit count that nothing is written twice or outside the lot.
    expect([countBlocks(world, lot.lot, level, level, "brick"), world.editRev]).toEqual([140, 140]);
  });

  it("records doors of even width on the very cells that it cuts", () => {
    const { world, lot } = lotWithDoor(door);
    const { y } = lot;
    lot.shell(0, y, 0, 9, y + 3, 9, brick);
    // Width 2 puts one cell before u = 4 and none after it, so columns 3 and 4 open. Where u runs
    // against the world's axis the span has to be mirrored, or 4 and 5 would open instead.
    lot.door(4, 0, y, 2);
    lot.doorV(9, 4, y, 4, 3);
    // recordDoor clears nothing, so cells v = 3 and 4 are emptied by hand, and the record has to
    // span exactly those two.
    lot.fill(0, y, 3, 0, y + 1, 4, air);
    lot.recordDoor(0, 4, y, 2, 2, "v");
    expect([2, 3, 4, 5].map((u) => lot.g(u, y, 0) === air)).toEqual([false, true, true, false]);
    const [front, right, left] = [...world.doorOpenings.values()];
    expect([front, right, left].map((opening) => doorwayValid(world, opening))).toEqual([true, true, true]);
    expect([[front.ox, front.oz], [right.ox, right.oz], front.building]).toEqual([street, lot.right, "lot"]);
    // The side doors face opposite ways, so their outward steps cancel out.
    expect([left.ox + right.ox, left.oz + right.oz]).toEqual([0, 0]);
  });

  it("runs a roof's ridge along the local axis", () => {
    const { world, lot } = lotWithDoor(door);
    // The box spans 8 along u and 4 along v, so its ridge defaults to u; the next call forces v.
    // With the street to the north or south, u lies along the world's x, otherwise along z.
    lot.roof(0, 0, 8, 4, 9, blockIds.roof_red, brick);
    lot.roof(0, 0, 8, 4, 20, blockIds.roof_red, brick, "v");
    const axes = [...(world.smoothRoofs?.plans.values() ?? [])].map((plan) => plan.kind === "gable" && plan.axis);
    expect(axes).toEqual(street[0] === 0 ? ["x", "z"] : ["z", "x"]);
  });

  it("parks a vehicle on the centre of a cell, facing the street", () => {
    const { parked, lot } = lotWithDoor(door);
    // 3.5 and 4.5 are the middle of cell (3, 4). The pad counts whole cells instead, u = 3 and v =
    // 4 to 5, one layer above the vehicle's own level.
    parkVehicle(lot, "police", 3.5, 4.5, [3, 3, 4, 5]);
    const [x, z] = lot.xz(3, 4);
    // Yaw turns from positive z towards positive x: 0 faces south, a quarter turn east, half a
    // turn north.
    const yaw = Math.atan2(street[0], street[1]);
    expect(parked).toEqual([{ kind: "police", x: x + 0.5, y: level + 1, z: z + 0.5, yaw, foot: [0.95, 2.1] }]);
    expect(lot.g(3, level + 2, 5)).toBe(blockIds.metal_dark);
  });
});

describe("the lot's vocabulary", () => {
  const columns = Array.from({ length: 14 }, (_, u) => u);

  it("fills a reversed box in ascending order, but draws no reversed shell", () => {
    const { world, lot } = lotWithDoor([13, 18]);
    // u0 is 3 and u1 is 0, so the loop over u never runs.
    lot.shell(3, 6, 0, 0, 6, 3, brick);
    expect(world.editRev).toBe(0);
    const visited: string[] = [];
    lot.fill(1, 7, 1, 0, 6, 0, (u, y, v) => {
      visited.push(`${u}${y}${v}`);
      return brick;
    });
    expect(visited.join(" ")).toBe("060 160 061 161 070 170 071 171");
  });

  it("spaces windows, bay lines and a fence's gap", () => {
    const { world, lot } = lotWithDoor([13, 18]);
    // Front columns run from 1 + 2 to 12 - 2 in steps of 3, which gives 3, 6 and 9. The far side
    // gets v = 2 and 5, so five windows in all.
    lot.wins(1, 0, 12, 8, 7, 7, window, 3, 2, "fs");
    // Bay lines start one column in and are at most four cells long: v = 3 is still white and v =
    // 4 is asphalt again.
    lot.park(0, 0, 7, 6);
    lot.fenceRect(0, 0, 13, 9, 5, 6);
    expect(columns.filter((u) => lot.g(u, 7, 0) === window)).toEqual([3, 6, 9]);
    expect([lot.g(12, 7, 5), countBlocks(world, lot.lot, 7, 7, "window")]).toEqual([window, 5]);
    expect(columns.filter((u) => lot.g(u, level, 3) === blockIds.white_concrete)).toEqual([1, 4]);
    expect(lot.g(1, level, 4)).toBe(blockIds.asphalt);
    expect(columns.filter((u) => lot.g(u, 5, 0) !== fence)).toEqual([5, 6, 7]);
  });

  it("parks nothing through a writer that keeps no vehicles", () => {
    const { world, lot } = lotWithDoor([13, 18]);
    // The pad is passed on purpose: it must stay undrawn too, since parkVehicle checks the writer
    // before it fills anything.
    parkVehicle(lotBuilder(playWorldAdapter(world), lot.lot, level), "police", 3, 4, [3, 3, 4, 5]);
    expect(world.editRev).toBe(0);
  });

  it("plants an orchard tree whose trunk can be felled as one", () => {
    const { world, lot } = lotWithDoor([13, 18]);
    plantOrchardTree(lot, 4, 4, lot.y, blockIds.fruit_apple);
    const fruit = countBlocks(world, lot.lot, 5, 9, "fruit_apple");
    // The crown has 9 cells, then 5, then 1. Which of them bear fruit depends on a hash of the
    // cell, so only the sum is fixed.
    expect([fruit > 0, fruit + countBlocks(world, lot.lot, 5, 9, "leaves")]).toEqual([true, 15]);
    const trees = [...(world.naturalTrees?.trees.values() ?? [])];
    expect(trees.map((tree) => [tree.kind, tree.cells.length])).toEqual([["apple", 2]]);
  });
});
