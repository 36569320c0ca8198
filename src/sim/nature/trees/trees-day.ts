// The census at midnight: a day of growth, the timber company's cuts, and the new totals.

import type { TreesByArea } from "../../../api/nature";
import { inRect, type Rect } from "../../../core/geometry";
import { clamp01, roundTo } from "../../../core/math";
import { daysPerYear } from "../../../core/time";
import { farmLayout, loggingWoods, namedAreas } from "../../../core/valley/layout";
import type { SimContext } from "../../kernel/context";
import { cellCentre, cellCount } from "../../kernel/grid";
import { pushCapped } from "../../kernel/helpers";
import { recordTreeAdded } from "./census";
import { countTrees, grownStage, type LogTrees, stumpStage } from "./census-state";
import { applyLogging } from "./logging";

/** kg a day: a tree takes up 22 kg of CO2 in a year and gives off 16 kg of oxygen. */
const co2PerTree = 22 / daysPerYear;
const o2PerTree = 16 / daysPerYear;
const growthBySeason = [1, 1, 0.55, 0];

/** Where they overlap, the first one counts. */
const countedAreas: readonly { name: keyof TreesByArea; rect: Rect }[] = [
  { name: "park", rect: namedAreas.park },
  { name: "forestry", rect: namedAreas.forestry },
  { name: "timberline", rect: loggingWoods },
  { name: "farm", rect: farmLayout.bounds },
];

export function treesDaily(ctx: SimContext, logTrees: LogTrees | null): void {
  const { trees, stats, weather, eco } = ctx.S;
  const seasonGrowth = growthBySeason[ctx.time().season];
  const smog = clamp01((stats.townAQI7 - 70) / 120);
  trees.growToday = roundTo(seasonGrowth * (1 - 0.7 * weather.drought) * (1 - 0.5 * smog), 4);
  trees.grow = roundTo(trees.grow + trees.growToday, 4);

  applyLogging(ctx, logTrees);
  regrowStumps(ctx);

  trees.total = countTrees(trees.count);
  const workingTrees = trees.total * (0.4 + 0.6 * eco.vegHealthMean) * (0.3 + 0.7 * seasonGrowth);
  trees.co2Day = Math.round(workingTrees * co2PerTree);
  trees.o2Day = Math.round(workingTrees * o2PerTree);
  trees.byArea = countByArea(trees.count);
  pushCapped(trees.hist, trees.total, 60);
}

function regrowStumps(ctx: SimContext): void {
  const { trees } = ctx.S;
  for (const stump of trees.stumps) {
    const [x, z, , , done] = stump;
    if (done || stumpStage(trees, stump) < grownStage) continue;
    stump[4] = 1;
    recordTreeAdded(ctx, x, z, "regrown");
  }
}

let cellAreas: readonly (keyof TreesByArea)[] | undefined;

function countByArea(count: Float32Array): TreesByArea {
  cellAreas ??= Array.from({ length: cellCount }, (_, cell) => areaOf(cell));
  const byArea: TreesByArea = { park: 0, forestry: 0, timberline: 0, farm: 0, other: 0 };
  for (let cell = 0; cell < cellCount; cell++) {
    if (count[cell] > 0) byArea[cellAreas[cell]] += count[cell];
  }
  for (const { name } of countedAreas) byArea[name] = Math.round(byArea[name]);
  byArea.other = Math.round(byArea.other);
  return byArea;
}

function areaOf(cell: number): keyof TreesByArea {
  const [x, z] = cellCentre(cell);
  for (const { name, rect } of countedAreas) if (inRect(rect, x, z)) return name;
  return "other";
}
