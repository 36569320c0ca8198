// The staples' record: a larder for every home, and the supermarket's book of the day. A book opens and closes within
// one midnight: the households buy into it, and the firms' settlement closes it. The meals of the day that follows
// are summed apart, and the next book takes them over.

import type { StapleAmounts, StapleDay } from "../../../api/trade";
import { stapleSupplier, zeroStaples } from "./staples";

export interface LocalMarketRecords {
  localMarket: LocalMarket;
}

/** Fractional units. */
export type Larder = StapleAmounts;
/** A set of ids in the form in which it is saved. */
export type IdMarks = Record<string, 1>;

export interface LocalMarket {
  version: number;
  supplier: { id: string; name: string };
  /** The day of the last closed book; 0 before the first. */
  lastDay: number;
  /** By home id; a citizen without a home has one under "c" and their own id. */
  larders: Record<string, Larder>;
  book: LocalMarketBook | null;
  /** Pennies of closed books that the supermarket's accounts have not taken yet. */
  pendingRevenue: number;
  pendingImport: number;
  /** The last closed days. */
  days: { day: number; revenuePennies: number; importPennies: number; spentPennies: number }[];
  lifeMeals: MealTally | null;
}

/** One day's meals so far: what they took from the larders, what they lacked, and where. */
export interface MealTally {
  day: number;
  consumption: StapleAmounts;
  unfed: StapleAmounts;
  missedHomes: IdMarks;
}

export interface LocalMarketBook extends StapleDay {
  day: number;
  phase: "open" | "closed";
  /** Its money is in the pending sums. */
  posted: boolean;
  /** Fixed at the opening. */
  retailPennies: StapleAmounts;
  wholesalePennies: StapleAmounts;
  /** What the homes lack for two days, its retail price and which homes; and what their meals lacked. */
  shortages: { units: StapleAmounts; pennies: number; homes: IdMarks; unfed: StapleAmounts };
  purchases: PurchaseLine[];
  /** Homes that have eaten their whole day at once, as they do in a town without the citizens' life clock. */
  eaten: IdMarks;
  /** Citizens who have shopped. */
  boughtBy: IdMarks;
  mealMissedHomes: IdMarks;
}

export interface PurchaseLine {
  id: string;
  day: number;
  citizenId: number;
  homeId: string;
  item: string;
  units: number;
  pennies: number;
}

export const closedDaysKept = 8;

export function newLocalMarket(): LocalMarket {
  // biome-ignore format: record
  return {
    version: 1, supplier: { ...stapleSupplier }, lastDay: 0, larders: {}, book: null,
    pendingRevenue: 0, pendingImport: 0, days: [], lifeMeals: null,
  };
}

export function newMealTally(day: number): MealTally {
  return { day, consumption: zeroStaples(), unfed: zeroStaples(), missedHomes: {} };
}

export function newStapleBook(day: number): LocalMarketBook {
  return {
    day,
    phase: "open",
    posted: false,
    closedShop: false,
    retailPennies: zeroStaples(),
    wholesalePennies: zeroStaples(),
    openingStock: zeroStaples(),
    closingStock: zeroStaples(),
    consumption: zeroStaples(),
    householdConsumption: zeroStaples(),
    spoilage: zeroStaples(),
    supply: zeroStaples(),
    supplyShort: zeroStaples(),
    shortages: { units: zeroStaples(), pennies: 0, homes: {}, unfed: zeroStaples() },
    externalAccounts: [],
    purchases: [],
    revenuePennies: 0,
    importPennies: 0,
    spentPennies: 0,
    importBudgetPennies: 0,
    eaten: {},
    boughtBy: {},
    mealMissedHomes: {},
  };
}

/** A home's larder, made empty when it has none. */
export function larderOf({ larders }: LocalMarket, homeId: string): Larder {
  if (!Object.hasOwn(larders, homeId)) larders[homeId] = zeroStaples();
  return larders[homeId];
}
