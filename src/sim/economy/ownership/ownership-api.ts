// The businesses window's face of the town. Its arguments come from the page, so each operation checks them.

import type { OwnerOps, OwnerResult, OwnershipApi } from "../../../api/ownership";
import { fieldsOf } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import { buyFromBank } from "./buying";
import { setDial } from "./dials";
import { buyFirmLoan, callFirmLoan } from "./held-loans";
import { ownerView } from "./owner-view";
import { refitBuilding } from "./refits";
import { acceptSaleOffer, closeOwnedFirm, declineSaleOffer } from "./selling";

type Operations = {
  [Op in keyof OwnerOps]: (ctx: SimContext, args: Record<string, unknown>) => OwnerResult<OwnerOps[Op]["result"]>;
};

const operations: Operations = {
  dial: (ctx, { id, dial, value }) => setDial(ctx, id, dial, value),
  buyBank: (ctx, { id }) => buyFromBank(ctx, id),
  reopen: (ctx, { id }) => buyFromBank(ctx, id),
  refit: (ctx, { lot, use }) => refitBuilding(ctx, lot, use),
  buyDebt: (ctx, { id }) => buyFirmLoan(ctx, id),
  callDebt: (ctx, { id }) => callFirmLoan(ctx, id),
  acceptOffer: (ctx, { id }) => acceptSaleOffer(ctx, id),
  declineOffer: (ctx, { id }) => declineSaleOffer(ctx, id),
  close: (ctx, { id }) => closeOwnedFirm(ctx, id),
};

export function makeOwnershipApi(ctx: SimContext): OwnershipApi {
  const owner = ctx.views.keep(() => ownerView(ctx));
  return {
    get owner() {
      return owner();
    },
    ownerOp: ctx.views.operation((op, args) =>
      Object.hasOwn(operations, op) ? operations[op](ctx, fieldsOf(args)) : { ok: false },
    ),
  };
}
