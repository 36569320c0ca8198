/*
 * Builds the farm on flat ground and checks it both by counting blocks and by walking it. `farm`
 * sets layout and start on a fresh world before `buildFarmstead` reads them; `walkFromSpawn`
 * returns the cell indices reachable on foot, against which beds, rooms and pasture are tested.
 * The house's expected positions come from `farmhousePlan` on the same world, so plan and builder
 * must agree.
 */
import { describe, expect, it } from "vitest";
import { styleIndex } from "../../core/interior-styles";
import type { FarmhouseLayout } from "../../core/valley/farmhouse-plan";
import { farmhousePlan } from "../../core/valley/farmhouse-plan";
import { farmLayout } from "../../core/valley/layout";
import { doorwayValid } from "../../core/world/doorways";
import type { FarmStart } from "../../core/world/records";
import { roofCellAt } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { townFloorY as floor } from "../parts/outline";
import { canStand, countBlocks, flatWorld, nameAt, walkFrom } from "../parts/test-ground";
import { buildFarmstead } from "./farmstead";

const { house, pasture, starterField } = farmLayout;

function farm(farmhouseLayout: FarmhouseLayout, farmStart: FarmStart = "cultivate"): World {
  const world = Object.assign(flatWorld(), { farmhouseLayout, farmStart });
  buildFarmstead(world);
  return world;
}

function walkFromSpawn(world: World): Set<number> {
  return walkFrom(world, [farmLayout.spawn[0], floor, farmLayout.spawn[1]], farmLayout.bounds);
}

describe("the farmstead", () => {
  it.each<FarmhouseLayout>(["legacy", "rooms", "upstairs"])("builds the %s house as its plan tells it", (layout) => {
    const world = farm(layout);
    const plan = farmhousePlan(world);
    const reached = walkFromSpawn(world);
    const [bedX, bedZ] = plan.bed;
    expect([nameAt(world, bedX, plan.bedY, bedZ), nameAt(world, bedX, plan.bedY, bedZ + 1)]).toEqual(["bed", "bed"]);
    expect(countBlocks(world, house, floor, plan.ceiling, "bed")).toBe(2);
    // `z1` is exclusive, so this looks at the row just outside the south wall, where the eaves
    // must hang over.
    expect(roofCellAt(world, house.x0 + 3, plan.ceiling, house.z1)).toBeTruthy();

    const places = [[plan.wake[0], plan.wake[2]], plan.cradle, ...plan.kidBeds];
    for (const [x, z] of places) expect(reached).toContain(world.idx(Math.floor(x), plan.bedY, Math.floor(z)));
    if (plan.sink && plan.toilet) {
      expect([nameAt(world, ...plan.sink), nameAt(world, ...plan.toilet)]).toEqual(["sink", "toilet"]);
      expect(world.insideAt(...plan.sink)).toBe(styleIndex.clinic);
      expect(world.insideAt(bedX, plan.bedY, bedZ)).toBe(styleIndex.farmhouse);
    }

    // No standable cell may be shut in. With the bed on the ground floor, both passes cover the
    // same layer.
    for (const y of [floor, plan.bedY]) {
      for (let z = house.z0; z < house.z1; z++) {
        for (let x = house.x0; x < house.x1; x++) {
          if (canStand(world, x, y, z)) expect(reached.has(world.idx(x, y, z)), `${x} ${y} ${z}`).toBe(true);
        }
      }
    }
    const doors = [...world.doorOpenings.values()].map((door) => [
      door.building,
      door.width,
      doorwayValid(world, door),
    ]);
    // Doors are listed in the order they were cut, house before barn. The barn's door runs from
    // offset -2 to 2, hence five cells.
    expect(doors).toEqual([
      ["farmhouse", layout === "upstairs" ? 2 : 1, true],
      ["barn", 5, true],
    ]);
  });

  it("fences the pasture all round but for its gate, and tills nothing on a new farm", () => {
    const world = farm("upstairs");
    // Each corner lies on two sides, so four are taken off: a 5 by 4 ring has 2 * 9 - 4 = 14
    // cells. The gate then leaves out three.
    const border = 2 * (pasture.x1 - pasture.x0 + pasture.z1 - pasture.z0) - 4;
    expect(countBlocks(world, pasture, floor, floor + 1, "fence")).toBe(border - 3);
    // Just north of the first trough, so the walk has to come in through the gate.
    expect(walkFromSpawn(world).has(world.idx(pasture.x0 + 6, floor, pasture.z0 + 17))).toBe(true);
    expect(countBlocks(world, starterField, floor - 1, floor - 1, "grass")).toBe(24 * 16);
  });

  it("waters an older farm's field from every ninth column", () => {
    const world = farm("legacy", "legacy");
    const row = Array.from({ length: 24 }, (_, x) => nameAt(world, starterField.x0 + x, floor - 1, starterField.z0));
    // A column is water when x % 9 is 4. Wet farmland is dropped, so any other block shows up with
    // its column.
    expect(row.flatMap((name, x) => (name === "farmland_wet" ? [] : [`${x} ${name}`]))).toEqual([
      "4 water",
      "13 water",
      "22 water",
    ]);
  });
});
