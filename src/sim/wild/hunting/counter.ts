// What the player buys for hunting: gear, papers and tags. The hunting store sells all of it. Without one, papers come
// from the warden and gear by mail. Nothing is ever sold on credit.

import type { Firm } from "../../../api/firms";
import type { HuntPurchase, WildPurchase } from "../../../api/wild";
import { finiteOr, roundTo } from "../../../core/math";
import { counted, moneyText } from "../../../core/text";
import { daysPerYear } from "../../../core/time";
import { bookExpense, bookRevenue } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { huntPrices, huntStore, licenceValid, wardenName } from "./hunt-rules";
import { ensureDeerQuota } from "./quota";

/** Dollars. */
export const wildPrices = { goat_app: 40, gator_tag: 60, trap: 35 } as const;

type HuntGood = keyof typeof huntPrices;
type WildGood = keyof typeof wildPrices;

const roundsInABox = 20;
/**
 * Holds for deer tags and gator tags alike. The refusals spell out "two", so they have to change
 * along with it.
 */
const mostTags = 2;
const notSold = "Not sold here.";
const licenceFirst = "You need a hunting licence first.";

/**
 * Every check comes before pay, so a refused purchase costs nothing and hands out nothing.
 */
export function buyHuntGood(ctx: SimContext, what: unknown, quantity: unknown): HuntPurchase {
  if (!isGoodOf(huntPrices, what)) return { ok: false, msg: notSold };
  // Has to come before the refusal and the sale, which both work with tagsLeft.
  ensureDeerQuota(ctx, false);
  const { hunt } = ctx.S;
  // At least one whole piece: 2.7 becomes 2, and -3, 0 and NaN become 1.
  const count = Math.max(1, Math.trunc(finiteOr(quantity, 1)));
  const store = huntStore(ctx.S);
  const gear = what === "rifle" || what === "ammo";
  // Only gear has a varying price. Goods listed at 100 cost 60 in the player's own store, 100 in
  // somebody else's and 110 by mail; papers cost the same everywhere.
  const gearFactor = store ? (store.playerOwned ? 0.6 : 1) : 1.1;
  const cost = roundTo(huntPrices[what] * count * (gear ? gearFactor : 1), 2);
  // The rules speak before the purse, so a player without a licence hears about that and not about
  // missing money.
  const refusal = huntRefusal(ctx, what, count) ?? shortfall(ctx.S, cost);
  if (refusal) return { ok: false, msg: refusal };

  pay(ctx.S, store, cost, gear);
  const { year } = ctx.time();
  const seller = store?.name ?? (gear ? "a mail-order catalogue (10% shipping)" : wardenName);
  const sold = (thing: string) => ({ ok: true as const, cost, msg: `${thing} from ${seller} for ${moneyText(cost)}.` });
  switch (what) {
    case "rifle":
      // Gear is not booked on the hunt's state but handed back in give, whereas papers are written
      // to the state here and give stays null.
      return { ...sold("A scoped rifle"), give: { rifle: count } };
    case "ammo":
      return { ...sold(`${roundsInABox * count} rounds`), give: { ammo: roundsInABox * count } };
    case "licence":
      hunt.player.licence = year;
      return { ...sold(`Hunting licence for year ${year}`), give: null };
    case "tag":
      hunt.player.tags += count;
      hunt.tagsLeft -= count;
      return { ...sold(counted(count, "deer tag")), give: null };
  }
}

/**
 * Sells one piece at a time and only papers, hence the false for gear when paying.
 */
export function buyWildGood(ctx: SimContext, what: unknown): WildPurchase {
  if (!isGoodOf(wildPrices, what)) return { ok: false, msg: notSold };
  const cost = wildPrices[what];
  const refusal = wildRefusal(ctx, what) ?? shortfall(ctx.S, cost);
  if (refusal) return { ok: false, msg: refusal };

  const store = huntStore(ctx.S);
  pay(ctx.S, store, cost, false);
  const { player: papers } = ctx.S.wild;
  const { year, day } = ctx.time();
  const seller = store?.name ?? wardenName;
  switch (what) {
    case "goat_app":
      // The names are drawn tomorrow, and on the year's last day that is next year's draw.
      papers.goatApp = day % daysPerYear === 0 ? year + 1 : year;
      papers.goatAppDay = day;
      return {
        ok: true,
        cost,
        msg: `You're in the goat draw (${seller}). They pull names tomorrow morning; about one in three get a tag.`,
      };
    case "gator_tag":
      papers.gatorTags++;
      return { ok: true, cost, msg: `A gator tag from ${seller}.` };
    case "trap":
      papers.trap = year;
      return { ok: true, cost, msg: `Trapping licence for year ${year} from ${seller}.` };
  }
}

function huntRefusal(ctx: SimContext, what: HuntGood, count: number): string | null {
  const { hunt } = ctx.S;
  const { suspended, licence, tags } = hunt.player;
  const time = ctx.time();
  if (what === "licence") {
    // The day in suspended is the first on which a licence can be had again: with 12 there, day 10
    // hears of 2 more days and day 12 may buy.
    if (time.day < suspended) return `Your licence is suspended for ${counted(suspended - time.day, "more day")}.`;
    return licence === time.year ? "You already have this year's licence." : null;
  }
  // Rifles and ammunition need no licence.
  if (what !== "tag") return null;
  if (!licenceValid(hunt, time)) return licenceFirst;
  // The order is refused as a whole: with one tag in hand, asking for two makes three and gets
  // none.
  if (tags + count > mostTags) return "You can carry two deer tags at a time.";
  return hunt.tagsLeft < count ? "This year's deer tags are all gone. New ones in the spring." : null;
}

function wildRefusal(ctx: SimContext, what: WildGood): string | null {
  const { player: papers, protect } = ctx.S.wild;
  const time = ctx.time();
  if (!licenceValid(ctx.S.hunt, time)) return licenceFirst;
  // An application on the year's last day is stored under the next year, so a later year has to
  // count as well.
  if (what === "goat_app") return papers.goatApp >= time.year ? "You're already in this year's goat draw." : null;
  if (what === "trap") return papers.trap === time.year ? "You already have this year's trapping licence." : null;
  if (protect.marsh) return "The marsh is park land now. No gator hunting.";
  return papers.gatorTags >= mostTags ? "You can carry two gator tags at a time." : null;
}

function shortfall({ player: { money } }: SimState, cost: number): string | null {
  // The tiny allowance forgives rounding in the player's money: 34.9999999 still pays for 35.
  return money + 1e-6 < cost ? `You need ${moneyText(cost - money)} more.` : null;
}

/**
 * Relies on shortfall having been asked first, as nothing here stops the money from going below
 * zero. Without a store, papers pay into the town's budget, and mail-order gear is credited to
 * nobody.
 */
function pay({ player, gov }: SimState, store: Firm | null, cost: number, gear: boolean): void {
  player.money = roundTo(player.money - cost, 2);
  if (store) bookStoreSale(store, cost, gear);
  else if (!gear) gov.budget += cost;
}

/** Papers cost the store nothing to stock. */
function bookStoreSale(store: Firm, dollars: number, gear: boolean): void {
  bookRevenue(store, "sales", dollars);
  // Gear sold for 100 books 100 of sales and 55 of stock. The sum is what was actually paid, so
  // the discount in the player's own store lowers both.
  if (gear) bookExpense(store, "stock", 0.55 * dollars);
}

/**
 * Own keys only, so a word like "constructor" is not taken for a good and never reaches the price
 * table.
 */
function isGoodOf<Good extends string>(prices: Record<Good, number>, what: unknown): what is Good {
  return typeof what === "string" && Object.hasOwn(prices, what);
}
