// Who buys a crafted good, or takes the shop's goods back, right now.

import type { Firm } from "../../../api/firms";
import type { BuyerToken, GoodDef } from "../../../core/items/good-def";
import { goodsCatalog } from "../../../core/items/goods";
import { isOpenFirm } from "../../common/accounts";
import { lotFirmIds, openLotsOfUse } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

export interface Buyer {
  firm: Firm;
  id: string;
  /** As the player is told it. */
  name: string;
}

/** The first of the good's buyers that is open. */
export function buyerFor(ctx: SimContext, item: string): Buyer | null {
  for (const token of buyerTokens(goodsCatalog[item]) ?? []) {
    const buyer = token === "builder" ? builderAtWork(ctx.S) : namedBuyer(ctx.S, token);
    if (buyer) return buyer;
  }
  return null;
}

/** None for a good that is sold in another way, or not at all. */
export function buyerTokens(good: GoodDef | undefined): readonly BuyerToken[] | undefined {
  if (good?.kind === "crafted") return good.buyers;
  return good?.kind === "input" ? good.resell : undefined;
}

function namedBuyer(state: SimState, token: BuyerToken): Buyer | null {
  const name = token.slice(token.indexOf(":") + 1);
  const id = token.startsWith("lot:") ? openLots(state, name).at(0) : name;
  const firm = id === undefined ? undefined : state.firms[id];
  return isOpenFirm(firm) ? { firm, id: firm.id, name: firm.name } : null;
}

function openLots(state: SimState, use: string): string[] {
  return use === "recycling" || use === "landfill" ? lotFirmIds(state, use) : openLotsOfUse(state, use);
}

function builderAtWork({ growth, firms }: SimState): Buyer | null {
  for (const { status, builderFirm, name } of Object.values(growth.lots)) {
    const firm = status === "building" && builderFirm ? firms[builderFirm] : undefined;
    if (isOpenFirm(firm)) return { firm, id: firm.id, name: `${firm.name} (building ${name || "a new lot"})` };
  }
  return null;
}
