// The town's businesses. Every one of them, whoever founded it, is one `Firm`. Their books are unrounded dollars.

import type { Point } from "../core/geometry";
import type { FirmOwnership } from "./ownership";

/** A firm, the town hall or the player's farm. */
export interface Employer {
  id: string;
  name: string;
  /** Staff on the payroll, recounted every day. */
  employees: number;
  /** Dollars a day, before each worker's own multiplier. */
  wage: number;
  jobs?: number;
  targetStaff?: number;
  tempJobs?: number;
  aiCut?: number;
  closed?: boolean;
  use?: string;
}

/** It keeps no books and never closes: the town's budget pays its wages. */
export interface TownHall extends Employer {
  jobs: number;
  targetStaff: number;
}

export type FirmStatus = "ok" | "struggling" | "bankrupt";

/** A business. Its id is that of the building or lot it stands on. A closed one keeps its record for good. */
export interface Firm extends Employer, FirmBooks, FirmOwnership, Partial<CoreFirmFields> {
  /** Its trade: "power", "retail", "industry", "civic" and so on. */
  kind: string;
  /** The kind of business on a lot; else its id. */
  use: string;
  /** Who runs it, and their title line. */
  ceo: string | null;
  ownerTitle: string;
  /** Its own name at founding; later an investor group, or the player. */
  owner: string;
  /** The name before the latest takeover. */
  formerly?: string;
  note: string;
  /** The middle of its building, and its door. */
  center: Readonly<Point>;
  door: Readonly<Point>;
  /** The lot that it stands on, unless its building is a fixed one. */
  lot?: string;
  /** The day it opened; 0 for those that were always there. */
  opened: number;

  status: FirmStatus;
  closed: boolean;
  /** The first day on which it may open again. */
  reopenDay: number;
  noReopen?: boolean;
  /** Why it went bankrupt, as a phrase that begins with "after". */
  closedWhy?: { text: string; day: number };

  /** Job slots, and the head count that it wants. */
  jobs: number;
  targetStaff: number;
  /** Construction jobs, while a public work of its own is being built. */
  tempJobs: number;
  /** Jobs lost to automation. */
  aiCut?: number;

  /** Units in stock, by item. */
  inventory: Record<string, number>;
  /** Of the last settled day, in `outputUnit`. */
  output: number;
  outputUnit: string;
  /** MW for the plant and the data centre, units a day for the factory, 1 for most. */
  capacity: number;
  /** How busy it is, 0 to 1. */
  util: number;
  /** Of the last settled day: tonnes of CO2; dust plus ten times the chemicals. */
  emissions: { co2: number; aqi: number; ch4: number };
  powerDemandMW: number;
  /** Megalitres of the last settled day. */
  waterUseML: number;
}

export interface FirmBooks {
  cash: number;
  debt: number;
  /** The totals of the last settled day. */
  revenue: number;
  expenses: number;
  profit: number;
  acc: FirmAccounts;
  /** The lines of the last settled day, in whole dollars. */
  breakdown: Record<"revenue" | "expenses", Record<string, number>>;
  /** The last 60 days, newest last; money in whole dollars. */
  history: Record<"cash" | "profit" | "revenue" | "employees", number[]>;
  /** The last seven daily profits. */
  weekProfit: number[];
  /** Days of losses in a row. */
  lossStreak: number;
  /** The debt at its first settlement, or when it last reopened. */
  debt0?: number;
  /** Debt taken on for building, which the bank does not hold against it. */
  capexDebt?: number;
  /** Paid for its public works. */
  capexToday?: number;
  /** An investor has taken a stake, which happens once. */
  equity?: boolean;
  /** The smoothed daily amount of each expense line. */
  expAvg?: Record<string, number>;
  /** The latest large one-off bill. */
  blow?: { what: string; amount: number; day: number };
  /** Spent on lobbying in all. */
  lobbySpent: number;
  /** Owed for today; the settlement books and clears them. */
  lobbyToday?: number;
  finesToday?: number;
}

/** A firm's books of the running day. */
export interface FirmAccounts {
  /** Revenue and expenses by the label that the player sees. */
  rev: Record<string, number>;
  exp: Record<string, number>;
  /** Output, in the firm's unit. */
  out: number;
  /** Tonnes. */
  co2: number;
  pm: number;
  chem: number;
  ch4: number;
  /** Megalitres. */
  water: number;
  mwh: number;
}

type CoreFirmFields = PowerPlantFields & DataCentreFields & FactoryFields & ClinicFields;

export interface PowerPlantFields {
  scrubbers: boolean;
  /** Days of work on them under the clean-air law. */
  scrubberDays: number;
  /** Maintenance is put off, which makes outages likelier. */
  maintDeferred: boolean;
}

export interface DataCentreFields {
  /** MW of servers: installed, wanted by customers, meant to run today, and running this hour. */
  itCap: number;
  demand: number;
  itLoadWant: number;
  itLoad: number;
  /** Power used for each MW of servers. */
  pue: number;
  /** The share of its wanted load that the grid can serve. */
  powerFactor: number;
  /** Dollars for a MWh of compute. */
  computePrice: number;
  /** The last 14 days. */
  utilHist: number[];
  /** Days left of a rush of orders. */
  boom: number;
  /** Today's MWh shed, the hours of shedding, and the MWh served in those hours. */
  shedToday?: number;
  shedHours?: number;
  gotSum?: number;
  /** MW that it trusts the grid to deliver. */
  gridLimit?: number;
  /** The share of its load that dear power has switched off. */
  throttle?: number;
  growNoise?: number;
  priceNoise?: number;
  /** Closed-loop cooling is installed, and the days of work on it. */
  closedLoop?: boolean;
  coolDays?: number;
}

export interface FactoryFields {
  /** The second line's units a day, and how busy it is. */
  cap2: number;
  util2: number;
  /** Units a day that export buyers want. */
  exportDemand: number;
  expNoise: number;
  /** Units ordered and not shipped. */
  backlog: number;
  unitPrice: number;
  filters: boolean;
  /** Days of work on them under the clean-air law. */
  filterDays: number;
  /** Orders as a share of capacity, of the last 14 days. */
  orderHist: number[];
  /** Units still to be made for the data centre's new hall. */
  serverOrders: number;
  /** Units that the electronics shop ordered today. */
  localOrders?: number;
  /** The last hour's work against a full shift. */
  attendanceFactor?: number;
}

interface ClinicFields {
  patients?: number;
}

/** Every firm by its id. The eight that the town was founded with are always there. */
export interface Firms extends Record<string, Firm> {
  powerplant: Firm & PowerPlantFields;
  datacenter: Firm & DataCentreFields;
  factory: Firm & FactoryFields;
}

/** The region's business cycle. */
export interface MacroCycle {
  phase: "normal" | "recession" | "boom";
  /** Days left of a recession or a boom. */
  days: number;
  /** The day on which the last one began. */
  lastShock: number;
  /** The slow drift of the region's economy, -0.35 to 0.35; drawn at the first settlement. */
  region?: number;
}

/** What a kind of workplace does for its neighbours, and to them. */
export interface BusinessImpact {
  /** The effect on home values at the place itself, as a fraction. It falls to nothing at `r` metres. */
  mood: number;
  r: number;
  /** What it provides, and its footprint, as short phrases. */
  needs: readonly string[];
  env: readonly string[];
  lobby: string;
}
