/*
 * Builds the landfill and the reopened mine on a small artificial plateau and checks single cells,
 * block counts and whole snapshots of the result. Most cases start from a fresh world, level the
 * lot's floor and build one use; some then build again in the same world, to see that a site
 * removes what an earlier one left. The last group leaves the sites out and lays the spill on the
 * bare plateau, where it has to respect the player's recorded edits.
 */
import { describe, expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { forEachColumn, grownRect, type Rect } from "../../core/geometry";
import { oldMine } from "../../core/valley/layout";
import { lotDef } from "../../core/valley/lots";
import { World } from "../../core/world/world";
import { playWorldAdapter } from "../../core/world/writer";
import { fillBox } from "../parts/kit";
import { countBlocks, nameAt } from "../parts/test-ground";
import { groundTop } from "../terrain/ground";
import type { MineFillState } from "./mine-fill";
import { mineFenceRect, pondOutflow } from "./mine-grounds";
import { growMineTrash } from "./mine-spill";
import { buildTestSite } from "./test-sites";

const { floor } = oldMine;
const { air, dirt, grass, brick, log } = blockIds;
const plateau = { x0: 140, z0: 655, x1: 290, z1: 745 };

/** Level ground around the mine, with a rim across the east side. */
function mineWorld(): World {
  const world = new World(plateau.x1, plateau.z1, 112);
  forEachColumn(plateau, (x, z) => {
    // The rim is four cells high and eleven wide, x 202 to 212. On both sides the ground is level
    // with the floor.
    const top = x >= 202 && x <= 212 ? floor + 4 : floor;
    for (let y = floor - 8; y <= top; y++) world.gset(x, y, z, y < top ? dirt : grass);
    world.height[x + world.W * z] = top;
  });
  return world;
}

/** Levels the floor, as is done for a lot before its site is built, and builds. */
function build(world: World, use: string, state?: MineFillState) {
  const { x0, z0, x1, z1 } = mineFenceRect;
  // fillBox includes its upper corner while the rectangle is half-open, hence the - 1. The slopes
  // around the floor are not levelled, so whatever an earlier build left there is still in place
  // for the site to clear.
  fillBox(playWorldAdapter(world), x0, floor + 1, z0, x1 - 1, floor + 20, z1 - 1, air);
  return buildTestSite(world, lotDef("oldmine"), floor, use, state);
}

/**
 * Air is left out, so a cell without an entry is an empty one.
 */
function blocksOf(world: World, rect: Rect = plateau): Map<number, number> {
  const blocks = new Map<number, number>();
  forEachColumn(rect, (x, z) => {
    for (let y = floor - 4; y <= floor + 16; y++) {
      if (world.get(x, y, z) !== air) blocks.set(world.idx(x, y, z), world.get(x, y, z));
    }
  });
  return blocks;
}

function differences(world: World, a: Map<number, number>, b: Map<number, number>): string[] {
  // Taking the keys of both snapshots also finds cells that are filled in just one of them.
  const cells = new Set([...a.keys(), ...b.keys()]);
  return [...cells].filter((cell) => a.get(cell) !== b.get(cell)).map((cell) => world.cellOf(cell).join());
}

describe("the mine landfill", () => {
  // The mound's expected height follows its dome, 1.2 + 9 * fill: 5.7 at a fill of 0.5, and 10.2
  // at the 7 that is clamped to 1. Noise and rounding are why the check allows a cell either way.
  it.each([
    [{}, { mound: 0, pond: false, breach: false, buried: false }],
    [{ fill: 0.5 }, { mound: 5, pond: true, breach: false, buried: false }],
    [{ fill: 7 }, { mound: 10, pond: true, breach: false, buried: true }],
    [
      { fill: 0.5, blown: true },
      { mound: 5, pond: false, breach: true, buried: false },
    ],
  ])("follows its state %j", (state, { mound, ...features }) => {
    const world = mineWorld();
    const { parked } = build(world, "minefill", state);
    expect(Math.abs(world.surfaceY(170, 686) - floor - mound)).toBeLessThanOrEqual(1);
    expect({
      pond: nameAt(world, 192, floor, 699) === "sludge",
      breach: groundTop(world, 205, 698) < floor,
      buried: world.get(149, floor + 1, 688) !== air,
    }).toEqual(features);
    expect(parked).toMatchObject([{ kind: "dozer", x: 184, y: floor + 1, z: 695.5 }]);
  });

  it("is fenced, but for the gate and the trees on the line", () => {
    const world = mineWorld();
    fillBox(playWorldAdapter(world), 170, floor + 1, 664, 170, floor + 4, 664, log);
    build(world, "minefill");
    expect([169, 170].map((x) => nameAt(world, x, floor + 1, 664))).toEqual(["fence", "log"]);
    // x 207 lies on the rim, whose top is floor + 4, so the lowest fence cell is at floor + 5. The
    // gate is open from z 688 to 698, both included, with a post on either side.
    const gate = [686, 687, 688, 698, 699].map((z) => nameAt(world, 207, floor + 5, z));
    expect(gate).toEqual(["fence", "metal", "air", "air", "metal"]);
  });
});

it.each([
  ["silvermine", {}],
  ["minefill", { fill: 0.2 }],
  ["minefill", { fill: 1 }],
  ["minefill", { fill: 0.6, blown: true }],
])("%s %j comes out the same when it is built again", (use, state) => {
  const world = mineWorld();
  build(world, use, state);
  const first = blocksOf(world);
  build(world, use, state);
  expect(differences(world, first, blocksOf(world))).toEqual([]);
});

it("the reopened mine leaves nothing of the landfill on the slopes", () => {
  const world = mineWorld();
  // An empty entry under the carts' key is enough: the size of 0 at the end shows that it was
  // removed.
  world.parked.set("oldmine_carts", []);
  build(world, "minefill", { fill: 1 });
  const ring = grownRect(mineFenceRect, 10);
  const north = { ...ring, z1: mineFenceRect.z0 };
  // Without liner on the slope here, the count of 0 after the second build would prove nothing.
  expect(countBlocks(world, north, floor, floor + 3, "metal_dark")).toBeGreaterThan(0);
  const { parked } = build(world, "silvermine");
  expect(countBlocks(world, north, floor, floor + 3, "metal_dark")).toBe(0);
  expect(countBlocks(world, ring, floor, floor + 14, "wool_white")).toBe(0);
  expect([world.parked.size, ...parked.map(({ kind }) => kind)]).toEqual([0, "ore_cart_loaded", "dozer"]);
});

it("the landfill takes away the reopened mine's outflow pipe", () => {
  const world = mineWorld();
  // Levelling wipes the part of the pipe that lies on the floor, so the count starts where the
  // floor ends. Both uses are built in turn in the same world.
  const beyondLiner = { ...pondOutflow, x0: mineFenceRect.x1 };
  const pipeCells = ["silvermine", "minefill"].map((use) => {
    build(world, use);
    return countBlocks(world, beyondLiner, floor + 1, floor + 8, "metal_dark");
  });
  expect(pipeCells).toEqual([3, 0]);
});

describe("the spill", () => {
  const [x, z] = [225, 699];

  it("cuts the rim, and thickens with every blowout", () => {
    const world = mineWorld();
    growMineTrash(world, 3);
    const thickness = world.surfaceY(x, z) - floor;
    expect(thickness).toBeGreaterThan(0);
    expect(world.surfaceY(202, 698)).toBeLessThan(floor + 4);
    // The same amount again has to add the same thickness: with 2 cells after the first, the
    // surface ends at floor + 4.
    growMineTrash(world, 3);
    expect(world.surfaceY(x, z)).toBe(floor + 2 * thickness);
  });

  it("is laid again after a load as the player left it", () => {
    const played = mineWorld();
    growMineTrash(played, 3);
    played.withEditRecording(true, () => {
      // Three kinds of edit: a block on top of the spill, a cell dug out of its surface, and a
      // block in its lowest layer.
      played.set(x, played.surfaceY(x, z) + 1, z, brick);
      played.set(x + 2, played.surfaceY(x + 2, z), z, air);
      played.set(x + 4, floor + 1, z, brick);
    });

    const loaded = mineWorld();
    loaded.withEditRecording(true, () => {
      for (const [cell, block] of played.edits) loaded.set(...loaded.cellOf(cell), block);
    });
    // Before the spill is laid the dug cell is air anyway, so setting it to air changes nothing.
    // Copying the entries makes sure that the record holds it when the spill comes.
    for (const [cell, block] of played.edits) loaded.edits.set(cell, block);
    growMineTrash(loaded, 3);
    expect(differences(loaded, blocksOf(played), blocksOf(loaded))).toEqual([]);
  });

  it("does not dig the rim from under what was built on it", () => {
    const world = mineWorld();
    // The brick stands on the rim's top at floor + 4, one column east of where an earlier case
    // sees the rim cut.
    world.withEditRecording(true, () => world.set(203, floor + 5, 698, brick));
    growMineTrash(world, 3);
    expect([floor + 4, floor + 5].map((y) => nameAt(world, 203, y, 698))).toEqual(["grass", "brick"]);
  });
});
