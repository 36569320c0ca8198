// Older saves hold the roofs of their lots as plain blocks. To find which blocks those are, each lot is built twice
// off to the side, the old way and the new; then the old roof is swapped for the new, cell by cell.

import type { LotState } from "../../api/growth";
import { blockIds } from "../../core/blocks/registry";
import { lotById } from "../../core/valley/lots";
import type { RoofSpec } from "../../core/world/overlay-types";
import { restoreRoofCell, smoothRoofState, writeAsRoof } from "../../core/world/roof-cells";
import { serializeRoofs } from "../../core/world/roof-save";
import { addRoofPlans } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import { buildLot } from "./build-lot";
import { ScratchWorld } from "./scratch-world";

export interface RoofConversion {
  /** Lots that got smooth roofs. */
  lots: number;
  /** Cells rewritten. */
  converted: number;
  /** Cells left as the player made them. */
  preserved: number;
}

const standingStatuses = new Set(["built", "closed", "abandoned"]);

/** Call it once the saved edits are in the world. */
export function convertLegacyRoofs(
  world: World,
  lots: Readonly<Record<string, Pick<LotState, "status" | "use">>>,
  seed = 1,
): RoofConversion {
  const result = { lots: 0, converted: 0, preserved: 0 };
  for (const [id, { status, use }] of Object.entries(lots)) {
    if (!lotById.has(id) || !standingStatuses.has(status)) continue;
    const tryBuild = (legacyRoofs: boolean): ScratchWorld => {
      const scratch = new ScratchWorld(world, legacyRoofs);
      buildLot(scratch, id, "built", use, 1, seed);
      return scratch;
    };
    const smooth = tryBuild(false);
    const plans = serializeRoofs(smooth).roofs;
    if (plans.length === 0) continue;
    const legacy = tryBuild(true);
    addRoofPlans(world, plans);
    result.lots++;
    for (const index of roofZone(smooth, legacy, plans)) {
      const [oldBlock, newBlock] = [legacy, smooth].map(({ writes }) => writes.get(index) ?? blockIds.air);
      result[convertCell(world, index, oldBlock, newBlock) ? "converted" : "preserved"]++;
    }
  }
  return result;
}

/** The cells of the new roofs, and those that the old build wrote where the roofs are. */
function roofZone(smooth: ScratchWorld, legacy: ScratchWorld, plans: readonly RoofSpec[]): Set<number> {
  const zone = new Set(smoothRoofState(smooth).cells.keys());
  for (const index of legacy.writes.keys()) {
    const [x, y, z] = legacy.cellOf(index);
    if (plans.some((plan) => y >= plan.y && coversColumn(plan, x, z))) zone.add(index);
  }
  return zone;
}

function coversColumn(plan: RoofSpec, x: number, z: number): boolean {
  if ("radius" in plan) return Math.max(Math.abs(x - plan.cx), Math.abs(z - plan.cz)) <= plan.radius + 1;
  const overhang = plan.kind === "gable" ? plan.overhang : 0;
  return x >= plan.x0 - overhang && x <= plan.x1 + overhang && z >= plan.z0 - overhang && z <= plan.z1 + overhang;
}

/** False when the player has changed the cell, which then stays a plain block. */
function convertCell(world: World, index: number, oldBlock: number, newBlock: number): boolean {
  const roofs = smoothRoofState(world);
  const standing = world.data[index];
  // The oldest saves have their lots stamped again under their edits, which leaves pieces of the new roof already.
  const stampedAgain = standing === newBlock && !world.edits.has(index);
  if (standing !== oldBlock && !stampedAgain) {
    roofs.overrides.add(index);
    return false;
  }
  writeAsRoof(roofs, () => world.set(...world.cellOf(index), newBlock));
  world.edits.set(index, newBlock);
  restoreRoofCell(world, index);
  return true;
}
