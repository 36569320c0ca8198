// One day's sales and costs of every firm on a lot, written into its books before the settlement. The same pass
// tells the air what the plants give off and the grid what the lots draw.

import type { Firm } from "../../../api/firms";
import type { DailyTally } from "../../../api/people";
import type { TownAccount } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, totalOf } from "../../../core/math";
import { bookExpense, bookRevenue } from "../../common/accounts";
import { isResident } from "../../common/citizens-state";
import { cleanUpFactors } from "../../common/dial-readers";
import { bookTown } from "../../common/government";
import type { TownGrowth } from "../../common/growth-state";
import {
  civicLotIds,
  commercialLotIds,
  industrialLotIds,
  publicServiceLotIds,
  schoolLotId,
} from "../../common/lot-lists";
import { civicUseBuilt, isOpenLot, projectsInBuilding } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { demandClimate, stockCost } from "../firms/business-climate";
import type { IndustryKind } from "../firms/kinds";
import { businessKinds, civicBuildingDefs, industryKinds } from "../firms/kinds";
import { staffOf } from "../firms/staffing";
import type { LotCensus } from "./business-demand";
import { businessDemand, lotCensus } from "./business-demand";

/** What a shop draws all day, in MW. */
const shopLoadMW = 0.1;

export function lotFirmsDaily(ctx: SimContext, tally: DailyTally): void {
  const { S: state } = ctx;
  const { growth } = state;
  const openLots = (lotIds: readonly string[]) => lotIds.filter((id) => isOpenLot(state, id));
  const census = lotCensus(state);
  growth.sources = [];
  growth.extraMW = 0;

  for (const id of openLots(commercialLotIds)) businessDay(ctx, state.firms[id], tally, census);
  for (const id of openLots(industrialLotIds)) industryDay(ctx, state.firms[id]);
  growth.recyclingOn = openLots(industrialLotIds).some((id) => growth.lots[id].use === "recycling");
  if (isOpenLot(state, schoolLotId)) schoolDay(state, state.firms[schoolLotId]);
  for (const id of openLots(publicServiceLotIds)) {
    if (civicLotIds.includes(id) || growth.lots[id].use === "police") publicServiceDay(state, state.firms[id]);
  }
  growth.fireDept = civicUseBuilt(state, "firestation");
  closeSpendingDay(growth);
}

export function schoolAgeChildren(state: SimState): number {
  return state.citizens.filter((citizen) => isResident(citizen) && citizen.age >= 5 && citizen.age <= 17).length;
}

function businessDay(ctx: SimContext, firm: Firm, tally: DailyTally, census: LotCensus): void {
  const { market, power, growth, trash } = ctx.S;
  const kind = ownValue(businessKinds, firm.use);
  if (!kind) return;
  const outlets = census.open.get(firm.use) ?? 1;
  const demand = businessDemand(ctx, firm.use, outlets, tally, firm.id, census);
  // A hauler's fees are booked by the waste service.
  const isHauler = firm.use === "trashco";
  const sales = isHauler
    ? demand
    : demand * (0.6 + 0.4 * clamp(firm.employees / Math.max(1, 0.6 * firm.jobs), 0.25, 1));
  if (!isHauler) {
    bookRevenue(firm, "sales", sales);
    bookExpense(firm, "stock", stockCost(ctx.S, firm.use, sales));
  }
  bookExpense(firm, "rent & upkeep", kind.fixed);
  if (isHauler) bookExpense(firm, "trucks & fuel", 6 * firm.employees * market.importPrice.gas);
  bookExpense(firm, "electricity", shopLoadMW * 24 * power.price);
  firm.acc.out += isHauler ? trash.tons / outlets : sales / 12;
  firm.util = clamp01(sales / (kind.base * 1.5));
  firm.targetStaff = Math.round(firm.jobs * clamp(0.45 + 0.5 * firm.util, 0.4, 1) * (isHauler ? 1 : thrift(firm)));
  growth.extraMW += shopLoadMW;
}

function industryDay(ctx: SimContext, firm: Firm): void {
  const { market, power, growth, gov, hydro } = ctx.S;
  const kind = ownValue(industryKinds, firm.use);
  if (!kind) return;
  const util = plantUtilisation(ctx, firm, kind);
  const dirt = util * (firm.cleanF ?? 1);
  const co2Tonnes = kind.co2t * dirt * 24;
  const sales = kind.revenue * util * market.goodsIndex;
  bookRevenue(firm, "sales", sales);
  bookExpense(firm, "materials", sales * kind.cogs);
  bookExpense(firm, "operations", kind.fixed);
  bookExpense(firm, "electricity", kind.powerMW * util * 24 * power.price);
  if (gov.carbonTax > 0) bookExpense(firm, "carbon tax", co2Tonnes * gov.carbonTax);

  firm.util = util;
  firm.acc.out += util * 100;
  firm.acc.co2 += co2Tonnes;
  firm.acc.pm += (kind.pm + kind.chem) * dirt;
  firm.powerDemandMW = kind.powerMW * util;
  firm.targetStaff = Math.round(firm.jobs * clamp(0.5 + 0.45 * util, 0.4, 1) * thrift(firm));
  growth.extraMW += firm.powerDemandMW;

  const [x, z] = firm.center;
  const ch4 = kind.ch4 * util * (growth.recyclingOn ? 0.6 : 1);
  const { pm, chem, co2, co2t } = kind;
  growth.sources.push({ x, z, pm: pm * dirt, chem: chem * dirt, co2: co2 * dirt, co2t: co2t * dirt, ch4 });
  hydro.lakeChem += kind.water * dirt * (ctx.projectBuilt("water_treatment") ? 0.3 : 1);
}

function plantUtilisation(ctx: SimContext, firm: Firm, kind: IndustryKind): number {
  let orders = plantOrders(ctx, firm.use);
  if (kind.fish) orders *= 0.35 + 0.7 * clamp01(ctx.S.sea.fish);
  if (ctx.hasLaw("clean_air") && (kind.chem > 20 || kind.pm > 30)) orders *= 0.92;
  const staffing = clamp(firm.employees / Math.max(1, 0.7 * firm.jobs), 0.2, 1);
  // The grid has already closed the day that is being booked.
  const powerCuts = ctx.S.power.lastShortageHours > 4 ? 0.85 : 1;
  return clamp(orders, 0.15, 1.05) * staffing * powerCuts * (firm.cleanF === cleanUpFactors.full ? 0.9 : 1);
}

function plantOrders(ctx: SimContext, use: string): number {
  const { S: state } = ctx;
  const { factory } = state.firms;
  const townSize = clamp01(state.stats.population / 150);
  switch (use) {
    case "chemical":
      return demandClimate(state) * (factory.closed ? 0.55 : 0.7 + 0.35 * factory.util);
    case "cement":
      return demandClimate(state) * (0.55 + 0.1 * ctx.buildingLots().length + 0.15 * projectsInBuilding(state));
    case "recycling":
      return 0.5 + 0.5 * townSize;
    case "landfill":
      return 0.6 + 0.4 * townSize;
    default:
      return demandClimate(state);
  }
}

function schoolDay(state: SimState, school: Firm): void {
  const children = schoolAgeChildren(state);
  fundFromTown(state, school, "school", 320);
  school.acc.out += children;
  school.targetStaff = state.gov.austerity ? 6 : Math.min(school.jobs, 3 + Math.ceil(children / 6));
  state.growth.extraMW += 0.15;
}

function publicServiceDay(state: SimState, firm: Firm): void {
  fundFromTown(state, firm, "projects", 180);
  firm.jobs = ownValue(civicBuildingDefs, firm.use)?.jobs ?? firm.jobs;
  firm.targetStaff = state.gov.austerity ? Math.ceil(firm.jobs / 2) : firm.jobs;
  firm.acc.out += firm.use === "library" ? 20 : 1;
  state.growth.extraMW += 0.08;
}

function fundFromTown(state: SimState, firm: Firm, account: TownAccount, upkeep: number): void {
  const funding = totalOf(staffOf(state, firm.id).map(({ wage }) => wage)) + upkeep;
  bookRevenue(firm, "town funding", funding);
  bookExpense(firm, "upkeep", upkeep);
  bookTown(state, account, funding);
}

/** A firm that struggles wants fewer people. */
function thrift(firm: Firm): number {
  return firm.status === "struggling" ? 0.85 : 1;
}

function closeSpendingDay(growth: TownGrowth): void {
  growth.carTrips = growth.carTripsToday;
  growth.farmSpend = 0.7 * growth.farmSpend + 0.3 * growth.farmSpendToday;
  growth.farmSpendHardware = 0.7 * growth.farmSpendHardware + 0.3 * growth.hardwareToday;
  growth.playerGas = 0.6 * growth.playerGas + 0.4 * growth.gasToday;
  growth.playerCar = 0.5 * growth.playerCar + 0.5 * growth.carToday;
  growth.carTripsToday = growth.farmSpendToday = growth.hardwareToday = growth.gasToday = growth.carToday = 0;
}
