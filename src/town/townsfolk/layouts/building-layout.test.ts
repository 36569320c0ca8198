/*
 * Checks the reading of a building and the search for ways on a small house that is built block by
 * block from a text plan. Each test builds its own world and runs the reading to its end, then
 * asks the layout about rooms, furniture, cells and paths. A letter at column i and row j of the
 * plan lies at x = 10 + i and z = 10 + j, which is where the expected numbers come from.
 */
import { expect, test } from "vitest";
import { type BlockName, blockIds } from "../../../core/blocks/registry";
import { World } from "../../../core/world/world";
import { type BuildingLayout, readLayout } from "./building-layout";

const floor = 5;
const legend: Record<string, BlockName> = { "#": "planks", b: "bed", c: "chair", d: "desk", s: "sofa" };
// biome-ignore format: table
const plan = [
  "###.#####",
  "#...#bb.#",
  "#cd.....#",
  "#s..#...#",
  "#########",
];

/** Two rooms under a roof whose eaves reach a block beyond the walls. */
function house(): BuildingLayout {
  const world = new World(32, 32, 24);
  for (let z = 0; z < 32; z++) {
    for (let x = 0; x < 32; x++) {
      world.set(x, floor - 1, z, blockIds.stone);
      // The roof lies above walls three blocks high and reaches one block past them on every side.
      if (x >= 9 && x <= 19 && z >= 9 && z <= 15) world.set(x, floor + 3, z, blockIds.planks);
      // Outside the plan the look-up gives undefined, so no block is set there.
      const block = legend[plan[z - 10]?.[x - 10]];
      for (let up = 0; block && up < (block === "planks" ? 3 : 1); up++) world.set(x, floor + up, z, blockIds[block]);
    }
  }
  const steps = readLayout(world, { id: "test", type: "home", x0: 10, z0: 10, x1: 19, z1: 15, door: [13, 9] }, floor);
  // The generator is stepped by hand because for...of would discard the layout that it returns.
  for (;;) {
    const { done, value } = steps.next();
    if (done) return value;
  }
}

test("a doorway parts two rooms, and furniture belongs to the room that it is reached from", () => {
  const layout = house();
  expect(layout.nUnits).toBe(2);
  // The gap between the wall pieces at x = 14 belongs to neither room, hence -1.
  expect(layout.cellAt(14, floor, 12)?.unit).toBe(-1);
  expect(layout.beds).toMatchObject([{ x: 15.5, z: 11.5, yaw: Math.PI / 2, unit: 1 }]);
  expect(layout.seats).toMatchObject([
    { kind: "chair", table: blockIds.desk, go: { x: 11, z: 12 } },
    { kind: "sofa", table: 0, unit: 0 },
  ]);
});

test("the way in leads under the eaves, and nobody stands on the roof or on furniture", () => {
  const layout = house();
  expect(layout.door).toMatchObject({ x: 13, z: 9, in: false });
  // toBe compares identity: the path must end in the very cell object that the bed refers to.
  expect(layout.path(layout.yard[0], layout.beds[0].go)?.at(-1)).toBe(layout.beds[0].go);
  expect(layout.cells.filter(({ x, y, z }) => y > floor && x >= 10 && x < 19 && z >= 10 && z < 15)).toEqual([]);
});

test("a search gives up at its limit", () => {
  const layout = house();
  const { door } = layout;
  expect(layout.path(door, door, 1)).toEqual([door]);
  // A limit of 1 still reaches a neighbour, and the path counts both ends. The cell one step
  // further is out of reach, so the next search gives null.
  expect(layout.path(door, layout.cellAt(13, floor, 10), 1)).toHaveLength(2);
  expect(layout.path(door, layout.cellAt(13, floor, 11), 1)).toBeNull();
});
