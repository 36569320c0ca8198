// Gathers the town's headline figures from the modules that own them: most every hour, the slow ones at midnight.

import type { GrowthSummary } from "../../api/growth";
import type { TownStats } from "../../api/stats";
import type { Point } from "../../core/geometry";
import { meanOf, totalOf } from "../../core/math";
import { sumValues } from "../common/accounts";
import { isAdult, isWorkingAge, retirementAge } from "../common/citizens-state";
import { allHomeIds } from "../common/housing";
import type { SimContext } from "../kernel/context";
import { spots } from "../kernel/geography";
import type { SimState } from "../kernel/state";
import { newStatsRecords } from "./stats-state";

/** Where the air at the power plant is measured. */
const plantGate: Point = [634, 566];

/**
 * Replaces the figures and every history list, so calling it on a running town would wipe its
 * past.
 */
export function initStats(ctx: SimContext): void {
  Object.assign(ctx.S, newStatsRecords());
}

/**
 * Air is read first because the day's maximum depends on it. The daily call belongs after
 * rollOverStats: before it, the 7-day and 14-day figures would miss the day just ended.
 */
export function updateStats(ctx: SimContext, daily: boolean): void {
  const { S: state } = ctx;
  const { stats, statsAcc } = state;
  stats.townAQI = ctx.townAqi();
  stats.farmAQI = ctx.aqiAt(spots.farm);
  stats.plantAQI = ctx.aqiAt(plantGate);
  // Keeps the worst hour of the day. The maximum starts again from 0 when rollOverStats puts in
  // new counters, and that value later decides whether the day was one of smog.
  statsAcc.townMax = Math.max(statsAcc.townMax, stats.townAQI);
  countCitizens(state);
  copyEconomy(state);
  copyNature(state);
  // Until growth has a summary, its figures are left as they were and not set to 0.
  if (state.growth.summary) copyGrowth(stats, state.growth.summary);
  if (daily) updateDailyStats(state);
}

/**
 * Counts everyone afresh in one pass instead of tracking changes, so an error cannot build up from
 * hour to hour.
 */
function countCitizens(state: SimState): void {
  const { stats, citizens } = state;
  const sums = { wage: 0, earners: 0, health: 0, mood: 0, leaning: 0, adults: 0 };
  // A set counts a shared home once. Null is an entry too, so all who have no home together add
  // one, which is why occupancy is capped at 1 below.
  const homes = new Set<string | null>();
  stats.population = stats.commuters = stats.labor = stats.employed = stats.hospitalized = stats.elderly = 0;
  for (const citizen of citizens) {
    if (citizen.state === "moved_away") continue;
    const inLabourForce = !citizen.commuter && isWorkingAge(citizen);
    // Commuters earn here at any age, while residents must also be of working age.
    if (citizen.workId && (citizen.commuter || inLabourForce)) {
      sums.wage += citizen.wage;
      sums.earners++;
    }
    // Has to stand after the wage and before the rest: earlier, commuters' pay would be lost from
    // the average; later, they would count as residents.
    if (citizen.commuter) {
      stats.commuters++;
      continue;
    }
    stats.population++;
    sums.health += citizen.health;
    sums.mood += citizen.mood;
    homes.add(citizen.homeId);
    if (citizen.state === "hospital") stats.hospitalized++;
    if (citizen.age >= retirementAge) stats.elderly++;
    // Children have a leaning but are kept out of both the sum and its divisor, so they do not
    // shift the average.
    if (isAdult(citizen)) {
      sums.leaning += citizen.leaning;
      sums.adults++;
    }
    if (inLabourForce) stats.labor++;
    // Those employed are a subset of the labor force, which keeps unemployment between 0 and 1.
    if (inLabourForce && citizen.workId) stats.employed++;
  }
  stats.unemployment = ratio(stats.labor - stats.employed, stats.labor);
  stats.avgWage = ratio(sums.wage, sums.earners);
  stats.avgHealth = ratio(sums.health, stats.population);
  stats.avgMood = ratio(sums.mood, stats.population);
  stats.avgLeaning = ratio(sums.leaning, sums.adults);
  stats.occupancy = Math.min(1, homes.size / allHomeIds(state).length);
}

/**
 * An empty group gives 0 where plain division would give NaN, for example when the last citizen
 * has left.
 */
function ratio(sum: number, count: number): number {
  return count > 0 ? sum / count : 0;
}

function copyEconomy({ stats, market, power, gov, mine }: SimState): void {
  stats.foodPrice = market.foodIndex;
  stats.cpi = market.cpi;
  stats.powerDemandMW = power.demandMW;
  stats.powerSupplyMW = power.supplyMW;
  stats.renewableShare = power.renewableShare;
  stats.powerPrice = power.price;
  stats.shortageMW = power.shortageMW;
  stats.approval = gov.approval;
  stats.budget = gov.budget;
  // A mine that is not operating shows as stage 0, whatever stage it has reached.
  stats.mineStage = mine.status === "operating" ? mine.stage : 0;
}

function copyNature({ stats, atm: { bg }, eco, hydro, wildlife }: SimState): void {
  stats.globalCO2 = bg.co2;
  stats.globalCH4 = bg.ch4;
  stats.globalO2 = bg.o2;
  stats.globalAQI = bg.aqi;
  stats.tempAnomaly = bg.dT;
  stats.worldEmissions = bg.W;
  stats.cropYieldIndex = eco.cropYield;
  stats.lakeLevel = hydro.lakePct;
  const { deer, rabbits, birds, butterflies, bees, fish } = wildlife;
  // Makes a new object of six numbers, so the figures do not change along with the live wildlife
  // between updates.
  stats.wildlife = { deer, rabbits, birds, butterflies, bees, fish };
}

function copyGrowth(stats: TownStats, summary: GrowthSummary): void {
  stats.vacancy = summary.vacancy;
  stats.lotsBuilt = summary.lotsBuilt;
  stats.lotsBuilding = summary.lotsBuilding;
  stats.businesses = summary.businesses;
  stats.industries = summary.industries;
  stats.housingCapacity = summary.capacity;
  stats.arrivals7 = summary.arrivals7;
  stats.departures7 = summary.departures7;
  stats.attractiveness = summary.attract;
}

function updateDailyStats(state: SimState): void {
  const { stats, firms, gov, farmYesterday } = state;
  const firmRevenue = totalOf(Object.values(firms).map((firm) => firm.revenue));
  // Firms' revenue, public spending and the farm's sales are rounded once, as a sum: 1000.4 +
  // 500.3 + 20 gives 1521. With no record of yesterday the farm adds 0.
  stats.gdp = Math.round(firmRevenue + sumValues(gov.lastBudget.spending) + (farmYesterday?.soldValue ?? 0));
  stats.forestCover = state.eco.forestRatio;
  // The list holds up to 14 days, so the week is cut from its end.
  stats.townAQI7 = meanOf(state.dailyTown.slice(-7), stats.townAQI);
  stats.farmAQI7 = meanOf(state.dailyFarm.slice(-7), stats.farmAQI);
  // Entries are 0 or 1, so their sum is a number of days. The admission lists below hold only
  // seven days and are summed whole.
  stats.smogDays14 = totalOf(state.dailySmog);
  stats.hospital7 = totalOf(state.dailyHosp);
  stats.heatHosp7 = totalOf(state.dailyHeatHosp);
  stats.dcUtil = firms.datacenter.util;
  stats.coalMW = state.power.coalMW;
}
