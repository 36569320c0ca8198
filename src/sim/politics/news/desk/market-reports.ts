// What food costs: the morning's prices, a sudden rise, and the harvest.

import { goodWords, produceKeys } from "../../../../core/items/goods";
import { moneyText, percent } from "../../../../core/text";
import { realFoodPrice } from "../../../common/food-price";
import { chiefOf } from "../../../common/voices";
import { price, trend } from "../../../economy/market/price";
import type { SimContext } from "../../../kernel/context";
import { weekAgo } from "../../../kernel/helpers";
import { publish } from "../article";
import { pickLine } from "../pick-line";
import { signedPercent } from "../wording";

const quietMarkets = ["prices hold steady", "a quiet morning at the stalls", "little change for growers or shoppers"];
/** What one person eats in a day, in dollars at normal prices. */
const groceryBasket = 10.5;

export function marketNews(ctx: SimContext): void {
  const { market, power, eco } = ctx.S;
  const goods = produceKeys.map((key) => ({ key, label: goodWords(key), move: trend(ctx, key) }));
  const [mover] = [...goods].sort((a, b) => Math.abs(b.move) - Math.abs(a.move));
  const quotes = goods.map(({ key, label, move }) => `${label} ${moneyText(price(ctx, key))} (${signedPercent(move)})`);
  publish(ctx, {
    category: "market",
    severity: realFoodPrice(market) > 1.35 ? 1 : 0,
    force: true,
    headline: `Market report: ${marketHeadline(ctx, mover.label, mover.move)}`,
    body: [
      `This morning's prices: ${quotes.join(", ")}.`,
      `The food index is ${market.foodIndex.toFixed(2)} and the CPI ${market.cpi.toFixed(3)}.`,
      `Power costs ${moneyText(power.price)} a MWh, coal ${moneyText(power.coalPrice)} a tonne.`,
      `The region's crop outlook is ${percent(eco.cropYield)} of normal.`,
    ],
  });
}

export function watchFoodPrices(ctx: SimContext): void {
  const { market, eco } = ctx.S;
  const { foodHist } = market;
  if (foodHist.length <= 8) return;
  const rise = foodHist[foodHist.length - 1] / weekAgo(foodHist) - 1;
  if (rise <= 0.1) return;
  const grocer = chiefOf(ctx.S, "supermarket");
  publish(ctx, {
    category: "market",
    severity: 2,
    key: "foodspike",
    cooldown: 5,
    headline: `Food prices jump ${percent(rise)} in a week`,
    body: [
      `A day's groceries now cost ${moneyText(groceryBasket * market.foodIndex)} a person, with the region's harvest at ${percent(eco.cropYield)} of normal.`,
      pickLine(ctx, [
        `"I change the labels and I can't look people in the eye," said grocer ${grocer}.`,
        `"People are putting things back at the till," said grocer ${grocer}. "People I've known for twenty years."`,
        `"If you grow anything at all, bring it to me," said grocer ${grocer}.`,
      ]),
    ],
  });
}

export function harvestReport(ctx: SimContext): void {
  const { eco, weather, atm } = ctx.S;
  const harvest = eco.cropYield;
  let blame = atm.bg.dT > 1 ? "the heat" : "poor weather";
  if (weather.drought > 0.4) blame = "the drought";
  publish(ctx, {
    category: "market",
    severity: harvest < 0.8 ? 2 : 0,
    headline: `Harvest report: the region brings in ${percent(harvest)} of a normal crop`,
    body: [
      harvest < 0.85 ? `It has been a thin season, and growers blame ${blame}.` : "Growers call it a decent season.",
      `Wheat fetches ${moneyText(price(ctx, "wheat"))} and potatoes ${moneyText(price(ctx, "potato"))}.`,
    ],
  });
}

function marketHeadline(ctx: SimContext, label: string, move: number): string {
  const { eco, weather, market } = ctx.S;
  if (move < -0.06) return `${label} down ${percent(-move)}`;
  if (move > 0.06) {
    const rise = `${label} up ${percent(move)}`;
    if (eco.cropYield < 0.85) return `${rise} on poor harvests`;
    return weather.drought > 0.5 ? `${rise} in the dry spell` : rise;
  }
  const food = realFoodPrice(market);
  return food > 1.25 ? `food costs ${percent(food - 1)} more than normal` : pickLine(ctx, quietMarkets);
}
