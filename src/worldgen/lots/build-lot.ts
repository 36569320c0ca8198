// The one entrance for stamping a lot into the world, whatever its status and use. Every write is a play write, so
// the lot is meshed and saved like the player's own work, and a loaded world need not build it again.

import type { LotStatus } from "../../api/growth";
import { makeRng, type Rng } from "../../core/rng";
import { type LotDef, lotById } from "../../core/valley/lots";
import { removeShapesIn } from "../../core/world/industrial";
import { removeOwnerRoofs } from "../../core/world/roofs";
import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { removeDoorOpenings } from "../parts/doors";
import type { LotExtras } from "../parts/lot-extras";
import { lotLevel } from "../parts/lot-level";
import { lotSlopes, shelfSlopes, sitePad, wasLevelled } from "../parts/site-pad";
import { unmarkOutdoors } from "../sites/outdoors";
import { furnishWithPorch } from "../yards/porch";
import { buildYard } from "../yards/yard";
import { undoYard } from "../yards/yard-records";
import { buildConstructionSite } from "./construction";
import { decayLot } from "./decay";
import { gradeDoorsteps } from "./doorsteps";
import { firstBankReach, padMargin, shelfReach } from "./groundworks";
import { sweepingLeaves, sweepingScraps } from "./loose-leaves";
import { lotWriter } from "./lot-writer";
import { pineScreen } from "./pine-screen";
import { buildByUse } from "./uses/build-by-use";

/**
 * Draws a building site while the lot is approved or building, the finished building when it is built, and lets
 * what stands there decay when it is closed or abandoned. An id that names no lot does nothing.
 */
export function buildLot(
  world: World,
  id: string,
  status: LotStatus,
  givenUse: string | null,
  progress = 1,
  seed = 1,
  extras: LotExtras | null = null,
): void {
  const plan = lotById.get(id);
  if (!plan) return;
  const use = givenUse ?? plan.uses[0];
  const writer = lotWriter(world, plan);
  const isShut = status === "closed" || status === "abandoned";
  if (!isShut) takeDown(world, writer, plan);

  const rng = lotRng(id, seed);
  const level = lotLevel(world, id);
  const lot = { ...plan, baseY: level + 1, type: use };
  if (status === "approved" || status === "building") {
    prepareGround(world, writer, lot, level);
    buildConstructionSite(writer, lot, level, progress);
  } else if (status === "built" || (use === "landfill" && extras?.capped)) {
    prepareGround(world, writer, lot, level);
    sweepingScraps(world, () => buildByUse(writer, lot, level, use, rng, extras));
    if (lot.screen) pineScreen(world, writer, lot, seed);
    furnishWithPorch(writer, lot, use, lot.baseY, seed);
    unmarkOutdoors(world, id);
    buildYard(world, writer, lot, use, lot.baseY);
    gradeDoorsteps(world, id);
  } else if (isShut) {
    decayLot(world, lot, status === "abandoned", rng);
  }
}

/** The same lot and seed always build alike. */
function lotRng(id: string, seed: number): Rng {
  return makeRng(seed * 131 + id.length * 17 + id.charCodeAt(id.length - 1));
}

/** Removes what the last build left besides plain blocks. */
function takeDown(world: World, writer: WorldWriter, lot: LotDef): void {
  removeOwnerRoofs(writer, lot.id);
  world.parked.delete(lot.id);
  undoYard(world, writer, lot.id);
}

function prepareGround(world: World, writer: WorldWriter, lot: LotDef, level: number): void {
  world.clearInside(lot.x0 - 1, lot.z0 - 1, lot.x1, lot.z1, lot.id);
  world.decayed.delete(lot.id);
  removeDoorOpenings(writer, lot.id);
  removeShapesIn(world, lot);
  // The old mine's sites build on their slopes. Graded again, mound, portal and spill would all be taken for land.
  const isRebuilt = wasLevelled(world, lot);
  const keepsSlopes = lot.id === "oldmine" && isRebuilt;
  sweepingLeaves(world, () => {
    sitePad(world, writer, lot, level, padMargin);
    if (keepsSlopes) return;
    if (lot.level === undefined) lotSlopes(world, writer, lot, level, padMargin, isRebuilt ? 12 : firstBankReach);
    else shelfSlopes(world, writer, lot, level, padMargin, shelfReach);
  });
}
