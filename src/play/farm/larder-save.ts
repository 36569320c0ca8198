// Reading what a save says of the other households' larders. A note of the wrong kind takes its default: no farm is
// worth losing over when a neighbour last went shopping.

import type { HouseholdTags, LarderRecord } from "../../api/farm";
import type { PantryMigration } from "../../api/trade";
import { fieldsOf, isFiniteNumber } from "../../core/json";
import { finiteOr, positivePart } from "../../core/math";

export function newLarder(): LarderRecord {
  return { shopped: {}, caught: [] };
}

export function readLarder(saved: unknown): LarderRecord {
  const { shopped, caught, stapleMigration } = fieldsOf(saved);
  return {
    shopped: Object.fromEntries(Object.entries(fieldsOf(shopped)).map(([key, days]) => [key, readDays(days)])),
    caught: readDays(caught),
    ...(isMigration(stapleMigration) && { stapleMigration }),
  };
}

/** Without a household a fridge is an ordinary store, until it is next opened. */
export function readHouseholdTags(saved: unknown): Partial<HouseholdTags> {
  const { home, day, shop, taken, where, whereDay } = fieldsOf(saved);
  if (typeof home !== "string" || home === "") return {};
  return {
    home,
    day: readDay(day),
    shop: readDay(shop),
    taken: positivePart(finiteOr(taken)),
    where: typeof where === "string" || where === null ? where : undefined,
    whereDay: readDay(whereDay),
  };
}

function readDay(saved: unknown): number | undefined {
  return isFiniteNumber(saved) ? Math.floor(saved) : undefined;
}

function readDays(saved: unknown): number[] {
  return Array.isArray(saved) ? saved.filter(isFiniteNumber) : [];
}

function isMigration(saved: unknown): saved is PantryMigration {
  const { version, complete, day, imports } = fieldsOf(saved);
  return version === 1 && complete === true && isFiniteNumber(day) && Array.isArray(imports);
}
