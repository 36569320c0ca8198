// What households do with staples: they top their larders up at midnight, and eat them down by day.

import type { Citizen } from "../../../api/people";
import type { StapleAmounts } from "../../../api/trade";
import { nonNegativeWhole, positivePart } from "../../../core/math";
import { isAdult, isResident } from "../../common/citizens-state";
import { occupantsByHome } from "../../common/housing";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { lifeVersion } from "../../people/citizens/life-record";
import type { Larder, LocalMarketBook } from "./local-market-state";
import { larderOf, newMealTally } from "./local-market-state";
import { affordableUnits, apportion, costInPennies } from "./penny-math";
import { stapleFoodWeights, stapleUnitPennies, supermarketFirm } from "./shelf";
import { larderStaples, larderTarget, leavesHungry, stapleEpsilon, staplesNeedPerPerson, zeroStaples } from "./staples";

export interface LarderMeal {
  source: "pantry" | "missed";
  /** Of what the meal needed, 0 to 1. */
  fraction: number;
  units: StapleAmounts;
}

/** Breakfast and supper. */
const mealsPerDay = 2;

/** An adult's one shopping of the day. The later adults of a home buy only what it still lacks. */
export function buyStaples(ctx: SimContext, citizen: Citizen, budgetPennies: number): { pennies: number } {
  const { S: state } = ctx;
  const { book } = state.localMarket;
  if (book?.phase !== "open" || !isResident(citizen) || !isAdult(citizen)) return { pennies: 0 };
  const homeId = larderIdOf(citizen);
  const residents = shoppingHouseholds(state, book).get(homeId) ?? 0;
  const larder = larderOf(state.localMarket, homeId);
  if (!mealsFollowLifeClock(state)) eatDayMeals(book, homeId, larder, residents);
  if (book.boughtBy[citizen.id]) return { pennies: 0 };
  book.boughtBy[citizen.id] = 1;

  const shelf = book.closedShop ? undefined : supermarketFirm(state)?.inventory;
  if (!shelf) return { pennies: 0 };
  const shares = apportion(nonNegativeWhole(budgetPennies), stapleFoodWeights);
  let spent = 0;
  for (const item of larderStaples) {
    const price = book.retailPennies[item] || stapleUnitPennies(ctx, item, "retail");
    const gap = positivePart(larderTarget(item, residents) - larder[item]);
    const stock = shelf[item] ?? 0;
    const { units, pennies } = affordableUnits(stock, Math.min(shares[item], costInPennies(gap, price)), price);
    if (pennies === 0) continue;
    shelf[item] = stock - units > 1e-12 ? stock - units : 0;
    larder[item] += units;
    book.consumption[item] += units;
    const id = `lm-d${book.day}-c${citizen.id}-${item}`;
    book.purchases.push({ id, day: book.day, citizenId: citizen.id, homeId, item, units, pennies });
    spent += pennies;
  }
  book.spentPennies += spent;
  book.revenuePennies += spent;
  return { pennies: spent };
}

/** One meal. Somebody who was away eats nothing, and lacks only what the larder could not have given. */
export function eatFromLarder(ctx: SimContext, citizen: Citizen, day: number, atHome: boolean): LarderMeal {
  const { localMarket } = ctx.S;
  const meal: LarderMeal = { source: "missed", fraction: 0, units: zeroStaples() };
  if (!isResident(citizen)) return meal;
  localMarket.lifeMeals ??= newMealTally(day);
  const tally = localMarket.lifeMeals;
  if (tally.day !== day) return meal;

  const homeId = larderIdOf(citizen);
  const larder = larderOf(localMarket, homeId);
  let needed = 0;
  let lacking = 0;
  let eaten = 0;
  for (const staple of larderStaples) {
    const need = staplesNeedPerPerson[staple] / mealsPerDay;
    const served = Math.min(larder[staple], need);
    needed += need;
    lacking += need - served;
    tally.unfed[staple] += need - served;
    if (!atHome) continue;
    larder[staple] -= served;
    tally.consumption[staple] += served;
    meal.units[staple] = served;
    eaten += served;
  }
  if (leavesHungry(lacking / needed)) tally.missedHomes[homeId] = 1;
  if (eaten > 1e-10) meal.source = "pantry";
  meal.fraction = Math.min(1, eaten / needed);
  return meal;
}

export function mealsFollowLifeClock(state: SimState): boolean {
  return state.citizenLife?.version === lifeVersion;
}

const householdsOfBook = new WeakMap<LocalMarketBook, ReadonlyMap<string, number>>();

/** Counted at a book's first purchase: all the others follow within the same step. */
function shoppingHouseholds(state: SimState, book: LocalMarketBook): ReadonlyMap<string, number> {
  const households = householdsOfBook.get(book) ?? occupantsByHome(state);
  householdsOfBook.set(book, households);
  return households;
}

/** Without the life clock a home eats its whole day when its first adult goes shopping. */
function eatDayMeals(book: LocalMarketBook, homeId: string, larder: Larder, residents: number): void {
  if (book.eaten[homeId]) return;
  book.eaten[homeId] = 1;
  for (const staple of larderStaples) {
    const need = staplesNeedPerPerson[staple] * residents;
    const eaten = Math.min(larder[staple], need);
    larder[staple] -= eaten;
    book.householdConsumption[staple] += eaten;
    if (need - eaten > stapleEpsilon) book.shortages.unfed[staple] += need - eaten;
  }
}

function larderIdOf(citizen: Citizen): string {
  return citizen.homeId || `c${citizen.id}`;
}
