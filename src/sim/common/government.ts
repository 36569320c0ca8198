// The government of a new town, and the small things that every module asks of it or books with it.

import type { CouncillorTies } from "../../api/civic";
import type { Bill, Councillor, Government, Project, TownAccount } from "../../api/politics";
import { ownValue } from "../../core/json";
import { daysPerYear } from "../../core/time";
import { type TownProjectKey, townProjects } from "../../core/valley/buildings";
import type { SimContext } from "../kernel/context";
import type { SimState } from "../kernel/state";
import { cast } from "./names";

/** Who holds seats 1 to 7 at first, with their leaning. */
// biome-ignore format: table
export const councilSeats: readonly (readonly [name: string, leaning: number])[] = [
  ["Harold Beck", 0.7], ["Sandra Kim", 0.35], ["Luis Ortega", 0.15], ["Margaret Doyle", -0.05],
  ["Samir Aziz", -0.3], ["Ingrid Solberg", -0.55], ["Tobias Wren", 0.45],
];

const projectDefs: Record<TownProjectKey, Pick<Project, "days" | "cost">> = {
  coal_expansion: { days: 20, cost: 900_000 },
  datacenter_expansion: { days: 12, cost: 600_000 },
  factory_expansion: { days: 14, cost: 420_000 },
  solar_farm: { days: 10, cost: 260_000 },
  wind_farm: { days: 14, cost: 340_000 },
  reforestation: { days: 8, cost: 60_000 },
  water_treatment: { days: 12, cost: 180_000 },
};

export const daysBetweenElections = daysPerYear;

/** What a councillor thinks of a player who has done nothing yet. */
export const neutralTrust = 0.3;

export function initGovernment(ctx: SimContext): void {
  ctx.S.gov = newGovernment(ctx.time().day);
  ctx.S.projects = newProjects();
}

function newGovernment(today: number): Government {
  // biome-ignore format: table
  return {
    mayor: cast.mayorGrowth.name, mayorParty: "growth", mayorSince: today,
    challenger: { name: cast.mayorGreen.name, party: "green" },
    council: councilSeats.map(([name, leaning], index) => newSeat(name, leaning, index)),
    approval: 0.58, approvalHist: [], budget: 185_000, debt: 0, taxRate: 0.08, businessTax: 0.1, carbonTax: 0,
    laws: [], bills: [], billHistory: [], energyPolicy: "Coal-first",
    nextElectionDay: today - 1 + daysBetweenElections, electionHistory: [],
    acc: {}, lastBudget: { revenue: {}, spending: {}, balance: 0 }, austerity: false,
    cooldowns: {}, failCount: {}, approvalShock: 0, worldReforest: false, nextBillId: 1, playerCandidate: false,
  };
}

/** What starts anew with each holder of a seat. */
export function newTies(who: string): Omit<CouncillorTies, "met" | "giftDay"> {
  return { who, trust: neutralTrust, ask: null, fav: null, favDone: 0, favNext: 0, owed: 0, argued: {}, knows: false };
}

/** Books income or a cost, both as positive dollars, for the next daily budget. */
export function bookTown(state: SimState, account: TownAccount, dollars: number): void {
  const { acc } = state.gov;
  acc[account] = (acc[account] ?? 0) + dollars;
}

export function pendingBills(state: SimState): Bill[] {
  return state.gov.bills.filter((bill) => bill.status === "pending");
}

export function pendingBill(state: SimState, id: string): Bill | undefined {
  return state.gov.bills.find((bill) => bill.id === id && bill.status === "pending");
}

export function pendingBillByNumber(state: SimState, num: number): Bill | undefined {
  return state.gov.bills.find((bill) => bill.num === num && bill.status === "pending");
}

/** Adds to what somebody has spent for a bill, or with a minus sign against it. */
export function addLobbyMoney(bill: Bill, spender: string, dollars: number): void {
  bill.lobby[spender] = (ownValue(bill.lobby, spender) ?? 0) + dollars;
}

/** The first day on which the bill may be tabled again; 0 when nothing holds it back. */
export function billCooldown(state: SimState, id: string): number {
  return ownValue(state.gov.cooldowns, id) ?? 0;
}

export function lawInForce(state: SimState, id: string): boolean {
  return state.gov.laws.some((law) => law.id === id);
}

/** Approved, being built or built. */
export function projectUnderWay(state: SimState, id: TownProjectKey): boolean {
  const { status } = state.projects[id];
  return status === "approved" || status === "building" || status === "built";
}

/** Neither before the council nor under way. */
export function projectOpen(state: SimState, id: TownProjectKey): boolean {
  const { status } = state.projects[id];
  return status === "none" || status === "rejected";
}

export function playerHoldsSeat(state: SimState): boolean {
  return state.gov.council.some((councillor) => councillor.isPlayer);
}

function newSeat(name: string, leaning: number, index: number): Councillor {
  const resp = [0.6, 0.8, 1][index % 3];
  return { name, leaning, seat: index + 1, isPlayer: false, resp, ...newTies(name), met: false, giftDay: 0, vpull: {} };
}

function newProjects(): Record<TownProjectKey, Project> {
  const ids = Object.keys(townProjects) as TownProjectKey[];
  return Object.fromEntries(ids.map((id) => [id, newProject(id)])) as Record<TownProjectKey, Project>;
}

function newProject(id: TownProjectKey): Project {
  const { label, owner, x0, z0, x1, z1 } = townProjects[id];
  const { cost, days } = projectDefs[id];
  // biome-ignore format: table
  return {
    id, label, owner, status: "none", progress: 0, cost, days, site: [(x0 + x1) / 2, (z0 + z1) / 2],
    proposedDay: null, approvedDay: null, startedDay: null, builtDay: null, spent: 0,
  };
}
