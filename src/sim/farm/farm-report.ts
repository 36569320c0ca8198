// The farm's hourly report. It comes from outside the town, so every number in it is checked.

import type { FarmReport } from "../../api/sim";
import type { Point } from "../../core/geometry";
import { isFiniteNumber, isRecord } from "../../core/json";
import { clamp, finiteOr } from "../../core/math";
import { checkHerdContracts } from "../economy/contracts/progress";
import type { SimContext } from "../kernel/context";
import { clampIntoWorld, sampleGrid } from "../kernel/grid";
import type { SimState } from "../kernel/state";
import { newFarmDay } from "./farm-state";

const mostCows = 5000;
const mostSprinklers = 10000;
const mostOfAnything = 1e6;

/**
 * The type promises nothing at run time, so anything that is not a record is dropped and the state
 * stays as it was.
 */
export function reportFarm(ctx: SimContext, report: Partial<FarmReport>): void {
  if (!isRecord(report)) return;
  const { S: state } = ctx;
  const { farm } = state;
  // Clamped first, then rounded to whole cows: 7,000 becomes 5,000 and -5 becomes 0.
  farm.cows = Math.round(amount(report.cows, mostCows));
  farm.cowsFed = Math.round(amount(report.cowsFed, mostCows));
  farm.cropTiles = amount(report.cropTiles);
  // A copy, so later changes to the report's own list do not reach the state.
  farm.cropsByType = isRecord(report.cropsByType) ? { ...report.cropsByType } : {};
  farm.trees = Math.round(amount(report.trees));
  farm.tilled = amount(report.tilled);
  farm.sprinklers = amount(report.sprinklers, mostSprinklers);
  farm.waterUsed = amount(report.waterUsed);
  farm.fertilizerUsed = amount(report.fertilizerUsed);
  // Each report adds its water to the day's total, so 3 and then 4 make 7 until midnight clears
  // it. Sending one report twice would count it twice.
  farm.waterUsedDay += farm.waterUsed;
  // A point that cannot be read leaves the last known one in place.
  farm.pastureCenter = worldPoint(report.pastureCenter) ?? farm.pastureCenter;
  farm.fieldCenter = worldPoint(report.fieldCenter) ?? farm.fieldCenter;
  farm.lastReport = state.t;
  // Sampled after the pasture is updated, so the reading belongs to the new place.
  state.farmCH4 = sampleGrid(state.grids.ch4a, ...farm.pastureCenter);
  checkHerdContracts(ctx);
}

/** At midnight, today's tally becomes yesterday's. */
export function rollOverFarmDay(state: SimState): void {
  // Must come before today's tally is replaced. Older days fade by 15 percent each midnight: 30
  // trees count as 30, then as 25.5.
  state.eco.playerTreesWeek = state.eco.playerTreesWeek * 0.85 + state.farmToday.trees;
  state.farmYesterday = state.farmToday;
  state.farmToday = newFarmDay();
  state.farm.waterUsedDay = 0;
}

/**
 * Turns any value into a number from 0 to the limit. NaN becomes 0.
 */
function amount(value: unknown, most = mostOfAnything): number {
  return clamp(finiteOr(value), 0, most);
}

/**
 * Both coordinates must be finite, or the result is null. A point outside the world moves to its
 * edge: [-9, 5000] becomes [0, 1023].
 */
function worldPoint(value: unknown): Point | null {
  if (!Array.isArray(value) || !isFiniteNumber(value[0]) || !isFiniteNumber(value[1])) return null;
  return clampIntoWorld(value[0], value[1]);
}
