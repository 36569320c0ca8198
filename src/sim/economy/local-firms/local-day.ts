// The local economy at midnight: eating out, computers and AI, needs, homes and heating, then timber, ore and the
// computer maker. The steps share a generator, so their order is behaviour.

import type { Firm, MacroCycle } from "../../../api/firms";
import type { Citizen, DailyTally } from "../../../api/people";
import { clamp, clamp01, positivePart } from "../../../core/math";
import { bookExpense, bookFirm, bookRevenue } from "../../common/accounts";
import { changeMood, householdsByHome, isResident } from "../../common/citizens-state";
import { firmChiefName } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { freeName } from "../../people/citizens/free-name";
import { heatingDaily } from "../homes/heating";
import { housingDaily } from "../homes/housing-day";
import { builderFirmId } from "../ownership/ownership-tables";
import { initCitizenEconomy } from "./citizen-economy";
import { aiDaily, computersDaily } from "./computers";
import { lumberDaily, millLoadMW } from "./lumber-mill";
import { mineralPitDaily, pitLoadMW } from "./mineral-pit";

/**
 * Serves both the restaurant's electricity bill and the town's extra load.
 */
const restaurantLoadMW = 0.05;

const cycleClimate: Record<MacroCycle["phase"], number> = { normal: 1, recession: 0.88, boom: 1.08 };

/**
 * Traits come first because later steps read `owns`. Computers come before AI and the computer
 * maker, which use the day's machines and sales. The stoves' result feeds the mill, and the loads
 * are added once the maker has set its demand.
 */
export function runLocalEconomyDay(ctx: SimContext, tally: DailyTally): void {
  const { S: state } = ctx;
  // The limits apply before the phase of the cycle, so climate runs from 0.748 in a recession to
  // 1.35 in a boom. A W of 1 in a normal phase gives exactly 1.
  const climate = clamp(0.92 + 0.08 * state.atm.bg.W, 0.85, 1.25) * cycleClimate[state.macro.phase];
  // Citizens who already have `owns` are passed over without a draw, so the daily call settles
  // newcomers.
  for (const citizen of state.citizens) initCitizenEconomy(citizen, ctx.rngE);
  const residents = state.citizens.filter(isResident);
  const households = householdsByHome(state);

  restaurantDay(ctx, tally, climate);
  computersDaily(ctx, households);
  aiDaily(ctx, residents, climate);
  weighNeeds(state, residents);
  housingDaily(ctx, households, climate);
  lumberDaily(ctx, heatingDaily(ctx, households), climate);
  mineralPitDaily(ctx, climate);
  lumenDay(ctx, climate);
  addPowerLoads(state);
  nameChiefs(state);
}

/** It takes its share of the eating out from the tally; the diner gets the rest. */
function restaurantDay(ctx: SimContext, tally: DailyTally, climate: number): void {
  const { firms, stats, weather, power } = ctx.S;
  const firm = firms.restaurant;
  if (firm.closed) return;
  // An average wage of 0 is read as 150. Affluence is 0 up to a wage of 110 and 1 from 250.
  const affluence = clamp01(((stats.avgWage || 150) - 110) / 140);
  // At a wage of 110 without smog the share is 0.3, so 300 of a tally of 1000 go here and 700 stay
  // with the diner.
  const locals = tally.diner * clamp(0.3 + 0.25 * affluence - (weather.smogAlert ? 0.05 : 0), 0.2, 0.6);
  tally.diner -= locals;
  // Between 0.84 and 0.96, so it always trims the visitors' spending a little.
  const luck = 0.9 + (ctx.rngE() - 0.5) * 0.12;
  const visitors = 1860 * climate * clamp(stats.population / 120, 0.6, 1.5) * (weather.smogAlert ? 0.78 : 1) * luck;
  const meals = locals + visitors;
  bookRevenue(firm, "meals", meals);
  bookExpense(firm, "local produce & meat", 0.31 * meals);
  bookExpense(firm, "rent & upkeep", 200);
  bookExpense(firm, "electricity & gas", restaurantLoadMW * 24 * power.price + 25);
  // `meals` is money, and 22 of it count as one meal served: takings of 2200 are 100 meals and
  // full use, which asks for 10 staff.
  firm.acc.out += meals / 22;
  firm.util = clamp01(meals / 2200);
  firm.powerDemandMW = restaurantLoadMW;
  firm.targetStaff = Math.round(4 + 6 * firm.util);
}

function weighNeeds({ stats }: SimState, residents: readonly Citizen[]): void {
  // Full marks up to an index of 35, half at 125, none from 215.
  const air = clamp01(1 - positivePart(stats.townAQI7 - 35) / 180);
  for (const citizen of residents) {
    const { foodInsecure, gamer, aiFan, owns, health } = citizen;
    const computerAge = owns?.computer ?? null;
    const food = foodInsecure > 0 ? clamp(0.55 - 0.15 * foodInsecure, 0.1, 0.55) : 1;
    // A gamer without a computer scores 0.2, below the 0.3 that even the oldest machine gives. A
    // machine of 40 days gives 0.75, the same as for someone who does not play.
    const fun = !gamer ? 0.75 : computerAge === null ? 0.2 : clamp(1 - computerAge / 160, 0.3, 1);
    const ai = !aiFan ? 0.8 : owns?.aiSub ? 1 : 0.35;
    citizen.needs = { food, fun, ai, health, air };
    // The weights add up to 5.2, which makes this an average. Mood rises above 0.62 and falls
    // below it, by at most 0.0152 upwards when all needs are met.
    changeMood(citizen, ((1.4 * food + fun + 0.8 * ai + health + air) / 5.2 - 0.62) * 0.04);
  }
}

function lumenDay(ctx: SimContext, climate: number): void {
  const { firms, westridge, econ, power, ai } = ctx.S;
  const { lumen, factory } = firms;
  if (lumen.closed) return;
  // Little ore and a closed factory multiply: 0.55 times 0.6 leaves 0.33 of the orders.
  const supplies = (westridge.outputTPD > 20 ? 1 : 0.55) * (factory.closed ? 0.6 : 1);
  const products = econ.tech.mult.lumen * (0.88 + 0.12 * econ.tech.mult.factory);
  // Staffing counts as full at 26 employees, and up to a tenth more helps.
  const orders = 0.62 * climate * supplies * clamp(lumen.employees / 26, 0.3, 1.1) * products;
  const util = clamp(orders + (ctx.rngE() - 0.5) * 0.06, 0.15, 1.15);
  const sales = 52000 * util;
  bookRevenue(lumen, "exports", sales);
  bookExpense(lumen, "chips from Brightline", 0.14 * sales);
  // The factory receives the same sum that the maker has just booked as a cost; the two shares
  // must change together.
  bookFirm(factory, "chips to Lumen", 0.14 * sales);
  bookExpense(lumen, "rare earths from Westridge", 0.06 * sales);
  bookExpense(lumen, "parts & shipping", 0.18 * sales);
  bookExpense(lumen, "electricity", 5 * util * 24 * power.price);
  bookExpense(lumen, "campus upkeep", 2200);
  lumen.util = util;
  // Exports count 160 at a use of 1, and the computers sold in town today come on top.
  lumen.acc.out += 160 * util + ai.pcsSoldToday;
  lumen.acc.co2 += 0.25 * util;
  lumen.powerDemandMW = 5 * util;
  // A use of 0.5 asks for 43 staff. The cap of 60 binds just before the highest use of 1.15.
  lumen.targetStaff = Math.round(clamp(28 + 30 * util, 24, 60));
}

/**
 * A closed computer maker skips its day and keeps its last demand figure, so the check for closure
 * has to be made here.
 */
function addPowerLoads({ growth, firms: { lumen, westridge, lumbermill } }: SimState): void {
  const whileOpen = (firm: Firm, megawatts: number) => (firm.closed ? 0 : megawatts);
  growth.extraMW +=
    whileOpen(lumen, lumen.powerDemandMW) +
    whileOpen(westridge, pitLoadMW) +
    whileOpen(lumbermill, millLoadMW) +
    restaurantLoadMW;
}

/**
 * A firm that has a chief keeps them, so the daily call fills gaps such as a newly founded firm.
 * The builder is left out.
 */
function nameChiefs(state: SimState): void {
  for (const firm of Object.values(state.firms)) {
    if (firm.ceo || firm.id === builderFirmId) continue;
    firm.ceo = freeName(state, firmChiefName(firm.id + firm.name));
    firm.ownerTitle = `owner of ${firm.name}`;
  }
}
