// What the bills of the economy's stories have in common.

import { billCooldown, pendingBill } from "../../common/government";
import { lotFirmsByUse } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

/** Neither before the council nor refused too recently. */
export function mayTable(ctx: SimContext, billId: string): boolean {
  return !pendingBill(ctx.S, billId) && billCooldown(ctx.S, billId) <= ctx.time().day;
}

/** One stance for every open business of some uses, by firm id. */
export function stancesOf(state: SimState, uses: readonly string[], stance: number): Record<string, number> {
  return Object.fromEntries(uses.flatMap((use) => lotFirmsByUse(state, use).map(({ id }) => [id, stance])));
}
