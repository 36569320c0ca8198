// The eight firms and the town hall that a new town starts with, and their first staff.

import type { Firm, Firms } from "../../../api/firms";
import { rectCentre } from "../../../core/geometry";
import { fixedBuilding } from "../../../core/valley/buildings";
import type { CoreFirmId } from "../../common/core-firm-table";
import { coreFirmJobs, coreFirms } from "../../common/core-firm-table";
import { cast } from "../../common/names";
import type { SimContext } from "../../kernel/context";
import { hire, hireCommuter, jobSeekers } from "../../people/citizens/jobs";
import { gridRatings } from "../power/power-state";
import { makeFirm, newMacroCycle } from "./firm-state";

/** The best jobs pick first. */
// biome-ignore format: list
const hiringOrder = [
  "datacenter", "clinic", "office", "powerplant", "townhall", "electronics", "factory", "supermarket", "diner",
];

/** The chance that a job goes to a resident who could do it, rather than to a commuter. */
// biome-ignore format: table
const residentShares: Record<string, number | undefined> = {
  datacenter: 0.35, powerplant: 0.55, factory: 0.7, clinic: 0.7, office: 0.8,
};

export function initFirms({ S: state }: SimContext): void {
  state.firms = foundingFirms();
  // biome-ignore format: table
  state.townhall = {
    id: "townhall", name: "Dazediraz Town Hall", employees: 0, jobs: coreFirmJobs.townhall, wage: 142, targetStaff: 8,
  };
  state.macro = newMacroCycle();
  state.dinerBoost = 0;
}

function foundingFirms(): Firms {
  // biome-ignore format: table
  return {
    powerplant: {
      ...coreFirm("powerplant", gridRatings.unit1, "MWh"), scrubbers: false, scrubberDays: 0, maintDeferred: false,
    },
    datacenter: {
      ...coreFirm("datacenter", 30, "MWh compute"),
      itCap: 30, demand: 23.5, itLoadWant: 23.5, itLoad: 23.5, pue: 1.25, powerFactor: 1, computePrice: 150,
      utilHist: [], boom: 0,
    },
    factory: {
      ...coreFirm("factory", 380, "units", { computers: 120 }),
      util: 0.78, cap2: 0, util2: 0, exportDemand: 290, expNoise: 0, backlog: 0, unitPrice: 245,
      filters: false, filterDays: 0, orderHist: [], serverOrders: 0,
    },
    supermarket: coreFirm("supermarket", 900, "baskets", {
      wheat: 70, carrot: 45, potato: 50, pumpkin: 10, corn: 22, bean: 18, apple: 26, milk: 35, beef: 4,
    }),
    electronics: coreFirm("electronics", 12, "computers", { computers: 24 }),
    diner: coreFirm("diner", 160, "meals"),
    clinic: coreFirm("clinic", 10, "patient-days"),
    office: coreFirm("office", 1, ""),
  };
}

/** Fills the core firms, the town hall and the lots' first businesses. A few seekers are always left over. */
export function initialStaffing(ctx: SimContext): void {
  const { S: state, rngE } = ctx;
  const reserve = Math.round(0.05 * jobSeekers(state).length);
  const lotFirms = Object.values(state.firms).filter((firm) => firm.lot && firm.opened === 0);
  for (const id of [...hiringOrder, ...lotFirms.map((firm) => firm.id)]) {
    for (let slots = ctx.employer(id)?.targetStaff ?? 0; slots > 0; slots--) {
      const seekers = jobSeekers(state, id).filter(({ age }) => age < 64);
      const fromTown = seekers.length > reserve && rngE.chance(residentShares[id] ?? 0.95);
      if (fromTown) hire(ctx, rngE.pick(seekers), id, { silent: true });
      else hireCommuter(ctx, id);
    }
  }
}

function coreFirm(id: CoreFirmId, capacity: number, unit: string, inventory: Firm["inventory"] = {}): Firm {
  const { chief, ...row } = coreFirms[id];
  const { name: ceo, title } = cast[chief];
  const building = fixedBuilding(id);
  const site = { center: rectCentre(building), door: building.door };
  const firm = makeFirm(id, { ...row, ...site, ceo, title, jobs: coreFirmJobs[id], unit });
  return { ...firm, capacity, inventory, util: 0.8 };
}
