// The larders as the kitchens of other households reach them: what lies in such a fridge is what the family eats.

import type { FridgeStock, HomePantry, PantryMigration } from "../../../api/trade";
import { fieldsOf, isRecord, ownValue } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import type { Larder } from "./local-market-state";
import { larderOf } from "./local-market-state";
import { isSafeUnits, isStaple, larderStaples, perStaple, positiveStaples, zeroStaples } from "./staples";

/** The home id in a household's key. A name that every record inherits cannot be a larder's. */
function larderKey(key: unknown): string | null {
  if (typeof key !== "string") return null;
  const [homeId] = key.split("|");
  const usable = homeId.length >= 1 && homeId.length <= 128 && homeId === homeId.trim();
  return usable && !(homeId in Object.prototype) ? homeId : null;
}

export function homePantry(ctx: SimContext, key: unknown): HomePantry | null {
  const homeId = larderKey(key);
  if (homeId === null) return null;
  const larder = () => ownValue(ctx.S.localMarket.larders, homeId);
  const count = (item: string) => (isStaple(item) ? (larder()?.[item] ?? 0) : 0);
  const set = ctx.views.operation((item: string, units: number) => {
    if (!isStaple(item) || !isSafeUnits(units)) return false;
    if (units > 0 || larder()) larderOf(ctx.S.localMarket, homeId)[item] = units;
    return true;
  });
  const take = (item: string, units: number) => {
    const taken = isSafeUnits(units) ? Math.min(count(item), units) : 0;
    if (taken > 0) set(item, count(item) - taken);
    return taken;
  };
  return Object.freeze({ homeId, count, set, take, snapshot: () => perStaple(count) });
}

export function migrateHomePantries(
  ctx: SimContext,
  fridges: readonly FridgeStock[],
  previous?: PantryMigration | null,
): PantryMigration | null {
  if (previous?.version === 1 && previous.complete === true) return previous;
  if (!Array.isArray(fridges)) return null;
  const { larders } = ctx.S.localMarket;
  const totals = new Map<string, Larder>();
  const ids = new Set<string>();
  const imports: PantryMigration["imports"] = [];
  for (const fridge of fridges) {
    const { id, homeId: key, units: given } = fieldsOf(fridge);
    const homeId = larderKey(key);
    if (homeId === null || typeof id !== "string" || id === "" || ids.has(id) || !isRecord(given)) return null;
    if (!larderStaples.every((staple) => given[staple] === undefined || isSafeUnits(given[staple]))) return null;
    ids.add(id);
    const units = positiveStaples(given);
    const before = totals.get(homeId) ?? ownValue(larders, homeId) ?? zeroStaples();
    const total = perStaple((staple) => before[staple] + units[staple]);
    if (!Object.values(total).every(isSafeUnits)) return null;
    totals.set(homeId, total);
    if (Object.values(units).some((amount) => amount > 0)) {
      imports.push({ id, homeId, units, source: "Existing household fridge stock" });
    }
  }
  for (const [homeId, total] of totals) larders[homeId] = total;
  return { version: 1, complete: true, day: ctx.time().day, imports };
}
