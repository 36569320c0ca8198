// The town's daily budget: what came in and went out since the last one, and the bonds that bridge the difference.

import type { DailyTally } from "../../../api/people";
import type { EnergyPolicy, TownAccount } from "../../../api/politics";
import { roundValues, sumValues } from "../../common/accounts";
import { isResident } from "../../common/citizens-state";
import type { SimContext } from "../../kernel/context";
import { updateApproval } from "./approval";
import { given, openFirm } from "./town-figures";

type Lines = Record<string, number>;

const bondSize = 150_000;

/** The property tax of the three big firms, and what their expansions add to it. */
const bigTaxpayers = [
  { firm: "powerplant", tax: 900, expansion: "coal_expansion", more: 900 },
  { firm: "datacenter", tax: 1100, expansion: "datacenter_expansion", more: 800 },
  { firm: "factory", tax: 500, expansion: "factory_expansion", more: 300 },
] as const;

export function budgetDay(ctx: SimContext, tally: Pick<DailyTally, "tax" | "benefits">): void {
  const { gov } = ctx.S;
  const revenue = revenueLines(ctx, tally.tax);
  const spending = spendingLines(ctx, tally.benefits);
  const balance = sumValues(revenue) - sumValues(spending);
  gov.budget += balance;
  gov.lastBudget = { revenue: roundValues(revenue), spending: roundValues(spending), balance: Math.round(balance) };
  gov.acc = {};

  borrowOrRepay(ctx);
  gov.austerity = gov.debt > 650_000;
  updateApproval(ctx);
  gov.energyPolicy = energyPolicy(ctx);
}

function revenueLines(ctx: SimContext, incomeTax: number): Lines {
  const booked = (account: TownAccount) => ctx.S.gov.acc[account] ?? 0;
  return {
    "income tax": incomeTax,
    "property tax": propertyTax(ctx),
    "business tax": booked("businessTax"),
    "carbon tax": booked("carbonTax"),
    fines: booked("fines"),
    "timber lease": given(ctx.hasLaw("logging_lease"), 2400) + booked("forestryLease"),
    "landlord property tax": booked("landlordTax"),
    donations: booked("donations"),
    "trash fees": booked("trashFees"),
    "cemetery fees": booked("cemeteryFees"),
  };
}

function spendingLines(ctx: SimContext, benefits: number): Lines {
  const { gov, weather } = ctx.S;
  const booked = (account: TownAccount) => gov.acc[account] ?? 0;
  return {
    services: ctx.population() * 9 * (gov.austerity ? 0.8 : 1) + 700,
    "town staff": booked("staff"),
    "clinic subsidy": booked("clinic"),
    "jobless benefits": benefits,
    "farm subsidy": booked("farmSubsidy"),
    contracts: booked("contracts"),
    projects: booked("projects"),
    school: booked("school"),
    "town pensions": booked("pensions"),
    "research grants": booked("grants"),
    "e-waste shipping": booked("ewaste"),
    "trash pickup": booked("trash"),
    funerals: booked("funerals"),
    "heat response": given(ctx.hasLaw("heat_measures") && weather.heatwave, 700),
    interest: gov.debt * 0.0016,
  };
}

function propertyTax(ctx: SimContext): number {
  const homes = new Set<string>();
  for (const citizen of ctx.S.citizens) if (isResident(citizen)) homes.add(citizen.homeId);
  let dollars = 7 * homes.size;
  for (const { firm, tax, expansion, more } of bigTaxpayers) {
    if (openFirm(ctx.S, firm)) dollars += tax + given(ctx.projectBuilt(expansion), more);
  }
  return dollars;
}

function borrowOrRepay(ctx: SimContext): void {
  const { gov } = ctx.S;
  if (gov.budget < -60_000) {
    gov.debt += bondSize;
    gov.budget += bondSize;
    ctx.story("bond_issue", { debt: gov.debt });
  } else if (gov.debt > 0 && gov.budget > 250_000) {
    const repaid = Math.min(gov.debt, gov.budget - 200_000);
    gov.debt -= repaid;
    gov.budget -= repaid;
  }
}

function energyPolicy(ctx: SimContext): EnergyPolicy {
  const { gov, projects } = ctx.S;
  const green = gov.mayorParty === "green";
  const triedRenewables = projects.solar_farm.status !== "none" || projects.wind_farm.status !== "none";
  if (ctx.hasLaw("carbon_tax") || (green && triedRenewables)) return "Green transition";
  const secondUnit = projects.coal_expansion.status;
  if (gov.mayorParty === "growth" && (secondUnit === "building" || secondUnit === "built")) return "Coal-first";
  return green ? "Clean energy push" : "All of the above";
}
