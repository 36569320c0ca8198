/*
 * Checks the shared site pieces on small flat worlds and by plain numbers: roof heights, the banks
 * of a gravel pad, the clearing of loose leaves, and the shares of a block mix.
 */
import { expect, it } from "vitest";
import { blockIds } from "../../core/blocks/registry";
import { lotRow } from "../../core/valley/lot-def";
import { playWorldAdapter } from "../../core/world/writer";
import { lotBuilder } from "../builder/builder";
import { clearOrphanLeaves } from "../parts/greenery";
import { fillBox } from "../parts/kit";
import { flatWorld, nameAt } from "../parts/test-ground";
import { groundTop } from "../terrain/ground";
import { gravelPad, pitchedLotRoof } from "./kit";
import { garbageMix, weightedBlockPick } from "./trash";

const { stone, leaves, log, roof_dark } = blockIds;

it("tells the heights of a steep roof", () => {
  const site = lotBuilder(flatWorld(32, 10), lotRow("a", "res", [], [8, 20, 8, 18], [14, 6]), 10);
  const roof = pitchedLotRoof(site, 1, 2, 10, 7, 20, 1.5, roof_dark, log, "v");
  // With the overhang, the eaves lie at 0 and 11, so the ridge is 20 + floor(5 * 1.5) = 27. At 5,
  // bot is 20 + floor(4 * 1.5) + 1 = 27.
  expect([roof.peak, roof.bot(0), roof.bot(1), roof.bot(5), roof.topAt(1)]).toEqual([27, 20, 21, 27, 21]);
});

it("cuts a cliff beside a pad back in steps, and banks up the low side", () => {
  const world = playWorldAdapter(flatWorld(40, 10));
  fillBox(world, 21, 11, 0, 39, 23, 39, stone);
  gravelPad(world, 18, 18, 20, 20, 13);
  const levels = Array.from({ length: 13 }, (_, step) => groundTop(world, 14 + step, 19));
  // The pad is the three 13s. The bank drops a level per block until it meets the ground at 10,
  // and climbs to 18 at the margin of five; the cliff beyond keeps its 23.
  expect(levels).toEqual([10, 10, 11, 12, 13, 13, 13, 14, 15, 16, 17, 18, 23]);
});

it("removes the leaves in the ring that no trunk holds", () => {
  const world = flatWorld(40, 10);
  world.set(20, 14, 8, log);
  // biome-ignore format: table
  const cases = [
    [23, 14, 8, "leaves"], [24, 14, 8, "air"], [20, 22, 8, "leaves"], [20, 23, 8, "air"], [21, 13, 8, "leaves"],
    [21, 12, 8, "air"], [15, 14, 20, "leaves"], [15, 14, 5, "leaves"],
  ] as const;
  // The first six lie in pairs about the trunk, one just within reach and one just past it. The
  // last two are far from it, but outside the ring.
  for (const [x, y, z] of cases) world.set(x, y, z, leaves);
  clearOrphanLeaves(playWorldAdapter(world), { x0: 10, z0: 10, x1: 30, z1: 30 });
  expect(cases.map(([x, y, z]) => nameAt(world, x, y, z))).toEqual(cases.map((row) => row[3]));
});

it("gives each block of a mix its share", () => {
  const picks = [0, 0.499, 0.5, 0.999].map((luck) => weightedBlockPick(garbageMix, luck));
  expect(picks).toEqual([blockIds.wool_white, blockIds.wool_white, blockIds.coal, blockIds.wool_yellow]);
});
