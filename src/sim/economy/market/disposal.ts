// Junk that nobody buys is hauled away for a fee, which follows the landfill's rates.

import type { Firm } from "../../../api/firms";
import type { DisposeResult } from "../../../api/market";
import { goodsCatalog } from "../../../core/items/goods";
import { numOrZero, roundTo } from "../../../core/math";
import { bookRevenue } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import { changeMoney } from "../../kernel/player";
import { trashDepots, trashRates } from "../waste/trash-rates";
import { trashBaseRate } from "../waste/trash-state";
import { buyerFor } from "./buyers";

export function dispose(ctx: SimContext, item: string, qty: number): DisposeResult {
  const { player, gov, trash } = ctx.S;
  const units = Math.floor(numOrZero(qty));
  if (!junkFee(item) || units <= 0) return { ok: false, reason: "That isn't trash." };
  if (buyerFor(ctx, item)) return { ok: false, reason: "Somebody buys that now. Sell it instead." };
  const fee = disposalFee(ctx, item, units);
  if (player.money < fee) {
    return { ok: false, reason: `Hauling it away costs $${fee.toFixed(2)} and you don't have it.` };
  }

  const hauler = trashHauler(ctx);
  changeMoney(player, -fee);
  if (hauler.firm) bookRevenue(hauler.firm, "trash hauled for the farmer", fee);
  else gov.budget += fee;
  trash.playerTons = (trash.playerTons ?? 0) + (junkFee(item) * units) / trashBaseRate;
  return { ok: true, fee, hauler: hauler.name };
}

export function disposalFee(ctx: SimContext, item: string, qty = 1): number {
  return roundTo(junkFee(item) * qty * trashRates(ctx.S).mult, 2);
}

/** The first trash depot, or without one the town's own pickup. */
export function trashHauler(ctx: SimContext): { firm: Firm | null; id: string | null; name: string } {
  const { ids, name } = trashDepots(ctx.S);
  return ids.length > 0 ? { firm: ctx.S.firms[ids[0]], id: ids[0], name } : { firm: null, id: null, name };
}

/** For a unit at the base tipping rate; 0 for anything but junk. */
export function junkFee(item: string): number {
  const good = goodsCatalog[item];
  return good?.kind === "crafted" ? (good.trash ?? 0) : 0;
}
