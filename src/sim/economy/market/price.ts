// The price rule: what a good costs or fetches at this moment. Import prices move once a day; what the player has
// sold since, and the laws and perks in force, count at once.

import type { CraftedGood, ProduceGood } from "../../../core/items/good-def";
import { goodsCatalog } from "../../../core/items/goods";
import { ownValue } from "../../../core/json";
import { clamp, positivePart, round4, roundTo } from "../../../core/math";
import { simHours } from "../../../core/time";
import { hasPerk } from "../../common/quest-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { storeForItem } from "../ownership/ownership-tables";
import { townSizeFactor } from "../staples/shelf";
import { tradeFactor } from "../trade-effects/trade-effects-state";

/** Days of demand that the supermarket's shelf holds before the price falls. */
const comfortableCover = 1.5;

/** What the Food Security Act adds to the price of produce, and the town pays. */
export const foodSecuritySurcharge = 0.2;

/** Dollars for a unit, to the cent; 0 for what the town does not trade. */
export function price(ctx: SimContext, item: string): number {
  return roundTo(exactPrice(ctx, item), 2);
}

/** What the player is paid for a unit. The shop's own goods go back at half the price. */
export function sellPrice(ctx: SimContext, item: string): number {
  const good = goodsCatalog[item];
  return good?.kind === "input" && good.resell ? roundTo(price(ctx, item) / 2, 2) : price(ctx, item);
}

/** Brings the local premium and every stored price up to date. */
export function refreshPrices(ctx: SimContext): void {
  const { market, player } = ctx.S;
  const advertising = market.adBoostUntil > simHours(ctx) ? 0.12 : 0;
  market.localPremium = 1 + (0.1 * clamp(player.reputation, 0, 100)) / 100 + advertising;
  for (const item in market.importPrice) market.prices[item] = price(ctx, item);
}

/** The stored price against the close before the last, as a fraction. */
export function trend(ctx: SimContext, item: string): number {
  const { hist, prices } = ctx.S.market;
  const before = ownValue(hist, item)?.at(-2);
  return before ? round4(prices[item] / before - 1) : 0;
}

/** The town pays more for the player's wares while one of the player's businesses buys local. */
function buyLocalBonus(state: Partial<Pick<SimState, "own">>): number {
  return state.own?.buyLocal ? 1.06 : 1;
}

function exactPrice(ctx: SimContext, item: string): number {
  const { importPrice, resStock } = ctx.S.market;
  const good = goodsCatalog[item];
  switch (good?.kind) {
    case "produce":
      return producePrice(ctx, item, good);
    case "input":
      return importPrice[item] * ctx.ownerDiscount(item);
    case "resource":
      return importPrice[item] / glut(resStock[item], good.absorb);
    case "crafted":
      // What a store of the player's sells them cheaply fetches as much less: a rifle, and its rounds.
      return craftedPrice(ctx.S, item, good) * ctx.ownerDiscount(item);
    default:
      return 0;
  }
}

function producePrice(ctx: SimContext, item: string, { localDemand }: ProduceGood): number {
  const { S: state } = ctx;
  const { market, firms } = state;
  const dailyDemand = localDemand * Math.max(0.3, townSizeFactor(state));
  const cover = (firms.supermarket.inventory[item] ?? 0) / dailyDemand;
  return (
    market.importPrice[item] *
    market.localPremium *
    (1 / (1 + 0.35 * positivePart(cover - comfortableCover))) *
    (firms.supermarket.closed ? 0.7 : 1) *
    (ctx.hasLaw("food_security") ? 1 + foodSecuritySurcharge : 1) *
    (hasPerk(state, "rosa") ? 1.08 : 1) *
    buyLocalBonus(state) *
    tradeFactor(state, item)
  );
}

function craftedPrice(state: SimState, item: string, { base, food, absorb }: CraftedGood): number {
  const { foodIndex, goodsIndex, craftStock } = state.market;
  // The hunting store's prices never rise. What it sells may fetch no more in dear times, or returning it would pay.
  const level = clamp(food ? foodIndex : goodsIndex, 0.6, storeForItem.has(item) ? 1 : 3);
  return ((base * level) / glut(craftStock?.[item], absorb)) * buyLocalBonus(state);
}

/** What a price is divided by once the buyers hold more than they can use. */
function glut(stock: number | undefined, absorb: number): number {
  return 1 + 0.5 * positivePart((stock ?? 0) / absorb - 1);
}
