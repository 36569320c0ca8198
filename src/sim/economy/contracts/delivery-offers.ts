// Orders for the farm's produce and wares. Each offer looks at its conditions first and only then takes its draws.

import { countedItem } from "../../../core/items/counted";
import { workshopGoodRows } from "../../../core/items/crafted-goods";
import { craftedGoodKeys, goodLabel, goodWords } from "../../../core/items/goods";
import type { ProduceKey } from "../../../core/items/imported-goods";
import { produceGoods } from "../../../core/items/imported-goods";
import { positivePart } from "../../../core/math";
import { seasons, simDay } from "../../../core/time";
import { chiefOf } from "../../common/voices";
import type { SimContext } from "../../kernel/context";
import { buyerFor } from "../market/buyers";
import { price } from "../market/price";
import type { Offer, Sponsor } from "./board";
import { paidBy, townAsSponsor } from "./board";

const shelfGoods = ["wheat", "carrot", "potato", "milk"] as const;
const foodBankGoods = ["wheat", "potato", "carrot"] as const;
/**
 * Pumpkin is listed twice so that it comes up in half of the autumn draws.
 */
const autumnMenu = ["pumpkin", "pumpkin", "milk", "beef"] as const;
const usualMenu = ["milk", "carrot", "pumpkin", "beef", "potato"] as const;

interface DinerOccasion {
  name: string;
  fewest: number;
  most: number;
}
/**
 * The occasion for goods that have none of their own, here milk, carrots and potatoes.
 */
const specialsBoard: DinerOccasion = { name: "local specials board", fewest: 10, most: 30 };
/**
 * These quantities are kept far smaller than the usual 10 to 30, so an item added to a menu
 * without an entry here is ordered in the larger amounts.
 */
const dinerOccasions: Partial<Record<ProduceKey, DinerOccasion>> = {
  pumpkin: { name: "pumpkin pie week", fewest: 4, most: 12 },
  beef: { name: "farm-to-table steak night", fewest: 1, most: 3 },
};

/** Follows the buyer's name. */
const reasonsToOrder: Record<(typeof craftedGoodKeys)[number], string> = {
  bread: "wants fresh local bread on the counter",
  pumpkin_pie: "is putting farm desserts on the menu",
  carrot_cake: "is putting farm desserts on the menu",
  cheese: "wants a local cheese",
  furniture: "is refitting empty flats",
  planks: "is short of lumber",
  brick: "needs bricks for the job",
  glass: "needs glass",
  copper_ingot: "needs copper for its line",
  charcoal: "wants charcoal for the grill",
};

/** The grocer asks for one of the two goods that are dearest to import and thinnest on her shelves. */
export function grocerOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  const { supermarket } = state.firms;
  // The draw stands before the board check, so an open shop uses it up however many offers there
  // are. With fewer than two on the board the order is made even when the draw fails.
  if (supermarket.closed || !(rngE.chance(0.55) || state.contracts.available.length < 2)) return null;
  const wanted = shelfGoods.map((item) => {
    const { base, localDemand } = produceGoods[item];
    // A shelf at or above local demand leaves no gap, and an empty one leaves a gap of 1, which
    // doubles the score. An import price at 1.2 times its base with a half-full shelf scores 1.2 *
    // 1.5 = 1.8.
    const gap = positivePart(1 - (supermarket.inventory[item] ?? 0) / localDemand);
    return { item, score: (state.market.importPrice[item] / base) * (1 + gap) };
  });
  // The draw chooses between the two highest scores, so the neediest good is not ordered each
  // time.
  const { item, score } = wanted.sort((a, b) => b.score - a.score)[rngE.int(0, 1)];
  const qty = Math.round(produceGoods[item].localDemand * rngE.range(0.5, 1.3));
  // The bonus share is 0.3 of the goods' price up to a score of 1 and grows from there: a score of
  // 1.8 gives 0.3 + 0.6 * 0.8 = 0.78. The flat 15 keeps a small order worth taking.
  const reward = qty * price(ctx, item) * (0.3 + 0.6 * positivePart(score - 1)) + 15;
  const why = score > 1.15 ? " while import prices are high" : "";
  return {
    ...delivery(item, qty, supermarket),
    title: `Deliver ${countedItem(qty, item)}`,
    desc:
      `${chiefOf(state, "supermarket")} wants local ${goodWords(item)} on the shelves${why}. ` +
      "Sell them at the market as usual; the bonus is paid on completion.",
    deadlineDay: simDay(ctx) + rngE.int(3, 6),
    reward,
    penalty: 0.3 * reward,
  };
}

export function dinerOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  const { diner } = state.firms;
  if (diner.closed || !rngE.chance(0.35)) return null;
  const item = rngE.pick<ProduceKey>(ctx.time().season === seasons.autumn ? autumnMenu : usualMenu);
  // The item is drawn first because it decides the occasion, and the occasion sets the bounds for
  // the quantity.
  const occasion = dinerOccasions[item] ?? specialsBoard;
  const qty = rngE.int(occasion.fewest, occasion.most);
  // This is paid on top of the sale. Ten milk at a price of 3 with a share of 0.5 bring 15 + 20 =
  // 35, and the fine is a quarter of that.
  const reward = qty * price(ctx, item) * rngE.range(0.45, 0.8) + 20;
  return {
    ...delivery(item, qty, diner),
    title: `${goodLabel(item)} for the diner`,
    desc: `${chiefOf(state, "diner")} is planning a ${occasion.name} and needs ${countedItem(qty, item)}.`,
    deadlineDay: simDay(ctx) + rngE.int(3, 5),
    reward,
    penalty: 0.25 * reward,
  };
}

export function foodBankOffer(ctx: SimContext): Offer | null {
  const { rngE } = ctx;
  // Without the law the function leaves before any draw, so passing or repealing it shifts the
  // random numbers that later offers receive.
  if (!ctx.hasLaw("food_security") || !rngE.chance(0.5)) return null;
  const item = rngE.pick(foodBankGoods);
  // The town buys for many households: at least 1.2 times local demand, where the grocer may ask
  // for as little as half.
  const qty = Math.round(produceGoods[item].localDemand * rngE.range(1.2, 2.2));
  const reward = qty * price(ctx, item) * 0.6 + 40;
  return {
    ...delivery(item, qty, townAsSponsor),
    title: `Food bank: ${countedItem(qty, item)}`,
    desc: "Under the Food Security Act the town buys local food for families who cannot afford the shops.",
    deadlineDay: simDay(ctx) + rngE.int(4, 7),
    reward,
    penalty: 0.2 * reward,
  };
}

/** Once the town has seen that the player makes things. */
export function craftedOffer(ctx: SimContext): Offer | null {
  const { S: state, rngE } = ctx;
  // A player with no count yet is treated as having made nothing.
  if ((state.player.crafted ?? 0) < 5 || !rngE.chance(0.35)) return null;
  // Goods for which no buyer is found are dropped here, so the pick below is between orders that
  // somebody can pay for.
  const orders = craftedGoodKeys.flatMap((item) => {
    const buyer = buyerFor(ctx, item);
    return buyer ? [{ item, buyer }] : [];
  });
  if (orders.length === 0) return null;
  const { item, buyer } = rngE.pick(orders);
  const [, , , absorb] = workshopGoodRows[item];
  // A good with a low absorb could round down to nothing: 1 * 0.4 becomes 0, and the order is
  // raised to one piece.
  const qty = Math.max(1, Math.round(absorb * rngE.range(0.4, 0.9)));
  const reward = qty * price(ctx, item) * rngE.range(0.35, 0.6) + 25;
  return {
    ...delivery(item, qty, buyer),
    title: `${countedItem(qty, item)} for ${buyer.name}`,
    desc:
      `${buyer.name} ${reasonsToOrder[item]}. ` +
      "Make them yourself and sell them at the farm stand; the bonus is paid on completion.",
    deadlineDay: simDay(ctx) + rngE.int(4, 7),
    reward,
    penalty: 0.25 * reward,
  };
}

/**
 * The const assertion keeps kind as the literal "deliver"; widened to a string, it would no longer
 * fit an Offer when spread into one.
 */
function delivery(item: string, qty: number, sponsor: Sponsor) {
  return { kind: "deliver", item, qty, ...paidBy(sponsor) } as const;
}
