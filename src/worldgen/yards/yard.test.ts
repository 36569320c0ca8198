// @runs unbundled
import { beforeAll, describe, expect, it, vi } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { grownRect, inRect } from "../../core/geometry";
import { fnv1a } from "../../core/hash";
import { makeRng } from "../../core/rng";
import { fixedBuildings } from "../../core/valley/buildings";
import { insideAnyBuilding } from "../../core/valley/lots";
import type { World } from "../../core/world/world";
import { copyWriter, playWorldAdapter } from "../../core/world/writer";
import { buildHouse } from "../buildings/homes";
import { fillBox } from "../parts/kit";
import { townFloorY } from "../parts/outline";
import { flatWorld, walkFrom } from "../parts/test-ground";
import { analyseYard } from "./analysis";
import { houseFrame } from "./porch-frame";
import { nearestOnRoads, roadSegmentList } from "./surroundings";
import { buildYard, generationYards } from "./yard";
import { undoYard, yardCellSets, yardColumnKey, yardRecord } from "./yard-records";

describe("the yards of the fixed town", () => {
  const world = flatWorld();
  const homes = fixedBuildings.filter(({ type }) => type === "home");
  // A function rather than a list, because the body of `describe` runs before `beforeAll` has
  // filled the world. Homes without a plan drop out of the result.
  const plans = () => homes.flatMap(({ id }) => yardRecord(world, id) ?? []);

  beforeAll(() => {
    // Each house gets a fresh generator with the same seed, so its shape doesn't depend on the
    // order of the homes. All houses stand before the first yard is laid.
    for (const home of homes) buildHouse(world, home, makeRng(1));
    generationYards(world, fixedBuildings);
  });

  // Saves hold only what was changed on top of these yards.
  it("are laid out as they always have been, with every kind of prop and spot among them", () => {
    // `generationYards` catches a failing yard and only warns, so a missing plan shows up in this
    // count.
    expect(plans()).toHaveLength(homes.length);
    // Eight is the number of names in `YardPropName`, and six below is the number of lists in
    // `spots`.
    expect(new Set(plans().flatMap(({ props }) => props.map(({ k }) => k))).size).toBe(8);
    const spotKinds = plans().flatMap(({ spots }) => Object.entries(spots).filter(([, list]) => list.length > 0));
    expect(new Set(spotKinds.map(([kind]) => kind)).size).toBe(6);
    // The hash covers the order of homes, props and block writes as well as their values, so
    // reordering two writes changes it too.
    expect(fnv1a(JSON.stringify(plans()))).toMatchInlineSnapshot(`1412349172`);
  });

  it("keep off the roads, the buildings and each other", () => {
    const roads = roadSegmentList();
    const owners = new Map<number, string>();
    for (const { id, placed } of plans()) {
      for (const [x, , z] of placed) {
        // A column that nobody has claimed yet falls back to this home's own id. One yard may
        // write a column at several heights, but two yards may not share one.
        expect(owners.get(yardColumnKey(x, z)) ?? id).toBe(id);
        owners.set(yardColumnKey(x, z), id);
        expect(insideAnyBuilding(x, z), id).toBe(false);
        // Measured from the middle of the column; `d2` is a squared distance, hence the root.
        expect(Math.sqrt(nearestOnRoads(roads, x + 0.5, z + 0.5).d2), id).toBeGreaterThanOrEqual(3.9);
      }
    }
  });

  it("put people where they can get to from the door, and on the props that their spots name", () => {
    for (const home of homes) {
      const plan = yardRecord(world, home.id);
      if (!plan) throw new Error(`${home.id} has no yard.`);
      // The walk starts in front of the door and stays within 14 columns of the house, so a place
      // that can only be reached by a longer way round counts as unreachable.
      const reached = walkFrom(world, [home.door[0], townFloorY, home.door[1]], grownRect(home, 14));
      for (const [x, y, z] of [...plan.spots.garden, ...plan.spots.shovel, ...plan.spots.play]) {
        expect(reached.has(world.idx(Math.floor(x), y, Math.floor(z))), `${home.id} at ${x}, ${z}`).toBe(true);
      }
      // Sit and play spots both hold their prop's index in sixth place, after the pose and the
      // seat or toy. The tolerance leaves room for a place beside the middle of a swing.
      for (const [x, , z, , , index] of [...plan.spots.sit, ...plan.spots.play]) {
        expect(Math.hypot(plan.props[index].x - x, plan.props[index].z - z)).toBeLessThan(0.5);
      }
      expect(plan.spots.sit.length).toBeLessThanOrEqual({ full: 4, part: 2, none: 0 }[plan.porch?.kind ?? "none"]);
      expect(plan.props.filter(({ k }) => k.startsWith("mailbox"))).toHaveLength(1);
    }
  });

  it("have one fence between two neighbours, with a place on each side of it", () => {
    for (const { id, spots } of plans()) {
      for (const [x1, y, z1, yaw1, x2, , z2, , neighbour] of spots.chat) {
        // Only the home whose id sorts first lists the pair, so no chat is recorded twice.
        expect(id < neighbour).toBe(true);
        expect(world.get(Math.floor((x1 + x2) / 2), y, Math.floor((z1 + z2) / 2))).toBe(blockIds.fence);
        // Yaw 0 looks towards positive z, so sine gives the x part and cosine the z part. With
        // `yaw1` at 0 the neighbour must stand at [0, 0.86] from here, which proves both the
        // distance and that the first person looks at the second.
        expect([Math.sin(yaw1) * 0.86, Math.cos(yaw1) * 0.86]).toEqual([
          expect.closeTo(x2 - x1),
          expect.closeTo(z2 - z1),
        ]);
      }
    }
  });
});

// The valley's north-west corner has neither roads nor neighbours.
const y = 5;

/**
 * A house on level ground whose top layer is 4, with its floor at 5. By default it spans x 20 to
 * 28, and its door is at x 24 in row 19, just in front of `z0`.
 */
function lonelyHouse(x0 = 20) {
  const world = flatWorld(64, y - 1);
  const lot = {
    id: "lot",
    x0,
    z0: 20,
    x1: x0 + 8,
    z1: 28,
    door: [x0 + 4, 19] as [number, number],
    height: 6,
    baseY: y,
  };
  buildHouse(world, lot, makeRng(1));
  return { world, lot };
}

function groundLayers(world: World): number[] {
  // The slice takes layers 4, 5 and 6 whole, which works because the world's data holds one
  // horizontal layer after another. Changes higher up would go unnoticed.
  return [...world.data.slice(world.idx(0, y - 1, 0), world.idx(0, y + 2, 0))];
}

describe("a lot's yard", () => {
  // biome-ignore format: table
  it.each<[what: string, up: number, block: number, live: boolean, here: boolean, beside: boolean]>([
    ["a flower", 0, blockIds.flower_red, true, true, true],
    ["a trunk", 0, blockIds.log, false, false, false],
    ["a low crown", 3, blockIds.leaves, false, false, true],
    ["paving", -1, blockIds.cobble, false, false, true],
    ["the player's gravel", -1, blockIds.gravel, true, false, true],
    ["the player's gravel, outside play", -1, blockIds.gravel, false, true, true],
    ["the player's dirt", -1, blockIds.dirt, true, true, true],
  ])("is surveyed around %s", (_, up, block, live, here, beside) => {
    const { world, lot } = lonelyHouse();
    // The block goes into row 33, behind the house. It is recorded as an edit in every case, so
    // the two gravel rows of the table differ in `live` alone.
    world.withEditRecording(true, () => world.set(24, y + up, 33, block));
    const cells = [...analyseYard(world, world, lot, y, houseFrame(lot), live).cells.values()];
    // `here` is the block's own column and `beside` the next one. A column that was not surveyed
    // at all gives undefined, which matches neither true nor false.
    expect([24, 25].map((x) => cells.find((cell) => cell.x === x && cell.z === 33)?.yard)).toEqual([here, beside]);
  });

  it("can be taken away without a trace, and comes back the same", () => {
    let writtenTwice = 0;
    for (let x0 = 12; x0 < 24; x0++) {
      const { world, lot } = lonelyHouse(x0);
      // With no room for a snow bank beside the gate, the mailbox takes the place of a fence post.
      for (const x of [lot.x0 - 2, lot.x1 + 1]) world.gset(x, y - 1, lot.z0 + 1, blockIds.cobble);
      const writer = playWorldAdapter(world);
      const before = groundLayers(world);
      const plan = buildYard(world, writer, lot, "home", y);
      const cells = plan?.placed.map((write) => write.slice(0, 3).join()) ?? [];
      // Adds the writes that hit a cell already written: 40 writes to 39 different cells add 1.
      writtenTwice += cells.length - new Set(cells).size;
      undoYard(world, writer, "lot");
      // This needs the undoing to run backwards. If a cell went from air to a post and then to
      // something else, undoing forwards would skip the first write, as the post is no longer
      // there, and then put the post back for good.
      expect(groundLayers(world).join()).toBe(before.join());
      // The plan also lists what each write replaced, so an equal plan means that the second build
      // met the same blocks.
      expect(buildYard(world, writer, lot, "home", y)).toEqual(plan);
    }
    // Without a cell written twice at any of the twelve positions, the loop would say nothing
    // about the order of undoing.
    expect(writtenTwice).toBeGreaterThan(0);
  });

  it("leaves the player's block where it is when it goes, and blocks nothing afterwards", () => {
    const { world, lot } = lonelyHouse();
    const plan = buildYard(world, world, lot, "home", y);
    const [[x, level, z]] = plan?.placed ?? [];
    const [[bedX, , bedZ]] = plan?.beds ?? [];
    expect(yardCellSets(world, "lot")?.block.has(yardColumnKey(Math.floor(bedX), Math.floor(bedZ)))).toBe(true);
    // Glass no longer matches the block that the plan says it wrote, so `undoYard` passes over
    // this cell.
    world.set(x, level, z, blockIds.glass);
    undoYard(world, world, "lot");
    expect([world.get(x, level, z), yardCellSets(world, "lot")]).toEqual([blockIds.glass, null]);
  });

  it("is not stored for other uses, nor when its builder fails", () => {
    const { world, lot } = lonelyHouse();
    const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
    const failure = new Error("No room");
    const failing = copyWriter(world);
    // The first block that the builder writes throws, and `buildYard` has to turn that into null.
    failing.gset = () => {
      throw failure;
    };
    expect([buildYard(world, world, lot, "bakery", y), buildYard(world, failing, lot, "home", y)]).toEqual([
      null,
      null,
    ]);
    // Nothing is parked in either case, and the single warning belongs to the failed home: a use
    // without yards is no failure and stays silent.
    expect([world.parked.size, warn.mock.calls]).toEqual([0, [["yard", "lot", failure]]]);
    warn.mockRestore();
  });

  it("gives each trailer a mailbox, and a rocker where its own yard fits the lot", () => {
    const world = flatWorld(64, y - 1);
    // The lane lies left of the middle, which leaves the left-hand trailers no yards.
    const lot = { id: "park", x0: 5, z0: 5, x1: 35, z1: 60, door: [16, 4] as [number, number] };
    const props = buildYard(world, world, lot, "trailer", y)?.props ?? [];
    const columnsOf = (name: string) => props.filter(({ k }) => k === name).map(({ x }) => x);
    // The lot has room for nine rows of two trailers, but `trailerSites` stops at twelve, which
    // makes six rows. Each gives a left and then a right mailbox, two columns either side of the
    // lane's middle at 16.5.
    expect(columnsOf("mailbox_post")).toEqual(Array(6).fill([14.5, 18.5]).flat());
    expect(columnsOf("rocker")).toEqual(Array(6).fill(26.5));
    expect(props.every(({ x, z }) => inRect(lot, x, z))).toBe(true);
  });

  it("hangs a townhouse's boxes under its windows, and its mailbox on the plain side of a door", () => {
    const world = flatWorld(32, y - 1);
    const lot = { id: "row", x0: 5, z0: 5, x1: 15, z1: 15, door: [10, 4] as [number, number] };
    // The later boxes cut into the brick wall in row 6: windows at x 6 to 9, then a doorway at x
    // 10. That leaves x 11 as the plain side of the door, where the mailbox is expected.
    fillBox(world, 5, y, 6, 14, y + 3, 6, blockIds.brick);
    fillBox(world, 6, y + 1, 6, 9, y + 1, 6, blockIds.window);
    fillBox(world, 10, y, 6, 10, y + 1, 6, blockIds.air);
    const plan = buildYard(world, world, lot, "townhouse", y);
    expect(plan?.props).toMatchObject([{ k: "mailbox_wall", x: 11.5, z: 5.5 }]);
    expect(plan?.boxes.length).toBeGreaterThan(1);
    // A box hangs in the middle of the column before the wall, so half a block back in x and
    // forward in z gives the whole numbers of the window's cell. The length is checked first
    // because an empty list would pass this loop.
    for (const [x, , z] of plan?.boxes ?? []) expect(world.get(x - 0.5, y + 1, z + 0.5)).toBe(blockIds.window);
  });
});
