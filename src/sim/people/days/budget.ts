// What a citizen earned and spent yesterday, in dollars. All of it goes into the tally, which is the shops' trade.

import type { Citizen, DailyTally } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, positivePart } from "../../../core/math";
import { livesWithPlayer } from "../../../core/people/at-home";
import { moneyText } from "../../../core/text";
import { buildingById } from "../../../core/valley/buildings";
import { isOpenFirm } from "../../common/accounts";
import { householdsByHome, isAdult, isWorkingAge, newTally, retirementAge } from "../../common/citizens-state";
import { adultsOf, homeType } from "../../common/housing";
import { openShopLots, openVenueLots } from "../../common/lot-lookups";
import { buyStaples } from "../../economy/staples/larders";
import { stapleSpendPennies } from "../../economy/staples/shelf";
import { markMissedMeal, missedMealAt, unfedStaples } from "../../economy/trade-effects/missed-meals";
import type { SimContext } from "../../kernel/context";
import { addLog } from "../citizens/life-log";
import type { SettledPay } from "../citizens/pay";
import { taxMultiplierOf } from "../citizens/pay";

/** The day's tally, and what all of the budgets share. */
export interface HouseholdBooks {
  tally: DailyTally;
  adultsByHome: Map<string, number>;
  smog: boolean;
  hasVenue: boolean;
  hasPharmacy: boolean;
}

/** One citizen's day while it is being added up. */
interface Budget extends HouseholdBooks {
  ctx: SimContext;
  citizen: Citizen;
  income: number;
  tax: number;
}

export function openHouseholdBooks(ctx: SimContext): HouseholdBooks {
  const { S: state } = ctx;
  const adultsByHome = new Map<string, number>();
  for (const [homeId, household] of householdsByHome(state)) adultsByHome.set(homeId, adultsOf(household).length);
  return {
    tally: newTally(),
    adultsByHome,
    smog: state.weather.smogAlert || state.stats.townAQI > 150,
    hasVenue: openVenueLots(state).length > 0,
    hasPharmacy: openShopLots(state).some((lotId) => state.growth.lots[lotId].use === "pharmacy"),
  };
}

/** `tmax` is the highest temperature that the citizen met. */
export function settleBudget(ctx: SimContext, books: HouseholdBooks, citizen: Citizen, pay: SettledPay, tmax: number) {
  const { tally, adultsByHome, smog, hasVenue, hasPharmacy } = books;
  const budget = { tally, adultsByHome, smog, hasVenue, hasPharmacy, ctx, citizen, income: pay.gross, tax: pay.tax };
  addOtherIncome(budget);
  let spent = 0;
  if (citizen.commuter) spent = spendAsCommuter(budget);
  else if (isAdult(citizen)) spent = runHousehold(budget, tmax);
  else citizen.foodInsecure = missedMealAt(ctx, citizen.homeId) ? citizen.foodInsecure + 1 : 0;
  citizen.lastIncome = budget.income;
  citizen.lastSpend = spent;
}

const benefitDays = 21;
const statePension = 58;
const mostSavings = 1e6;

function addOtherIncome(budget: Budget): void {
  const { citizen, tally, ctx } = budget;
  if (citizen.workId) {
    citizen.unemployedDays = 0;
    if (citizen.workId === "farm") addFarmWage(budget);
  } else if (!citizen.commuter && isWorkingAge(citizen)) {
    if (++citizen.unemployedDays > benefitDays) return;
    const benefit = ctx.S.gov.budget > -150000 ? 42 : 25;
    budget.income += benefit;
    tally.benefits += benefit;
  } else if (citizen.age >= retirementAge) {
    budget.income += citizen.pensionToday ?? statePension;
  }
}

/** The player's own hands are paid by the farm's payroll instead. */
function addFarmWage(budget: Budget): void {
  const { citizen, tally, ctx } = budget;
  if (ctx.S.farmhands.hands.some((hand) => hand.cid === citizen.id)) return;
  const wage = citizen.wage * (citizen.state === "hospital" ? 0.6 : 1);
  const tax = wage * ctx.S.gov.taxRate * taxMultiplierOf(citizen);
  budget.income += wage;
  budget.tax += tax;
  tally.wages += wage;
  tally.tax += tax;
}

function spendAsCommuter({ ctx, citizen, tally, income, tax }: Budget): number {
  const livingElsewhere = 55;
  const lunch = citizen.workId && ctx.rngE.chance(0.35) ? 12 * ctx.S.market.foodIndex : 0;
  tally.commuterLunch += lunch;
  citizen.savings = clamp(citizen.savings + income - tax - lunch - livingElsewhere, -2000, mostSavings);
  return lunch;
}

/** Every choice looks at the savings as they were before today's bills. */
function runHousehold(budget: Budget, tmax: number): number {
  const { ctx, citizen, income, tax } = budget;
  const rent = payRent(budget);
  const fullFood = 10.5 * ctx.S.market.foodIndex * (1 + 0.7 * citizen.dependents);
  const short = citizen.savings + income - tax - rent < 0.5 * fullFood;
  const food = buyFood(budget, short ? 0.55 * fullFood : fullFood);
  const bills = payPower(budget, tmax) + payHospital(budget);
  const extras = buyGoods(budget) + (short ? 0 : goOut(budget)) + buyMedicine(budget);
  buyCar(budget);
  const spent = rent + food + bills + extras;
  citizen.savings += income - tax - spent;
  noteHunger(budget, short);
  citizen.savings = clamp(citizen.savings, -3000, mostSavings);
  return spent;
}

/** The adults of a house share its rent; in an apartment building each pays their own. */
function payRent(budget: Budget): number {
  const { ctx, citizen, tally } = budget;
  const { market, firms, econ } = ctx.S;
  if (livesWithPlayer(citizen)) return 0;
  const level = (buildingById.has(citizen.homeId) ? 1 : 1.12) * market.rentIndex;
  const apartment = homeType(citizen.homeId) === "apartment";
  const landlordFactor = isOpenFirm(firms.landlord) ? econ.landlord.rentF : 1;
  const rent = apartment ? 21 * level * landlordFactor : (34 * level) / adultsAtHome(budget);
  tally.rent += rent;
  if (apartment) tally.rentApt += rent;
  return rent;
}

/** Of the money meant for staples, only what the shop could sell is spent. */
function buyFood({ ctx, citizen, tally, smog }: Budget, dollars: number): number {
  const dinerShare = clamp(0.12 + 0.2 * clamp01(citizen.savings / 3000) - (smog ? 0.06 : 0), 0.05, 0.35);
  const homeFood = dollars * (1 - dinerShare);
  const plannedPennies = stapleSpendPennies(homeFood);
  const unfedBefore = unfedStaples(ctx);
  const { pennies } = buyStaples(ctx, citizen, plannedPennies);
  if (unfedStaples(ctx) > unfedBefore) markMissedMeal(ctx, citizen.homeId);
  citizen.staplePennies = pennies;
  tally.food += homeFood - plannedPennies / 100;
  tally.diner += dollars * dinerShare;
  return dollars - plannedPennies / 100 + pennies / 100;
}

function payPower(budget: Budget, tmax: number): number {
  const { weather, homes, power, econ } = budget.ctx.S;
  const { homeId } = budget.citizen;
  const base = homeType(homeId) === "apartment" ? 9 : 16 / adultsAtHome(budget);
  const cooling = 0.06 * positivePart(tmax - 24);
  const perDegree = ownValue(homes, homeId)?.heat === "wood" ? 0.012 : 0.1;
  const heating = perDegree * positivePart(13 - (weather.yMax + weather.yMin) / 2);
  const bill = base * (1 + cooling + heating) * power.retail * (econ.tech.homeEff ? 0.92 : 1);
  budget.tally.power += bill;
  return bill;
}

function payHospital({ ctx, citizen, tally }: Budget): number {
  if (citizen.state !== "hospital") return 0;
  const bill = ctx.hasLaw("heat_measures") ? 8 : 30;
  tally.health += bill;
  tally.patients++;
  return bill;
}

function buyGoods({ ctx, citizen, tally }: Budget): number {
  let basePrice = 0;
  if (citizen.savings > 1500 && ctx.rngE.chance(0.012)) {
    basePrice = 690;
    tally.computers++;
    addLog(ctx, citizen, "bought a new computer at Circuit & Co.");
  } else if (citizen.savings > 300 && ctx.rngE.chance(0.03)) {
    basePrice = 70;
  }
  const price = basePrice * ctx.S.market.goodsIndex;
  tally.goods += price;
  return price;
}

function goOut({ citizen, tally, income, smog, hasVenue }: Budget): number {
  if (!hasVenue || income <= 0 || citizen.savings <= 150) return 0;
  const spare = Math.min(28, 0.07 * income + 0.0025 * positivePart(citizen.savings - 300));
  const spent = spare * (smog ? 0.75 : 1) * (0.7 + 0.6 * citizen.mood);
  tally.leisure += spent;
  return spent;
}

function buyMedicine({ citizen, tally, hasPharmacy }: Budget): number {
  const spent = hasPharmacy ? medicineCost(citizen) : 0;
  tally.pharmacy += spent;
  return spent;
}

function medicineCost({ state, age, health }: Citizen): number {
  if (state === "hospital") return 12;
  if (age >= retirementAge) return 4;
  return health < 0.7 ? 3 : 0;
}

/** The down payment comes straight out of the savings, and is no part of the day's spending. */
function buyCar({ ctx, citizen, tally }: Budget): void {
  if (citizen.savings <= 7000 || !ctx.rngE.chance(0.003)) return;
  citizen.savings -= 2500;
  tally.cars++;
  addLog(ctx, citizen, "bought a car");
}

/** What counts is the larder: whoever was merely out at supper has eaten there. */
function noteHunger({ ctx, citizen }: Budget, shortOfMoney: boolean): void {
  if (!shortOfMoney) {
    citizen.foodInsecure = missedMealAt(ctx, citizen.homeId) ? 1 : 0;
  } else if (++citizen.foodInsecure === 2) {
    addLog(ctx, citizen, `is skipping meals: savings down to ${moneyText(positivePart(citizen.savings))}`, 2);
  }
}

function adultsAtHome({ adultsByHome, citizen }: Budget): number {
  return adultsByHome.get(citizen.homeId) || 1;
}
