// The tree census: how many trees stand in each cell, and how far those that were cut have grown back.
// Regrowth is measured in growth days, which pass slowly in drought and smog and not at all in winter.

import type { RegrowthView, TreeCutCause, TreesByArea, TreesView } from "../../../api/nature";
import type { TerrainInfo } from "../../../api/sim";
import { regrowthHash } from "../../../core/hash";
import type { SimGeography } from "../../kernel/geography";
import { cellCount, gridOf, sumOf } from "../../kernel/grid";
import { weekAgo } from "../../kernel/helpers";

/** Where a tree of the player's stood, `grow` at its cut, a number for its own pace, and 1 once it is grown again. */
export type Stump = [x: number, z: number, cutAt: number, serial: number, done?: number];

export interface TreeCensus {
  /** Trees in each cell, now and at the start. */
  count: Float32Array;
  count0: Float32Array;
  total: number;
  total0: number;
  /** Growth days since the start, and those of today. */
  grow: number;
  growToday: number;
  cut: Record<TreeCutCause, number>;
  planted: number;
  regrown: number;
  /** Loggable trees that stand again after a cut. */
  logRegrown: number;
  stumps: Stump[];
  /** The last daily totals. */
  hist: number[];
  co2Day: number;
  o2Day: number;
  byArea: TreesByArea | null;
  /** For each loggable tree: `grow` at its cut or null, and 1 once it stands again. Empty before the first midnight. */
  logCutAt: (number | null)[];
  logUp: number[];
  /** The timber company's cuts that have been given a tree; null before the first midnight. */
  logCuts: number | null;
  /** Where the search for a regrown tree to cut goes on. */
  logCursor: number;
}

/** The trees that the timber company may cut, by their cell (-1 for none): the valley's, the hills', the ridge's. */
export interface LogTrees {
  cells: ArrayLike<number>;
  /** Where the valley's and the hills' trees end. */
  n: number;
  hillsEnd: number;
}

/** Growth days after which a cut tree reaches the stages 1, 2 and 3. */
const regrowthAges = [9, 36, 102];
export const grownStage = regrowthAges.length;
const neverCutStage = 4;

export function makeTreeCensus({ land, forest0 }: SimGeography, terrain?: TerrainInfo | null): TreeCensus {
  const count =
    terrain?.census?.length === cellCount
      ? Float32Array.from(terrain.census)
      : gridOf((cell) => Math.round(land[cell] * (forest0[cell] > 0.05 ? forest0[cell] * 190 : 1.5)));
  const total = countTrees(count);
  // biome-ignore format: table
  return {
    count, count0: count.slice(), total, total0: total, grow: 0, growToday: 0,
    cut: { timberline: 0, player: 0, construction: 0, mine: 0 }, planted: 0, regrown: 0, logRegrown: 0,
    stumps: [], hist: [total], co2Day: 0, o2Day: 0, byArea: null, logCutAt: [], logUp: [], logCuts: null, logCursor: 0,
  };
}

export function countTrees(count: Float32Array): number {
  return Math.round(sumOf(count));
}

export function logTreesOf(terrain?: TerrainInfo | null): LogTrees | null {
  const cells = terrain?.logCells;
  return cells ? { cells, n: terrain.logSplit ?? cells.length, hillsEnd: terrain.logHillsEnd ?? cells.length } : null;
}

/** 0 to 3. Each tree has a pace of its own, within 30 percent, so that a clearing does not come back all at once. */
function regrowthStage(age: number, id: number, variant = 7): number {
  const pace = 1 + 0.6 * regrowthHash(id, variant);
  let stage = 0;
  while (stage < grownStage && age >= regrowthAges[stage] * pace) stage++;
  return stage;
}

/** The stage of a loggable tree; 0 for one that was never cut. */
export function logCellStage(trees: TreeCensus, index: number): number {
  const cutAt = trees.logCutAt[index] ?? null;
  return cutAt === null ? 0 : regrowthStage(trees.grow - cutAt, index, 3);
}

export function stumpStage(trees: TreeCensus, [, , cutAt, serial, done]: Stump): number {
  return done ? grownStage : regrowthStage(trees.grow - cutAt, serial, 5);
}

export function treesView(trees: TreeCensus): TreesView {
  const { total, total0, co2Day, o2Day, planted, regrown, grow } = trees;
  return {
    total,
    total0,
    trend7: total - weekAgo(trees.hist),
    co2Day,
    o2Day,
    byArea: trees.byArea && { ...trees.byArea },
    cut: { ...trees.cut },
    planted,
    regrown,
    stumps: trees.stumps.length,
    grow,
    hist: [...trees.hist],
  };
}

export function regrowthView(trees: TreeCensus): RegrowthView {
  return {
    stumps: trees.stumps.map((stump) => [stump[0], stump[1], stumpStage(trees, stump)]),
    log: trees.logCutAt.map((cutAt, index) => (cutAt === null ? neverCutStage : logCellStage(trees, index))),
  };
}
