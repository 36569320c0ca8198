/*
 * Checks `Flora` on small block worlds from `testMeadow`: flowers through `update`, trees and
 * stumps through `regrow`. The tests set up a world, move the calendar or change the logging
 * record, run one pass and read the blocks back. Edit recording is switched on only once the
 * generated part stands, so `world.edits` holds what stands for the player's or the town's work,
 * and an extra entry would show that the flora had recorded its own changes.
 */
import { expect, test } from "vitest";
import type { RegrowthView } from "../../api/nature";
import type { BlockName } from "../../core/blocks/registry";
import { blockDefs, blockIds } from "../../core/blocks/registry";
import { naturalLogBlocks, trunkBlocks } from "../../core/blocks/sets";
import { span } from "../../core/math";
import { makeRng } from "../../core/rng";
import { timeAt } from "../../core/time";
import type { Vec3 } from "../../core/vec";
import { serializeNaturalTrees } from "../../core/world/tree-save";
import { naturalTreeCellAt } from "../../core/world/trees";
import { growVoxelTree } from "../../worldgen/terrain/trees";
import { meadowLevel, testMeadow } from "../wildlife/test-meadow";
import { Flora } from "./flora";

/**
 * The first cell above the ground, where flowers and trunk feet stand.
 */
const y = meadowLevel + 1;

/**
 * Six oaks stand 15 cells apart, at x 10, 25 and so on to 85. `regrowth` hands out the same
 * `record` object at each call, so a test changes `record.log` in place and the next `regrow` sees
 * it. Stage 4 means never cut.
 */
function wood() {
  const { world, game } = testMeadow();
  const trees = span(0, 5).map((index): Vec3 => [10 + 15 * index, y, 20]);
  for (const base of trees) growVoxelTree(world, ...base, "oak", makeRng(base[0]));
  world.recomputeHeights();
  world.recordEdits = true;
  const record: RegrowthView = { log: trees.map(() => 4), stumps: [] };
  const flora = new Flora({ world, logTrees: trees, sim: { ...game.sim, regrowth: () => record } }, []);
  return { world, trees, record, flora };
}

test("a flower follows the year, unrecorded, but leaves what was built in its place", () => {
  const { world, game, sim } = testMeadow();
  const { flower_red, flower_wilted, air, planks } = blockIds;
  // `Flora` reads four numbers for each flower: x, y, z and the block it blooms as.
  const flowers = span(2, 101).flatMap((x) => [x, y, 5, flower_red]);
  world.recordEdits = true;
  world.set(2, y, 5, planks);
  const flora = new Flora(game, flowers);
  const kindsOn = (day: number) => {
    sim.time = timeAt(24 * day);
    // There are 100 flowers, so a count of 100 looks at each one once and brings the cursor back
    // to the first.
    flora.update(100);
    return new Set(span(3, 101).map((x) => world.get(x, y, 5)));
  };
  // The mixed days come from each flower's own number: early on, only those with a low one have
  // opened.
  const kinds = [[air], [air, flower_red], [flower_red], [air, flower_wilted, flower_red], [air, flower_wilted], [air]];
  expect([0, 2, 10, 19, 21, 25].map(kindsOn)).toEqual(kinds.map((blocks) => new Set(blocks)));
  // The planks are the single edit, so a flower change that was recorded would lengthen this list.
  expect([...world.edits.values(), world.get(2, y, 5)]).toEqual([planks, planks]);
});

test("a load in summer leaves no flower on paving, over an unsaved pit, in a room, or where one was picked", () => {
  const { world, game } = testMeadow();
  const { flower_red, air, asphalt } = blockIds;
  const columns = span(2, 6);
  for (const x of columns) world.set(x, y, 5, flower_red);
  // Dug before recording starts, so no edit tells of the pit and only the missing soil can clear
  // the flower.
  world.set(4, meadowLevel, 5, air);
  world.markInside(5, y, y + 2, 5, 1);
  world.recordEdits = true;
  world.set(2, meadowLevel, 5, asphalt);
  // This one is picked on good soil. The recorded edit alone keeps the first look after a load
  // from planting it again.
  world.set(3, y, 5, air);
  new Flora(
    game,
    columns.flatMap((x) => [x, y, 5, flower_red]),
  ).update();
  expect(columns.map((x) => world.get(x, y, 5))).toEqual([air, air, air, air, flower_red]);
});

test("a logged tree goes from stump and pile through sapling and young tree to a tree, unrecorded", () => {
  const { world, trees, record, flora } = wood();
  // Tree 5 is the one that leaves a log pile, as 5 % 13 is 5. The pile's near end lies two cells
  // along x, which is the third cell read below.
  const [x, , z] = trees[5];
  const seen = [0, 1, 2, 3].map((stage) => {
    record.log[5] = stage;
    flora.regrow();
    return [world.get(x, y, z), world.get(x, y + 1, z), world.get(x + 2, y, z)]
      .map((id) => (trunkBlocks[id] ? "log" : blockDefs[id].name))
      .join();
  });
  expect(seen).toEqual(["log,air,log", "sapling,air,log", "young_tree,air,air", "log,log,air"]);
  expect([world.edits.size, serializeNaturalTrees(world)]).toEqual([0, []]);
});

test("a load leaves no crown in the air where the player's edits have taken only the trunk", () => {
  const { world, trees, record, flora } = wood();
  const [x, , z] = trees[0];
  // The foot stays and the trunk above it goes, as recorded edits. Felling has to take the trunk
  // from the tree's registered cells, or it would find no log above the foot and leave the crown.
  for (const level of [y + 1, y + 2]) world.set(x, level, z, blockIds.air);
  record.log[0] = 0;
  flora.regrow(true);
  expect(span(-1, 1).map((dx) => world.surfaceY(x + dx, z))).toEqual([meadowLevel, y, meadowLevel]);
});

test.each([
  ["in its branches' place", 0],
  ["right under its branches", -1],
])("a load leaves nothing of a logged tree where the town has since raised the ground %s", (_where, rise) => {
  const { world, trees, record, flora } = wood();
  const branches = trees.flatMap((root) =>
    (naturalTreeCellAt(world, ...root)?.tree.cells ?? []).filter(({ x, z }) => x !== root[0] || z !== root[2]),
  );
  // A cell right under a branch can itself be a log, and that one is left alone. With a rise of 0
  // every cell is a branch, so none is left out.
  const isFree = (cell: Vec3) => rise === 0 || !naturalLogBlocks[world.get(...cell)];
  const raised = branches.map(({ x, y, z }): Vec3 => [x, y + rise, z]).filter(isFree);
  for (const cell of raised) world.set(...cell, blockIds.dirt);
  record.log.fill(0);
  flora.regrow(true);
  // Blocks are stored layer by layer, so the slice holds everything from `y + 2` up. Stumps lie
  // below it, and a leftover leaf or log would appear among the dirt.
  const aloft = world.data.slice(world.idx(0, y + 2, 0)).filter((block) => block !== blockIds.air);
  expect([...aloft]).toEqual(raised.map(() => blockIds.dirt));
});

// biome-ignore format: table
test.each<[string, BlockName, number, boolean]>([
  ["grass", "grass", 0, true], ["paving", "asphalt", 0, false], ["a room's earth floor", "dirt", 1, false],
])("a stump's tree on %s", (_name, ground, room, grows) => {
  const { world, record, flora } = wood();
  world.set(50, meadowLevel, 60, blockIds[ground]);
  // Room 0 is the open air, so only the third case is indoors, where the dirt alone would have let
  // a tree grow.
  world.markInside(50, y, y + 2, 60, room);
  record.stumps.push([50, 60, 3]);
  flora.regrow();
  expect(world.get(50, y + 1, 60) !== blockIds.air).toBe(grows);
});
