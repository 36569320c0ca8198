// Who is coming to supper at the farmhouse, and which stores the kitchen would serve them from.

import type { SupperPlan } from "../../api/family";
import type { Chest, FarmLand } from "../../api/farm";
import type { Citizen } from "../../api/people";
import type { SimApi } from "../../api/sim";
import { inRect } from "../../core/geometry";
import { hoursPerDay, type SimTime } from "../../core/time";
import { worldDims } from "../../core/valley/dimensions";
import { farmLayout } from "../../core/valley/layout";
import { isStoreBlock } from "./nearby";

const mostCitizens = 4096;
const mostChests = 512;
const longestSupperHours = 4;
/** A guest lingers this long after supper's end. */
const graceHours = 0.25;

/**
 * The centre of the kitchen on the plan, which lies at a fixed offset from the corner of the house
 * where x and z are least.
 */
const { house } = farmLayout;
const kitchenX = house.x0 + 8.5;
const kitchenZ = house.z0 + 3.5;
const kitchenReach = 6;

/** The citizen who is expected today or tomorrow. */
export function supperGuest(sim: Pick<SimApi, "supper" | "time" | "citizens">): Citizen | null {
  const plan = sim.supper;
  if (!plan || !isStillAhead(plan, sim.time)) return null;
  // The cap goes before the search, so a guest listed after the first 4096 citizens is not found
  // and counts as nobody coming.
  return sim.citizens.slice(0, mostCitizens).find((citizen) => citizen.id === plan.cid && canCome(citizen)) ?? null;
}

/** The player's chests, fridges and pantries by the farmhouse kitchen. */
export function kitchenChests({ farm }: { farm: Pick<FarmLand, "chests" | "world"> }): Chest[] {
  // The cap counts chests from the whole farm in the order of the map, before the filter picks
  // those by the kitchen.
  return [...farm.chests.values()]
    .slice(0, mostChests)
    .filter((chest) => !chest.home && isByKitchen(chest) && isStoreBlock(farm.world, chest.x, chest.y, chest.z));
}

function isStillAhead(plan: SupperPlan, { day, hour, minute }: SimTime): boolean {
  if (plan.served || plan.declined || plan.cancelled || plan.abandoned) return false;
  if ((plan.place ?? "farmhouse") !== "farmhouse") return false;
  // Asking for what must hold and negating it also turns away NaN, which fails every comparison.
  if (!(plan.at >= 0 && plan.at < hoursPerDay && plan.len > 0 && plan.len <= longestSupperHours)) return false;
  // A supper at 18.5 that lasts 2 hours is still ahead today until 20.75, which is 18.5 + 2 +
  // 0.25.
  return plan.day === day + 1 || (plan.day === day && hour + minute / 60 <= plan.at + plan.len + graceHours);
}

function canCome({ deceased, state }: Citizen): boolean {
  return !deceased && state !== "moved_away" && state !== "hospital";
}

function isByKitchen({ x, y, z }: Chest): boolean {
  // The store block is looked up by these coordinates later in the filter, so a chest with
  // fractions or NaN is dropped here.
  if (![x, y, z].every(Number.isInteger) || !inRect(house, x, z)) return false;
  // Half a block is added to measure from the middle of the chest. Its height may differ by up to
  // 3 from the block above the ground level.
  return (
    Math.abs(y - (worldDims.GROUND + 1)) <= 3 && Math.hypot(x + 0.5 - kitchenX, z + 0.5 - kitchenZ) <= kitchenReach
  );
}
