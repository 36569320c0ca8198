// How the town grows: its lots, its homes, and the townspeople that the player hires. Money is in dollars.

import type { Citizen } from "./people";

export interface GrowthApi {
  /** Live, by lot id: one record for every lot of the valley's plan. */
  readonly lots: Readonly<Record<string, LotState>>;
  /** The road groups opened so far. */
  readonly roads: string[];
  /** Null for an id that is neither a lot nor a fixed building. */
  buildingStatus(id: string): BuildingStatus | null;
  readonly growth: GrowthView;
  /** Live, by home id. */
  readonly homes: Readonly<Record<string, Home | undefined>>;
  /** Live. */
  readonly housing: Readonly<HousingState>;
  /** Null for a place that has no home record. */
  homeInfo(homeId: string): HomeInfo | null;
  /** What a citizen lives on: the household's dollars, or their own in a block of flats. */
  purseOf(citizen: Citizen): Pick<HomeInfo, "income" | "savings">;

  readonly farmhands: FarmhandsView;
  hireHand(citizenId: number, role: string): HandResult;
  fireHand(citizenId: number): HandResult;
  setHandRole(citizenId: number, role: string): HandResult;
  crew(): CrewMember[];
  logHandWork(citizenId: number, units: number): void;
}

export type LotStatus = "empty" | "proposed" | "approved" | "building" | "built" | "closed" | "abandoned";
export type BuildingStatus = "ok" | "vacant" | "closed" | "abandoned";
/** Who pays for a construction: the homes builder, the future business, the town, the player or `builderFirm`. */
export type LotBuilder = "crestline" | "owner" | "town" | "player" | "firm";

/** How far one of the town's lots is developed. */
export interface LotState {
  id: string;
  status: LotStatus;
  /** What stands or will stand there. */
  use: string | null;
  name: string | null;
  /** The firm that runs it, or builds its homes. */
  firmId: string | null;
  /** Of the construction, 0 to 1. */
  progress: number;
  /** The day on which its status was last set. */
  since: number;
  builder?: LotBuilder | null;
  builderFirm?: string | null;
  /** Of the construction, in calm weather. */
  buildDays?: number;
  cost?: number;
  /** The owner's name as shown. */
  owner?: string | null;
  /** A landfill that is full and covered. */
  capped?: boolean;
  /** The day from which another business may take the building; 0 for none. */
  successorDay?: number;
  /** The business that closed here. */
  bustName?: string;
  /** The player holds the building, so no other developer touches it. */
  playerHold?: boolean;
  /** A building that gets no lot firm when it is finished. */
  special?: boolean;
  /** A cabin that houses nobody of the town. */
  holiday?: boolean;
}

/** The town at the last midnight. */
export interface GrowthSummary {
  homes: number;
  /** Residents that all homes could hold. */
  capacity: number;
  residents: number;
  emptyHouses: number;
  /** The share of dwellings that are empty. */
  vacancy: number;
  lotsBuilt: number;
  /** Approved or under construction. */
  lotsBuilding: number;
  /** Open on commercial and on industrial lots. */
  businesses: number;
  industries: number;
  /** Closed or abandoned. */
  closedLots: number;
  /** People in the last seven days. */
  arrivals7: number;
  departures7: number;
  /** 0 to 1.2. */
  attract: number;
  /** Households lately turned away for want of a home. */
  pressure: number;
  /** Businesses since the start. */
  opened: number;
  closed: number;
}

/** The summary's fields are there from the first midnight on. The lists hold one entry a day, oldest first. */
export interface GrowthView extends Partial<GrowthSummary> {
  roads: string[];
  popHistory: number[];
  arrivals: number[];
  departures: number[];
}

export interface HomeSale {
  day: number;
  price: number;
  /** The buyers' surname. */
  to: string;
}

/** A house or an apartment block. */
export interface Home {
  /** Its worth before the market, the air and the neighbours. */
  base: number;
  value: number;
  /** Let as flats: never sold or mortgaged. */
  apt: boolean;
  /** A family's surname, or the bank. */
  owner: string | null;
  mortgage: number;
  /** Emergency loans outstanding, and the day of the last. */
  loan: number;
  loanDay?: number;
  forSale: boolean;
  /** The last five. */
  sold: HomeSale[];
  /** Bad days toward a foreclosure. */
  missed: number;
  heat: "wood" | "electric";
  /** The air at the home, smoothed over days. */
  aqi?: number;
  /** Yesterday's firewood. */
  heatBill?: number;
  /** Boarded up after a flood. */
  boarded?: boolean;
  boardedDay?: number;
}

export interface HousingState {
  /** The level of home prices, 0.35 to 3, and its last 90 days. */
  index: number;
  hist: number[];
}

export interface HomeInfo extends Pick<Home, "value" | "mortgage" | "loan" | "owner" | "forSale" | "apt"> {
  /** Of the adults together; the income is a day's. */
  savings: number;
  income: number;
  members: number;
  lastSale: HomeSale | null;
}

export type FarmhandRole = "milker" | "field" | "seller";

/** `message` is a sentence for the player. */
export interface HandResult {
  ok: boolean;
  message: string;
}

/** A hired hand who is at work today. */
export interface CrewMember {
  /** The citizen's id. */
  cid: number;
  name: string;
  role: FarmhandRole;
  /** 0 to 1. */
  skill: number;
}

export interface Farmhand extends CrewMember {
  /** For a day. */
  wage: number;
  /** The chance of turning up when in the best of moods. */
  reliability: number;
  hiredDay: number;
  /** Paydays missed in a row. */
  unpaid: number;
  /** Turned up for work today. */
  present: boolean;
  /** Days worked, and units of work done in them. */
  days: number;
  work: number;
  /** The last day that the payroll has closed for this hand. */
  lastPayDay: number | null;
}

/** One night's wage, paid or not. */
export interface FarmhandReceipt {
  /** The day worked. */
  day: number;
  cid: number;
  name: string;
  owed: number;
  paid: boolean;
  gross: number;
  tax: number;
  net: number;
  grossPennies: number;
  taxPennies: number;
  netPennies: number;
}

export interface FarmhandQuit {
  day: number;
  name: string;
  /** A phrase that follows the name. */
  why: string;
}

export interface FarmhandApplicant {
  /** The citizen's id. */
  id: number;
  name: string;
  age: number;
  skill: number;
  /** The wage asked for a day. */
  ask: number;
  /** Days out of work. */
  days: number;
  mood: number;
}

export interface FarmhandView extends Farmhand {
  mood: number;
  /** The citizen's state, or "gone". */
  at: string;
}

export interface FarmhandsView {
  hands: readonly FarmhandView[];
  applicants: readonly FarmhandApplicant[];
  /** Paid at the last midnight, and since the start. */
  payrollToday: number;
  payrollTotal: number;
  /** Newest first. */
  quits: readonly FarmhandQuit[];
  receipts: readonly FarmhandReceipt[];
  /** A sentence on when and how wages are paid. */
  payTiming: string;
  /** The most hands that the farm can have. */
  max: number;
}
