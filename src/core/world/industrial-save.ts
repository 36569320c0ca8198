// Industrial shapes in a save: their measures, from which they are cut again, and the cells that are smooth no more.

import { isRecord } from "../json";
import { isBlockId, isCellIndex, isPositiveUpTo, isWholeIn } from "./cell-overlay";
import { addIndustrialCylinder, addIndustrialMound, largestShape } from "./industrial";
import { industrialShapeState, overrideIndustrialCell } from "./industrial-cells";
import type { CylinderPlan, IndustrialPlan, MoundPlan } from "./overlay-types";
import type { World } from "./world";

/** Here `cx` and `cz` are the centre cell, not the axis. */
type SavedCylinder = Pick<CylinderPlan, "kind" | "cx" | "cz" | "y0" | "y1" | "radii" | "materials" | "hollow">;
/**
 * The centre, half widths and height are left out, since addIndustrialMound works them out again
 * from these.
 */
type SavedMound = Pick<MoundPlan, "kind" | "x0" | "z0" | "x1" | "z1" | "baseY" | "peak" | "id">;
type SavedShape = SavedCylinder | SavedMound;

export interface SavedIndustrialShapes {
  version: 1;
  plans: SavedShape[];
  overrides: number[];
}

const mostSavedPlans = 512;
const widestMound = 256;

export function serializeIndustrialShapes(world: World): SavedIndustrialShapes {
  const plans = [...(world.industrialShapes?.plans.values() ?? [])].map(savedShape);
  return { version: 1, plans, overrides: serializeIndustrialOverrides(world).filter((i) => isCellIndex(world, i)) };
}

export function serializeIndustrialOverrides(world: World): number[] {
  return [...(world.industrialShapes?.overrides ?? [])];
}

/** Adds the saved shapes anew over the restored grid, and gives their number. Bad entries are skipped. */
export function restoreIndustrialShapes(world: World, section: unknown): number {
  if (!isRecord(section) || section.version !== 1) return 0;
  const { plans, overrides } = section;
  if (!Array.isArray(plans) || plans.length > mostSavedPlans || !Array.isArray(overrides)) return 0;
  const state = industrialShapeState(world);
  const added = plans.flatMap((plan) => (validIndustrialPlan(world, plan) ? (addShape(world, plan) ?? []) : []));
  // Adding revives block cells but leaves an air cell overridden if it was so before. Clearing the
  // cells of the added plans, once all are in, lets the saved list alone decide for them.
  for (const plan of added) for (const index of plan.cells) state.overrides.delete(index);
  for (const index of overrides) if (isCellIndex(world, index)) state.overrides.add(index);
  return added.length;
}

/**
 * Ends smoothness cell by cell on shapes that must already stand, since an index without a claimed
 * cell is passed over. No new id is given, so with `recordEdits` on, the edit holds the block now
 * in the grid.
 */
export function restoreIndustrialOverrides(world: World, overrides: unknown): void {
  if (!Array.isArray(overrides)) return;
  for (const index of overrides) if (isCellIndex(world, index)) overrideIndustrialCell(world, ...world.cellOf(index));
}

function validIndustrialPlan(world: World, plan: unknown): plan is SavedShape {
  if (!isRecord(plan)) return false;
  if (plan.kind === "cylinder") return validCylinder(world, plan);
  return plan.kind === "mound" && validMound(world, plan);
}

function validCylinder(world: World, { cx, cz, y0, y1, hollow, radii, materials }: Record<string, unknown>): boolean {
  if (!isWholeIn(cx, 0, world.W) || !isWholeIn(cz, 0, world.D) || typeof hollow !== "boolean") return false;
  if (!isWholeIn(y0, 0, world.H) || !isWholeIn(y1, y0, world.H)) return false;
  // One entry for each layer, both ends counted: y0 2 and y1 5 need four. The subtraction relies
  // on the checks of y0 and y1 above.
  const hasEachLayer = (list: unknown, isSound: (value: unknown) => boolean) =>
    Array.isArray(list) && list.length === y1 - y0 + 1 && list.every(isSound);
  return hasEachLayer(radii, (radius) => isPositiveUpTo(radius, largestShape)) && hasEachLayer(materials, isMaterial);
}

function validMound(world: World, { x0, z0, x1, z1, baseY, peak, id }: Record<string, unknown>): boolean {
  // The far edge must lie at least one cell beyond the near one, else a half width would be 0 and
  // claimHeap would divide by it.
  const isSpan = (from: unknown, to: unknown, size: number) =>
    isWholeIn(from, 0, size) && isWholeIn(to, from + 1, size) && to - from <= widestMound;
  return (
    isSpan(x0, x1, world.W) &&
    isSpan(z0, z1, world.D) &&
    isWholeIn(baseY, 0, world.H) &&
    isPositiveUpTo(peak, largestShape) &&
    isMaterial(id)
  );
}

function isMaterial(value: unknown): boolean {
  // Block 0 is the empty cell. As claimBlock matches the grid against the id, 0 would claim air as
  // the shape's blocks.
  return isBlockId(value) && value > 0;
}

function savedShape(plan: IndustrialPlan): SavedShape {
  if (plan.kind === "mound") {
    const { kind, x0, z0, x1, z1, baseY, peak, id } = plan;
    return { kind, x0, z0, x1, z1, baseY, peak, id };
  }
  const { kind, cx, cz, y0, y1, radii, materials, hollow } = plan;
  // The plan keeps the axis, half a cell past the centre cell, and adding puts that half on again:
  // 16 is held as 16.5 and saved as 16. Saved as 16.5, it would fail validCylinder.
  return { kind, cx: cx - 0.5, cz: cz - 0.5, y0, y1, radii, materials, hollow };
}

function addShape(world: World, shape: SavedShape): IndustrialPlan | null {
  if (shape.kind === "mound") {
    return addIndustrialMound(world, shape.x0, shape.z0, shape.x1, shape.z1, shape.baseY, shape.peak, shape.id);
  }
  const { cx, cz, y0, y1, radii, materials, hollow } = shape;
  // Layers count from y0, so the saved lists replace the builder's functions: with y0 2, height 4
  // reads entry 2.
  const radiusAt = (y: number) => radii[y - y0];
  return addIndustrialCylinder(world, cx, cz, y0, y1, radiusAt, (y) => materials[y - y0], hollow);
}
