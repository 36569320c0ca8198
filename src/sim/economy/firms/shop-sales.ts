// The day's sales of the supermarket, the diner, the electronics shop, the clinic and the bank: what the households
// spent there, and what people from outside the valley did.

import type { Firm } from "../../../api/firms";
import type { DailyTally } from "../../../api/people";
import { goodsCatalog } from "../../../core/items/goods";
import { positivePart, totalOf } from "../../../core/math";
import { bookExpense, bookFirm, bookRevenue, isOpenFirm, sumValues } from "../../common/accounts";
import { bookTown } from "../../common/government";
import { lotFirmsByUse } from "../../common/lot-lookups";
import { hasPerk } from "../../common/quest-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { takeStapleRevenue } from "../staples/day-book";
import { isStaple, stapleSupplier } from "../staples/staples";
import { demandClimate } from "./business-climate";

/** Dollars in ordinary times. */
const basketPrice = 10.5;
/**
 * Multiplied by foodIndex to make the day's price; dividing the takings by that same product gives
 * the meals counted in `acc.out`.
 */
const mealPrice = 14;
const computerPrice = 690;

export function bookShopSales(ctx: SimContext, spending: DailyTally): void {
  const { S: state } = ctx;
  const { firms } = state;
  const demand = demandClimate(state);
  // Called without a check on the doors, unlike the others, because sellGroceries has work to do
  // on the shelf and the staples before it stops for a closed shop.
  sellGroceries(ctx, spending, demand);
  if (!firms.diner.closed) sellMeals(state, spending, demand);
  if (!firms.electronics.closed) sellElectronics(state, spending, demand);
  if (!firms.clinic.closed) treatPatients(ctx, spending, demand);
  // Has to come last: the bank's fees are a share of what the other firms have booked by now.
  if (!firms.office.closed) collectRentsAndFees(state, spending, demand);
}

/** Sells a day's demand off the shelf, lets some of the rest spoil, and returns the value sold. It books nothing. */
function sellShopStock(ctx: SimContext, { inventory }: Firm): number {
  let value = 0;
  for (const [item, stock] of Object.entries(inventory)) {
    const good = goodsCatalog[item];
    if (good?.kind !== "produce") continue;
    // The staples go to the households' larders instead, but each still takes its draw.
    const appetite = 0.9 + 0.2 * ctx.rngE();
    if (isStaple(item)) continue;
    // A stock of 100, a localDemand of 40 and an appetite of 1 sell 40 units; the other 60 shrink
    // to 57 overnight.
    const sold = Math.min(stock, good.localDemand * appetite);
    value += sold * ctx.S.market.importPrice[item];
    inventory[item] = (stock - sold) * 0.95;
  }
  return value;
}

function sellGroceries(ctx: SimContext, spending: DailyTally, demand: number): void {
  const { S: state } = ctx;
  const { supermarket } = state.firms;
  const { foodIndex, importIndex } = state.market;
  // The shelf empties and the staples' day ends even while the doors are shut.
  const fromShelf = sellShopStock(ctx, supermarket);
  const staples = takeStapleRevenue(ctx);
  if (supermarket.closed) return;

  // At a demand of 1 and a foodIndex of 1.4, dear food keeps 3% away, and the outsiders spend
  // about 6131.
  const outside = 430 * demand * (1 - 0.15 * positivePart(foodIndex - 1.2)) * basketPrice * foodIndex;
  // One rival or several take the same 12%, and only from the households' own food spending.
  const rivalShare = lotFirmsByUse(state, "grocery").length > 0 ? 0.12 : 0;
  const sales = spending.food * (1 - rivalShare) + 0.4 * spending.commuterLunch + outside;
  bookRevenue(supermarket, "grocery sales", sales);
  // Local produce replaces imports. With sales of 10000, both indexes at 1 and 2000 sold from the
  // shelf, the bill is 6000 - 1800 = 4200; a full shelf can bring it to zero but not below.
  bookExpense(supermarket, "imported food", positivePart((0.6 * sales * importIndex) / foodIndex - 0.9 * fromShelf));
  bookFirm(supermarket, "staple sales", staples.revenuePennies / 100);
  bookFirm(supermarket, `imports: ${stapleSupplier.name}`, staples.importPennies / 100, true);
  bookExpense(supermarket, "rent & upkeep", 260);
  supermarket.acc.out += (sales + staples.revenuePennies / 100) / (basketPrice * foodIndex);
}

function sellMeals(state: SimState, spending: DailyTally, demand: number): void {
  const { diner } = state.firms;
  const { foodIndex, importIndex } = state.market;
  const outside = 80 * demand * (state.weather.smogAlert ? 0.8 : 1) * mealPrice * foodIndex;
  const meals = (1.25 * spending.diner + 0.6 * spending.commuterLunch + outside) * (hasPerk(state, "june") ? 1.15 : 1);
  bookRevenue(diner, "meals", meals);
  // Dear imports eat into the margin unless food prices rise with them: meals of 1000 cost 380 at
  // equal indexes, but 418 with importIndex at 1.1 and foodIndex at 1.
  bookExpense(diner, "ingredients", (0.38 * meals * importIndex) / foodIndex);
  bookExpense(diner, "rent & upkeep", 90);
  diner.acc.out += meals / (mealPrice * foodIndex);
}

function sellElectronics({ firms, market }: SimState, spending: DailyTally, demand: number): void {
  const { electronics: shop, factory } = firms;
  const unitPrice = computerPrice * market.goodsIndex;
  // Households' goods spending is split, 30% into computers and 70% booked as other sales. With
  // 2300 spent and a unit price of 690, that is 1 unit and 1610 of other goods.
  const units = spending.computers + 3.2 * demand + (0.3 * spending.goods) / unitPrice;
  bookRevenue(shop, "sales", units * unitPrice + 0.7 * spending.goods);
  const left = (shop.inventory.computers ?? 0) - units;
  // Fills up to 26 once fewer than 20 are left, so 15 left orders 11. A day that sells more than
  // the stock makes `left` negative, and the order covers that too.
  const restock = left < 20 ? 26 - left : 0;
  shop.inventory.computers = left + restock;
  // takeOrders in industry-plans.ts adds this to the factory's orders. It is overwritten and not
  // added to, so a day without a restock sets it to 0.
  factory.localOrders = restock;
  bookFirm(shop, "stock from Brightline", restock * factory.unitPrice, true);
  bookExpense(shop, "rent & upkeep", 110);
  shop.acc.out += units;
}

function treatPatients(ctx: SimContext, { health, patients }: DailyTally, demand: number): void {
  const { clinic } = ctx.S.firms;
  // The same sum is booked as the clinic's revenue and with the town, so both must use this one
  // value.
  const subsidy = ctx.hasLaw("heat_measures") ? 1400 : 950;
  bookRevenue(clinic, "patient fees", health + 40 * patients);
  bookRevenue(clinic, "regional patients", 1500 * demand);
  bookRevenue(clinic, "town subsidy", subsidy);
  bookTown(ctx.S, "clinic", subsidy);
  bookExpense(clinic, "supplies", 380 + 55 * patients);
  clinic.acc.out += patients;
  clinic.patients = patients;
}

/** The office lets the houses, and the apartments too while they have no landlord of their own. */
function collectRentsAndFees({ firms }: SimState, spending: DailyTally, demand: number): void {
  const { office } = firms;
  const hasLandlord = isOpenFirm(firms.landlord);
  // The office counts itself as zero, or its own rents would earn it fees. A turnover of 50000
  // brings in 600.
  const turnover = totalOf(Object.values(firms).map((firm) => (firm === office ? 0 : sumValues(firm.acc.rev))));
  bookRevenue(office, "rents", spending.rent - (hasLandlord ? spending.rentApt : 0));
  bookRevenue(office, "banking & services", 0.012 * turnover + 1900 * demand);
  // While a landlord is open, the office gives up the apartments' rent and 468 a day of upkeep
  // along with it.
  bookExpense(office, "housing upkeep", hasLandlord ? 164 : 632);
}
