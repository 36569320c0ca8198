/*
 * Raises the whole fixed town once for each seed and then only reads it, so the tests share one
 * world. The builders draw from one generator in sequence, and rooms are detected between building
 * and furnishing. Later tests combine those bare rooms with the furnished world: `freeFloor` keeps
 * the cells where one can still stand, and walks from doors or from a first cell show whether
 * furniture has cut any of them off.
 */
import { beforeAll, describe, expect, it } from "vitest";
import type { BlockName } from "../../core/blocks/registry";
import { grownRect } from "../../core/geometry";
import { makeRng } from "../../core/rng";
import { type FixedBuilding, fixedBuilding, fixedBuildings } from "../../core/valley/buildings";
import { doorwayValid } from "../../core/world/doorways";
import type { DoorOpening } from "../../core/world/records";
import { roofCellAt } from "../../core/world/roof-cells";
import type { World } from "../../core/world/world";
import { buildHarbourOffice } from "../landmarks/harbour-office";
import { buildLighthouse } from "../landmarks/lighthouse";
import { townFloorY as floor } from "../parts/outline";
import { canStand, countBlocks, flatWorld, nameAt, walkFrom } from "../parts/test-ground";
import { detectBuildingRooms } from "../rooms/detect";
import { cellX, cellZ, type DetectedRoom } from "../rooms/room";
import { buildFarmstead } from "./farmstead";
import { buildIndustry, buildTownCentre, furnishFixedBuildings } from "./fixed-town";

/**
 * These have a second opening besides the main entry; for the data centre and the power plant it
 * is the door of the annex office.
 */
const withTwoDoors = ["restaurant", "datacenter", "powerplant", "lighthouse", "harbormaster"];

describe.each([1, 20250])("the fixed town of seed %i", (seed) => {
  let world: World;
  const emptyRooms = new Map<string, DetectedRoom[]>();

  beforeAll(() => {
    const rng = makeRng(seed);
    world = flatWorld();
    // In any other layout `furnishFixedBuildings` skips the farmhouse, which would then stay
    // without the furniture of the fixed town.
    world.farmhouseLayout = "legacy";
    buildFarmstead(world);
    buildTownCentre(world, rng);
    buildIndustry(world, rng);
    buildLighthouse(world, fixedBuilding("lighthouse"));
    buildHarbourOffice(world, fixedBuilding("harbormaster"));
    // Must come before furnishing: `room.cells` then holds the bare floor, against which the free
    // cells are compared later.
    for (const building of fixedBuildings) emptyRooms.set(building.id, detectBuildingRooms(world, building, floor));
    furnishFixedBuildings(world, seed);
  });

  // A function and not a list, because `world` is still unset while the tests are being declared.
  const doorsOf = (id: string): DoorOpening[] =>
    [...world.doorOpenings.values()].filter((door) => door.building === id);

  /** The cells of a room that are still floor, as indices of the world. */
  function freeFloor(room: DetectedRoom): number[] {
    return room.cells
      .map((cell) => [room.x0 + cellX(room, cell), room.z0 + cellZ(room, cell)])
      .filter(([x, z]) => canStand(world, x, room.y, z))
      .map(([x, z]) => world.idx(x, room.y, z));
  }

  it("gives every building doors that can be hung and that can be reached from its door point", () => {
    for (const building of fixedBuildings) {
      const outside = walkFrom(world, [building.door[0], floor, building.door[1]], grownRect(building, 5));
      // One entry for each door, so a missing or surplus door fails the comparison as surely as a
      // blocked one.
      const usable = doorsOf(building.id).map(
        (door) => doorwayValid(world, door) && outside.has(world.idx(door.x, door.y, door.z)),
      );
      const doors = withTwoDoors.includes(building.id) ? [true, true] : [true];
      expect(usable, building.id).toEqual(doors);
    }
  });

  it("can be walked from each door to every free cell of the ground floor", () => {
    for (const building of fixedBuildings) {
      // The mill's sawdust burner passes for a room, but has no way in.
      const rooms = emptyRooms.get(building.id)?.filter((room) => room.y === floor && room.entries.length > 0) ?? [];
      const cells = rooms.flatMap(freeFloor);
      // Without this, a building with no detected rooms would pass the walk below with nothing to
      // check.
      expect(cells.length, building.id).toBeGreaterThan(8);
      for (const door of doorsOf(building.id)) {
        const reached = walkFrom(world, [door.x, door.y, door.z], grownRect(building, 5));
        // Turned back into coordinates so that a failure names the cells that were cut off.
        const shutIn = cells.filter((cell) => !reached.has(cell)).map((cell) => world.cellOf(cell));
        expect(shutIn, building.id).toEqual([]);
      }
    }
  });

  it("keeps each upper storey in one piece, through all its flats", () => {
    const storeys = fixedBuildings.flatMap((building) =>
      (emptyRooms.get(building.id) ?? []).filter((room) => room.y > floor).map((room) => ({ building, room })),
    );
    expect(storeys.length).toBeGreaterThan(30);
    for (const { building, room } of storeys) {
      const cells = freeFloor(room);
      expect(cells.length, building.id).toBeLessThan(room.cells.length);
      // Fewer cells than `cells.length` means the storey is split; more means the walk got out of
      // the room's free floor.
      expect(walkFrom(world, world.cellOf(cells[0]), building).size, building.id).toBe(cells.length);
    }
  });

  it("gives everybody a bed and a stove, with raw writes only", () => {
    const inside = (building: FixedBuilding, block: BlockName) =>
      countBlocks(world, building, floor, floor + building.height, block);
    for (const home of fixedBuildings.filter(({ type }) => type === "home" || type === "apartment")) {
      // Blocks are counted, and a bed fills two: a house needs two beds, a tower one for each
      // resident, so a capacity of 12 asks for 24 blocks.
      expect(inside(home, "bed"), home.id).toBeGreaterThanOrEqual(home.type === "home" ? 4 : 2 * (home.capacity ?? 0));
      expect(inside(home, "stove"), home.id).toBeGreaterThan(0);
    }
    // Stays 0 only while generation writes through `gset`; for furnishing, the writer's `set` is
    // replaced by `gset` too.
    expect(world.editRev).toBe(0);
  });

  // biome-ignore format: table
  it.each<[id: string, x: number, up: number, z: number, block: BlockName]>([
    ["diner", -1, 3, -1, "awning_red"], ["supermarket", 22, 3, -1, "awning"], ["electronics", 0, 3, -1, "awning_blue"],
    ["clinic", 8, 9, 1, "wool_red"], ["townhall", 2, 7, 0, "window"], ["townhall", -2, 15, 2, "flagpole"],
    ["office", 1, 1, 0, "concrete"], ["office", 1, 2, 0, "office_glass"],
    ["apartment_22", 3, 22, 4, "tank"], ["apartment_22", 1, 17, 0, "window"], ["apartment_22", 9, 18, 9, "concrete_dark"],
    ["factory", 9, 18, 35, "office_glass"], ["factory", 9, 18, 39, "metal_dark"],
    ["datacenter", -3, 0, 12, "air"], ["datacenter", -3, 0, 13, "fence"], ["restaurant", 7, 0, 14, "air"],
    ["lumbermill", 30, 0, 19, "air"], ["lumbermill", 30, 0, 20, "fence"], ["lumen", 40, -1, 30, "white_concrete"],
  ])("builds the %s with (%i, %i, %i) of %s", (id, x, up, z, block) => {
    // Offsets run from the north-west corner, and `up` from the first open layer, so -1 is the
    // floor itself. In the factory's roof, the tooth that starts at row 30 ends in glass at row
    // 35, while row 39 belongs to the last tooth and is plain roofing.
    const { x0, z0 } = fixedBuilding(id);
    expect(nameAt(world, x0 + x, floor + up, z0 + z)).toBe(block);
  });

  it("leaves every house its smooth eaves, next to its neighbours' levelled ground", () => {
    for (const { id, x0, z0, x1, z1 } of fixedBuildings.filter(({ type }) => type === "home")) {
      // Two opposite corners, each one cell outside the walls, where levelling for a house built
      // later could cut into the roof.
      expect(roofCellAt(world, x0 - 1, floor + 4, z0 - 1) && roofCellAt(world, x1, floor + 4, z1), id).toBeTruthy();
    }
  });
});
