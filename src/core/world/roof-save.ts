// Smooth roofs in a save: the plans, which are cut again on load, and the cells that are plain blocks.

import { isFiniteNumber, isRecord } from "../json";
import { isBetween, isBlockId, isCellIndex, isPositiveUpTo } from "./cell-overlay";
import type { RoofSpec } from "./overlay-types";
import { smoothRoofState } from "./roof-cells";
import { addRoof } from "./roofs";
import type { World } from "./world";

export interface SavedRoofs {
  roofs: RoofSpec[];
  roofOverrides: number[];
}

/** Limits that keep a damaged plan from cutting up half the valley. */
const largestRoundRoof = 64;
const steepestSlope = 4;
const widestOverhang = 4;

export function serializeRoofs(world: World): SavedRoofs {
  const state = world.smoothRoofs;
  if (!state) return { roofs: [], roofOverrides: [] };
  return {
    roofs: [...state.plans.values()].map(({ key: _key, ...spec }) => spec),
    roofOverrides: [...state.overrides],
  };
}

/** Registers the saved roofs over a grid whose edits are restored already. Bad entries are skipped. */
export function restoreRoofs(world: World, roofs: unknown, overrides: unknown): void {
  const state = smoothRoofState(world);
  if (Array.isArray(roofs)) {
    for (const plan of roofs) if (validRoofPlan(world, plan)) addRoof(world, plan, false);
  }
  if (Array.isArray(overrides)) {
    for (const index of overrides) if (isCellIndex(world, index)) state.overrides.add(index);
  } else if (roofs === undefined || roofs === null) {
    // A save from before smooth roofs: whatever the player touched stays a block.
    for (const index of world.edits.keys()) if (state.cells.has(index)) state.overrides.add(index);
  }
  state.revision++;
}

function validRoofPlan(world: World, plan: unknown): plan is RoofSpec {
  if (!isRecord(plan) || !isBlockId(plan.roof) || !isBelow(plan.y, world.H)) return false;
  switch (plan.kind) {
    case "cone":
    case "dome":
      return (
        isPositiveUpTo(plan.radius, largestRoundRoof) &&
        isPositiveUpTo(plan.rise, largestRoundRoof) &&
        isBelow(plan.cx, world.W) &&
        isBelow(plan.cz, world.D)
      );
    case "shed":
      return (
        hasSoundRectangle(world, plan) &&
        isBetween(plan.ax, -steepestSlope, steepestSlope) &&
        isBetween(plan.az, -steepestSlope, steepestSlope) &&
        isFiniteNumber(plan.c)
      );
    case "gable":
      return (
        hasSoundRectangle(world, plan) &&
        (plan.axis === "x" || plan.axis === "z") &&
        isPositiveUpTo(plan.slope, steepestSlope) &&
        isBetween(plan.overhang, 0, widestOverhang) &&
        isBlockId(plan.wall)
      );
    default:
      return false;
  }
}

function isBelow(value: unknown, end: number): boolean {
  return typeof value === "number" && value >= 0 && value < end;
}

function hasSoundRectangle(world: World, { x0, z0, x1, z1 }: Record<string, unknown>): boolean {
  const isSpan = (from: unknown, to: unknown, size: number) =>
    isBetween(from, -widestOverhang, Infinity) && isBetween(to, from, size + widestOverhang);
  return isSpan(x0, x1, world.W) && isSpan(z0, z1, world.D);
}
