// How much the state of the town calls for each bill that the council may table by itself. 0 is not at all, and from
// 0.7 on it is sure to act. Between equal needs, the earlier one here wins.

import type { Firm } from "../../../api/firms";
import { ownValue } from "../../../core/json";
import { clamp01, meanOf } from "../../../core/math";
import type { StandingBillId } from "../../common/bill-table";
import { standingBill } from "../../common/bill-table";
import { realFoodPrice } from "../../common/food-price";
import { projectOpen, projectUnderWay } from "../../common/government";
import { retailPowerRatio } from "../../economy/power/power-state";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { daysSince, given, lakeAdvisory, openFirm, powerHeadroom, weekPeak, weekShortageHours } from "./town-figures";

/** The mine and the school have rules of their own. */
type CouncilBillId = Exclude<StandingBillId, "coal_mine" | "close_mine" | "school">;
type Needs = Readonly<Record<CouncilBillId, number>>;

export function billNeeds(ctx: SimContext): [id: CouncilBillId, weight: number][] {
  const needs: Needs = { ...industryNeeds(ctx), ...airNeeds(ctx), ...landAndWaterNeeds(ctx), ...moneyNeeds(ctx) };
  return (Object.entries(needs) as [CouncilBillId, number][]).filter(([id]) => {
    const project = standingBill(id)?.project;
    return !project || projectOpen(ctx.S, project);
  });
}

function industryNeeds(ctx: SimContext) {
  const { S: state } = ctx;
  const { day } = ctx.time();
  const dataCentre = openFirm(state, "datacenter");
  const wantsHall = dataCentre && isBusy(dataCentre) && !dataCentreStarved(state) && dataCentre.cash > 250_000;
  const unitNeed = day > 12 ? secondUnitNeed(state) : 0;
  const factory = openFirm(state, "factory");
  const wantsLine = factory && hasFullBooks(factory) && factory.cash > 120_000;
  return {
    datacenter_expansion: wantsHall && day > 6 ? 1.2 : 0,
    coal_expansion: given(unitNeed > 0.7, unitNeed),
    factory_expansion: wantsLine && day > 10 ? 0.9 : 0,
  };
}

function airNeeds(ctx: SimContext) {
  const { S: state } = ctx;
  const { gov, projects } = state;
  const { townAQI7: aqi, smogDays14, hospital7, heatDeaths } = state.stats;
  const { o2, dT: warming } = state.atm.bg;
  const green = gov.mayorParty === "green";
  const smoggy = smogDays14 >= 3;
  const shortage = weekShortageHours(state);
  const thinAir = o2 < 19.5 ? 1.6 : given(o2 < 19.8, 0.6);
  // biome-ignore format: table
  return {
    coal_export_ban: openFirm(state, "powerplant") ? thinAir + given(smoggy, 0.6) + given(aqi > 110, 0.5) : 0,
    clean_air: given(smoggy, 0.9) + given(aqi > 105, 0.8) + given(hospital7 >= 3, 0.6) + given(green && aqi > 75, 0.6),
    carbon_tax:
      given(green && (warming > 0.35 || heatDeaths > 0), 0.9) + given(warming > 1.4, 0.5) + given(heatDeaths > 1, 0.5),
    solar_farm:
      given(dataCentreStarved(state), 0.3) + given(shortage > 3, 0.7) + given(green && ctx.time().day > 5, 0.7) +
      given(gov.budget > 250_000, 0.2),
    wind_farm: projects.solar_farm.status === "none" ? 0 : given(shortage > 5, 0.6) + given(green, 0.5),
  };
}

function landAndWaterNeeds(ctx: SimContext) {
  const { gov, stats, eco, hydro, weather, market, farm, atm } = ctx.S;
  const green = gov.mayorParty === "green";
  const fishKill = daysSince(ctx, hydro.fishKillDay) < 10;
  const heatHarms = stats.heatHosp7 > 0 || weather.yMax > 35 || stats.heatDeaths > 0;
  const dataCentre = openFirm(ctx.S, "datacenter");
  // biome-ignore format: table
  return {
    reforestation:
      given(stats.forestCover < 0.93, 0.8) + given(daysSince(ctx, eco.lastFireDay) < 8, 0.8) + given(green, 0.5),
    water_treatment: given(hydro.algae > 0.45, 0.9) + given(fishKill, 0.9) + given(hydro.lakeChem > 1.2, 0.6),
    water_restrictions: given(hydro.lakePct < 74, 1.1) + given(weather.drought > 0.65, 0.6),
    food_security: given(realFoodPrice(market) > 1.25, 1) + given(eco.cropYield < 0.8, 0.6),
    heat_measures: given(weather.heatwave && heatHarms, 2),
    cooling_water: dataCentre && !dataCentre.closedLoop ? given(fishKill, 0.85) + given(lakeAdvisory(ctx), 0.75) : 0,
    methane_levy: given(green && atm.bg.ch4 > 2.15, 0.8) + given(farm.cows > 30, 0.5),
  };
}

function moneyNeeds(ctx: SimContext) {
  const { gov, stats, firms } = ctx.S;
  const { budget, debt, approval } = gov;
  const green = gov.mayorParty === "green";
  const electionNear = gov.nextElectionDay - ctx.time().day <= 6;
  const struggles = (id: string) => ownValue(firms, id)?.status === "struggling";
  const taxHurts = stats.unemployment > 0.08 || struggles("powerplant");
  const capsHurt = stats.unemployment > 0.1 || (isInTrouble(firms.factory) && isInTrouble(firms.powerplant));
  // biome-ignore format: table
  return {
    logging_lease: given(!green && budget < -40_000, 0.8 + 0.5 * clamp01(debt / 400_000)),
    end_logging: ctx.hasLaw("logging_lease") ? given(stats.forestCover < 0.86, 0.8) + given(green, 0.6) : 0,
    budget_repair: given(debt > 350_000 && budget < 0, 0.9),
    tax_relief:
      given(!green && budget > 320_000 && approval < 0.52, 0.7) +
      given(electionNear && approval < 0.45 && budget > 120_000, 0.6),
    price_cap: given(retailPowerRatio(ctx.S) > 1.45 && approval < 0.52, 0.8),
    repeal_carbon_tax: given(ctx.hasLaw("carbon_tax") && !green && taxHurts, 0.8),
    repeal_clean_air: given(ctx.hasLaw("clean_air") && !green && capsHurt, 0.7),
  };
}

/** One great bill, such as that for the scrubbers, makes a week of losses, but no trouble for a firm that can pay it. */
function isInTrouble({ status, lossStreak, cash, expenses }: Firm): boolean {
  return status === "struggling" && (lossStreak >= 3 || cash < 3 * expenses);
}

function secondUnitNeed(state: SimState): number {
  const plant = openFirm(state, "powerplant");
  if (!plant) return 0;
  const exportsPay = state.power.exportPrice > 1.35 * state.power.mc && plant.cash > 1_500_000;
  return (
    clamp01((weekPeak(state) / 120 - 0.62) * 3) +
    given(weekShortageHours(state) > 0, 0.6) +
    given(projectUnderWay(state, "datacenter_expansion"), 0.45) +
    given(exportsPay, 0.25) +
    given(dataCentreStarved(state), 0.3)
  );
}

/** It has the orders for another 45 MW of servers, and the grid has not the power. */
function dataCentreStarved(state: SimState): boolean {
  const dataCentre = openFirm(state, "datacenter");
  return !!dataCentre && isBusy(dataCentre) && powerHeadroom(state) < 45 * (dataCentre.pue ?? 1.25);
}

function isBusy({ utilHist = [] }: Firm): boolean {
  return utilHist.length >= 4 && utilHist.slice(-4).every((share) => share > 0.86);
}

function hasFullBooks({ orderHist = [] }: Firm): boolean {
  return orderHist.length >= 7 && meanOf(orderHist.slice(-7)) > 0.95;
}
