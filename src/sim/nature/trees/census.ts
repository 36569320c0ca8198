// Keeping the census as single trees are cut and planted.

import type { TreeCutCause } from "../../../api/nature";
import { inRect } from "../../../core/geometry";
import { roundTo } from "../../../core/math";
import { farmLayout } from "../../../core/valley/layout";
import type { SimContext } from "../../kernel/context";
import { cellIndex } from "../../kernel/grid";
import { pushCapped } from "../../kernel/helpers";

const stumpCap = 3000;

/** The vegetation that one of a cell's trees stands for. */
export function vegPerTree(ctx: SimContext, cell: number): number {
  const trees = ctx.S.trees.count0[cell];
  return trees > 4 ? Math.max(0.004, ctx.G.veg0[cell] / trees) : 0.008;
}

export function recordTreeCut(ctx: SimContext, x: number, z: number, cause: TreeCutCause, lowerVeg = true): void {
  const { trees, grids } = ctx.S;
  const cell = cellIndex(x, z);
  if (trees.count[cell] >= 1) trees.count[cell]--;
  trees.cut[cause]++;
  if (lowerVeg) grids.veg[cell] = Math.max(0.02, grids.veg[cell] - vegPerTree(ctx, cell));
}

export function recordTreeAdded(ctx: SimContext, x: number, z: number, kind: "planted" | "regrown"): void {
  const { trees } = ctx.S;
  trees.count[cellIndex(x, z)]++;
  trees[kind]++;
}

/** Lets a tree that the player cut grow back; `logIndex` names it when it is a loggable one. */
export function recordStump(ctx: SimContext, pointX: number, pointZ: number, logIndex = -1): void {
  const { trees } = ctx.S;
  const cutAt = roundTo(trees.grow, 3);
  if (logIndex >= 0 && logIndex < trees.logCutAt.length) {
    trees.logCutAt[logIndex] = cutAt;
    trees.logUp[logIndex] = 0;
    return;
  }
  const x = Math.floor(pointX);
  const z = Math.floor(pointZ);
  trees.stumps = trees.stumps.filter((stump) => stump[0] !== x || stump[1] !== z);
  // Land that the player has cleared on the farm stays clear.
  if (inRect(farmLayout.bounds, x, z)) return;
  pushCapped(trees.stumps, [x, z, cutAt, trees.stumps.length + trees.cut.player], stumpCap);
}
