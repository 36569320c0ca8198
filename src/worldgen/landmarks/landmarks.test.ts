// The landmarks lie at fixed places, so they are built on a plain of the valley's size, reshaped where a test needs it.
import { beforeAll, describe, expect, it } from "vitest";
import { type BlockName, blockIds } from "../../core/blocks/registry";
import { grownRect, type Point, type Rect } from "../../core/geometry";
import { makeRng } from "../../core/rng";
import { fixedBuilding } from "../../core/valley/buildings";
import { worldDims } from "../../core/valley/dimensions";
import { harbourBerths, harbourLayout, trailViewpoints } from "../../core/valley/landmarks";
import { seaCorner, slipwayPose } from "../../core/valley/layout";
import { findDoorways } from "../../core/world/doorways";
import { furnishFixedBuildings } from "../buildings/fixed-town";
import { fillBox } from "../parts/kit";
import { canStand, countBlocks, flatWorld, nameAt } from "../parts/test-ground";
import { growVoxelTree } from "../terrain/trees";
import { buildBoardwalk } from "./boardwalk";
import { buildHarbour } from "./harbour";
import { buildLighthouse } from "./lighthouse";
import { buildHikingTrail } from "./trail";

const { SEA, GROUND } = worldDims;
/**
 * One world serves every test here and is never reset, so each suite reshapes ground of its own
 * before it builds.
 */
const world = flatWorld();

/** Gives an area a new top at `y`, with air above it. */
function reshape({ x0, z0, x1, z1 }: Rect, y: number, top: BlockName): void {
  fillBox(world, x0, 30, z0, x1 - 1, y - 1, z1 - 1, blockIds.dirt);
  fillBox(world, x0, y, z0, x1 - 1, y, z1 - 1, blockIds[top]);
  fillBox(world, x0, y + 1, z0, x1 - 1, GROUND, z1 - 1, blockIds.air);
  // Keeps the height map in step with the blocks, a row of x at a time, since a row is contiguous
  // in the array.
  for (let z = z0; z < z1; z++) world.height.fill(y, x0 + world.W * z, x1 + world.W * z);
}

/**
 * A square of 2 * cells + 1 on a side: 2 gives 5 by 5, and 0 gives the single cell.
 */
function around([x, z]: Point, cells: number): Rect {
  return grownRect({ x0: x, z0: z, x1: x + 1, z1: z + 1 }, cells);
}

describe("the harbour", () => {
  beforeAll(() => {
    // Only the layer at SEA becomes water, with dirt beneath, so the depth checked below is the
    // work of digBasin. The buoys beyond the basin need this water, as they are set only where SEA
    // holds some.
    reshape({ x0: 785, z0: 950, x1: 870, z1: 1024 }, SEA, "water");
    buildHarbour(world);
  });

  it("has deep, open water at every berth and at the foot of the slipway", () => {
    for (const [x, z] of [...harbourBerths.slice(0, -1), [slipwayPose.x, slipwayPose.z]]) {
      const column = [SEA - 4, SEA, SEA + 1].map((y) => nameAt(world, Math.floor(x), y, Math.floor(z)));
      expect(column, `${x}, ${z}`).toEqual(["water", "water", "air"]);
    }
  });

  it("leads from the filled shore down the steps and out along each pier", () => {
    for (const [x, headZ] of harbourLayout.pierHeads) {
      // Starts one row behind the quay wall and stops before headZ - 2, where buildPier stands a
      // crate in the middle column.
      for (let z = harbourLayout.quayZ - 1; z < headZ - 2; z++) {
        // The steps lose one cell a row: GROUND in row 0, GROUND - 4 in row 4, and pierDeckY from
        // there on.
        const deck = Math.max(harbourLayout.pierDeckY, GROUND - Math.max(0, z - harbourLayout.quayZ));
        expect(canStand(world, x, deck + 1, z), `${x}, ${z}`).toBe(true);
      }
    }
  });

  // biome-ignore format: table
  it.each<[what: string, x: number, y: number, z: number, block: BlockName]>([
    ["a rail on the first pier's outer side", 801, 42, 966, "fence"], ["a bollard on its inner side", 803, 42, 966, "bollard"],
    ["a pile", 815, 36, 964, "log"], ["the cross-head's lamp", 837, 45, 989, "lamp"],
    ["the slipway's foot", 853, 36, 967, "concrete"], ["the dry corner", 858, 39, 960, "dirt"],
    ["the breakwater's light", 836, 47, 1006, "lamp"], ["a double buoy", 816, 42, 1012, "buoy"],
    ["a single buoy", 809, 42, 994, "air"], ["a stack of crates", 798, 48, 954, "crate"],
  ])("has %s", (_, x, y, z, block) => {
    // The two buoy cases share y 42: a double one still has a block there, while a single one ends
    // a cell lower and leaves air.
    expect(nameAt(world, x, y, z)).toBe(block);
  });
});

it("stands the lighthouse on its own low ground, with a door and furniture at that level", () => {
  const site = fixedBuilding("lighthouse");
  reshape(grownRect(site, 6), SEA + 1, "sand");
  buildLighthouse(world, site);
  furnishFixedBuildings(world, 1);
  // The sand at SEA + 1 is below the lowest paving that buildPlatform allows, SEA + 2, and the
  // floor lies one above that.
  const floor = SEA + 3;
  world.recomputeHeights();
  expect(findDoorways(world, [site])).toContainEqual(
    expect.objectContaining({ x: site.door[0], y: floor, z: site.z1 - 1 }),
  );
  expect(countBlocks(world, site, floor, floor, "crate")).toBeGreaterThan(0);
  expect(nameAt(world, site.x0 + 4, floor + 28, site.z0 + 3)).toBe("lamp");
});

it("lays the boardwalk over low sand, opens its rail at a step, and breaks it off at a dune", () => {
  // Turns an angle and a distance from the sea corner into a cell: 0 degrees points to greater x,
  // 90 to greater z.
  const at = (degrees: number, distance: number): Point => [
    Math.floor(seaCorner.corner[0] + Math.cos((degrees * Math.PI) / 180) * distance),
    Math.floor(seaCorner.corner[1] + Math.sin((degrees * Math.PI) / 180) * distance),
  ];
  const deck = SEA + 4;
  reshape(around(at(42, 93), 20), SEA + 1, "sand");
  // Must follow the wider reshape: 8 degrees at 93 cells is about 13 cells, so the dune lies
  // inside that stretch of sand and would be flattened by it.
  reshape(around(at(50, 93), 3), deck + 2, "sand");
  buildBoardwalk(world);
  const blockAt = ([x, z]: Point, y: number) => nameAt(world, x, y, z);
  expect(blockAt(at(44, 93), deck)).toMatch(/planks/);
  // The dune's top is two above the deck, so dirt at deck height shows that the boardwalk did not
  // cut through.
  expect(blockAt(at(50, 93), deck)).toBe("dirt");
  expect(countBlocks(world, around(at(44, 94), 1), deck + 1, deck + 1, "fence")).toBeGreaterThan(1);
  expect(countBlocks(world, around(at(40, 94), 1), deck + 1, deck + 1, "fence")).toBe(0);
  expect(countBlocks(world, around(at(40, 95), 1), deck - 1, deck - 1, "drift_planks")).toBeGreaterThan(0);
});

describe("the trail", () => {
  const tree: Point = [500, 936];
  const creek: Point = [472, 938];
  const [knobX, , knobZ] = trailViewpoints[2];

  beforeAll(() => {
    growVoxelTree(world, tree[0], GROUND + 1, tree[1], "oak", makeRng(1));
    reshape(around(creek, 2), GROUND, "water");
    // A pillar on one corner of the viewpoint's deck, nine cells above GROUND. Only its top is
    // stone; the rest is dirt.
    reshape(around([knobX + 2, knobZ - 2], 0), GROUND + 9, "stone");
    world.recomputeHeights();
    buildHikingTrail(world);
  });

  it("fells a tree in its way, crown and all", () => {
    for (const block of ["log", "leaves"] as const) {
      expect(countBlocks(world, around(tree, 5), GROUND + 1, GROUND + 20, block)).toBe(0);
    }
  });

  it("bridges a creek at the water's surface, not under it", () => {
    expect(nameAt(world, creek[0], GROUND, creek[1])).toBe("planks");
  });

  it("cuts a rock down to a viewpoint's deck, and opens the rail only for the trail", () => {
    const site = around([knobX, knobZ], 2);
    // All 25 cells of the 5 by 5 deck are planks, the pillar's corner included.
    expect(countBlocks(world, site, GROUND + 1, GROUND + 1, "planks")).toBe(25);
    expect(countBlocks(world, site, GROUND + 1, GROUND + 12, "stone")).toBe(0);
    // Reads the west side and then the east, each at dz -2 and 1: fence at the corner, and a gap
    // in the row where the trail passes.
    const rail = [-2, 2].map((dx) => [-2, 1].map((dz) => nameAt(world, knobX + dx, GROUND + 2, knobZ + dz)));
    expect(rail.flat()).toEqual(["fence", "air", "fence", "air"]);
  });
});
