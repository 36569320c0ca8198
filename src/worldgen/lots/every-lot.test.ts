// @runs alone
// One valley, and on it every use in every state. The lots of the plan face all four sides between them; the
// templates, which turn with their lot, are each also built facing all four.

import { beforeAll, describe, expect, it } from "vitest";
import { blockDefs } from "../../core/blocks/registry";
import { glassBlocks } from "../../core/blocks/sets";
import { grownRect, type Point } from "../../core/geometry";
import { clamp } from "../../core/math";
import { makeRng } from "../../core/rng";
import type { LotUse } from "../../core/valley/lot-def";
import { type LotDef, lotDefs, lotDoorSide } from "../../core/valley/lots";
import { areaRoads } from "../../core/valley/roads";
import { doorwayValid } from "../../core/world/doorways";
import { World } from "../../core/world/world";
import { buildBusinessTemplate, businessTemplates } from "../buildings/templates/business-templates";
import { generateWorld } from "../generate";
import { lotFrame } from "../parts/builder-frame";
import { lotLevel } from "../parts/lot-level";
import { shelfSlopes, wasLevelled } from "../parts/site-pad";
import { countBlocks, flatWorld, walkFrom } from "../parts/test-ground";
import { detectBuildingRooms } from "../rooms/detect";
import { cellX, cellZ } from "../rooms/room";
import { buildLot } from "./build-lot";
import { reopenBuilding } from "./decay";
import { breakGround, padMargin, shelfReach } from "./groundworks";
import { sweepingLeaves } from "./loose-leaves";
import { lotWriter } from "./lot-writer";
import { paintRoadGroup } from "./road-groups";

const doorlessUses = ["fishmarket", "minefill", "silvermine"];

/** Each use on each lot that allows it, but of the many houses only one facing each way. */
const cases = lotDefs
  .flatMap((lot) => usesOf(lot).map((use) => ({ lot, use, id: lot.id, side: lotDoorSide(lot) })))
  .filter((one, index, all) => {
    return one.use !== "home" || index === all.findIndex(({ use, side }) => use === "home" && side === one.side);
  });

/** The silver mine is on no lot's list: the town opens it in the old mine by a vote. */
function usesOf(lot: LotDef): readonly string[] {
  return lot.id === "oldmine" ? [...lot.uses, "silvermine"] : lot.uses;
}

/** The cells that hold another block after `work` than before it. */
function changedBy(world: World, work: () => void): string[] {
  const before = new Map<number, number>();
  world.onChange = (x, y, z, _block, old) => {
    if (!before.has(world.idx(x, y, z))) before.set(world.idx(x, y, z), old);
  };
  work();
  world.onChange = null;
  return [...before]
    .filter(([index, old]) => world.data[index] !== old)
    .map(([index, old]) => `${world.cellOf(index)}: ${blockDefs[old].name} to ${blockDefs[world.data[index]].name}`);
}

/** Doors that cannot be hung or have a room's look outside, and what cannot be walked to on the ground floor. */
function accessFaults(world: World, lot: LotDef, floor: number): string[] {
  const area = grownRect(lot, 2);
  const [startX, startZ] = [clamp(lot.door[0], area.x0, area.x1 - 1), clamp(lot.door[1], area.z0, area.z1 - 1)];
  const reached = walkFrom(world, [startX, floor, startZ], area);
  const faults: string[] = [];
  for (const door of world.doorOpenings.values()) {
    if (door.building !== lot.id) continue;
    if (!doorwayValid(world, door)) faults.push(`door ${door.key} is no doorway`);
    if (world.insideAt(door.x + door.ox, door.y, door.z + door.oz)) {
      faults.push(`door ${door.key} has wallpaper outside`);
    }
    if (door.y === floor && !reached.has(world.idx(door.x, floor, door.z))) faults.push(`door ${door.key} is shut in`);
  }
  for (const room of detectBuildingRooms(world, lot, floor).filter(({ y }) => y === floor)) {
    const cells = room.cells.map((cell) => world.idx(room.x0 + cellX(room, cell), floor, room.z0 + cellZ(room, cell)));
    if (!cells.some((cell) => reached.has(cell))) faults.push(`room at ${world.cellOf(cells[0])} is shut in`);
  }
  return faults;
}

describe("every use on the valley's lots", () => {
  const world = new World();
  beforeAll(() => {
    generateWorld(world, 1);
    world.recordEdits = true;
    for (const group of areaRoads.keys()) paintRoadGroup(world, group);
  });

  it("the old mine's site counts as levelled only once its slopes are cut, since no later build cuts them", () => {
    const mine = lotDefs.find(({ id }) => id === "oldmine") ?? lotDefs[0];
    const digging = breakGround(world, mine.id);
    sweepingLeaves(world, () => {
      while (!wasLevelled(world, mine) && !digging.next().done);
    });
    const writer = lotWriter(world, mine);
    const cutSlopes = () => shelfSlopes(world, writer, mine, lotLevel(world, mine.id), padMargin, shelfReach);
    expect(changedBy(world, () => sweepingLeaves(world, cutSlopes))).toEqual([]);
  });

  it.each(cases)("$use on $id, facing $side", ({ lot, use, id }) => {
    const level = lotLevel(world, id);
    buildLot(world, id, "approved", use, 0);
    buildLot(world, id, "building", use, 0.6);
    buildLot(world, id, "built", use);
    expect(lotLevel(world, id)).toBe(level);
    expect(changedBy(world, () => buildLot(world, id, "built", use))).toEqual([]);
    expect(accessFaults(world, lot, level + 1)).toEqual([]);
    const hasDoor = [...world.doorOpenings.values()].some(({ building }) => building === id);
    expect(hasDoor).toBe(!doorlessUses.includes(use));

    const lifeOfAShop = () => {
      buildLot(world, id, "closed", use);
      buildLot(world, id, "abandoned", use);
      reopenBuilding(world, lot);
    };
    expect(changedBy(world, lifeOfAShop)).toEqual([]);
  });

  it.each([{ fill: 0.3 }, { fill: 1 }, { fill: 0.6, blown: true }])(
    "the mine landfill at %j rebuilds alike",
    (state) => {
      const build = () => buildLot(world, "oldmine", "built", "minefill", 1, 1, state);
      build();
      expect(changedBy(world, build)).toEqual([]);
    },
  );
});

describe("a template", () => {
  const level = 8;

  /** A lot of the same frame at (16, 16), facing north, south, west and east. */
  function turned(lot: LotDef): LotDef[] {
    const { w, d, du } = lotFrame(lot);
    const at = (sizeX: number, sizeZ: number, [doorX, doorZ]: Point): LotDef => {
      return { ...lot, x0: 16, z0: 16, x1: 16 + sizeX, z1: 16 + sizeZ, door: [16 + doorX, 16 + doorZ] };
    };
    return [at(w, d, [du, -1]), at(w, d, [w - 1 - du, d]), at(d, w, [-1, w - 1 - du]), at(d, w, [d, du])];
  }

  it.each([...businessTemplates.keys()])("%s can be entered, and has the same glass, facing any side", (use) => {
    const plans = lotDefs.filter((lot) => lot.uses.some((allowed) => allowed === use));
    const panes = turned(plans[0]).map((lot) => {
      const world = flatWorld(96, level);
      expect(buildBusinessTemplate(world, lot, level, use, makeRng(5))).toBe(true);
      expect(accessFaults(world, lot, level + 1)).toEqual([]);
      return world.data.reduce((count, block) => count + glassBlocks[block], 0);
    });
    expect(new Set(panes).size).toBe(1);
  });

  it.each<[LotUse, (world: World, lot: LotDef) => boolean]>([
    ["police", (world, lot) => countBlocks(world, lot, level + 1, level + 1, "fence") > 0],
    ["stripmall", (world, lot) => countBlocks(world, lot, level, level, "grass") === 0],
  ])("%s has a floor, and on it what stands there", (use, holds) => {
    const world = flatWorld(96, level);
    const [lot] = turned(lotDefs.filter(({ uses }) => uses.includes(use))[0]);
    buildBusinessTemplate(world, lot, level, use, makeRng(5));
    expect(holds(world, lot)).toBe(true);
  });
});
