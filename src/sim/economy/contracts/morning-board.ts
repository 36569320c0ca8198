// At 06:00 the stale offers come off the board, and everybody who has work for the farm gets a turn.

import { simDay } from "../../../core/time";
import type { SimContext } from "../../kernel/context";
import { expireContract, postContract } from "./board";
import { craftedOffer, dinerOffer, foodBankOffer, grocerOffer } from "./delivery-offers";
import { burnBanOffer, greenPledgeOffer, herdOffer, townTreesOffer } from "./green-offers";

/** In the order of their draws. */
// biome-ignore format: list
const offerMakers = [
  grocerOffer, dinerOffer, townTreesOffer, greenPledgeOffer, foodBankOffer, herdOffer, burnBanOffer, craftedOffer,
];

export function postDailyContracts(ctx: SimContext): void {
  const stale = ctx.S.contracts.available.filter(({ expiresDay }) => expiresDay < simDay(ctx));
  for (const contract of stale) expireContract(ctx, contract);
  for (const makeOffer of offerMakers) {
    const offer = makeOffer(ctx);
    if (offer) postContract(ctx, offer);
  }
}
