// The record of the town's development: its lots and roads, who came and went, and what the lots ask of air and grid.

import type { BuildingStatus, GrowthSummary, LotState } from "../../api/growth";
import { lotDefs } from "../../core/valley/lots";

export interface GrowthRecords {
  growth: TownGrowth;
}

/** What a plant gives off in an hour; `co2` is in ppm, `co2t` in tonnes. */
export type LotEmission = Record<"x" | "z" | "pm" | "chem" | "co2" | "co2t" | "ch4", number>;

export interface TownGrowth {
  /** The road groups opened so far. */
  roads: string[];
  /** Every lot of the plan. A saved town may also hold lots that the plan no longer has. */
  lots: Record<string, LotState>;
  /** What the game was last told of each fixed building. */
  bstatus: Record<string, BuildingStatus>;
  /** By home id, days in a row without a resident. */
  vacantDays: Record<string, number>;
  /** Households turned away for want of a home; it fades. */
  pressure: number;
  /** 0 to 1.2. */
  attract: number;
  /** People on each of the last 28 days, and today. */
  arrivals: number[];
  departures: number[];
  arrivalsToday: number;
  departuresToday: number;
  /** The first day on which each may be tried again: `lotCooldown`, "civic:" and a use, or "recycling_bill". */
  cooldowns: Record<string, number>;
  /** The vegetation caps that building sites have lowered. */
  cleared: [cell: number, factor: number][];
  /** Today's industries and local firms, and the power that they draw. */
  sources: LotEmission[];
  extraMW: number;
  /** Yesterday's, and today's so far. */
  carTrips: number;
  carTripsToday: number;
  /** The player's daily spending on farm supplies, hardware, fuel and vehicles: smoothed, and today's. */
  farmSpend: number;
  farmSpendHardware: number;
  playerGas: number;
  playerCar: number;
  farmSpendToday: number;
  hardwareToday: number;
  gasToday: number;
  carToday: number;
  /** Businesses since the start. */
  opened: number;
  closed: number;
  /** The population of the last 90 days. */
  popHist: number[];
  usedNames: string[];
  /** Children of school age on the last 14 days, while there is no school. */
  kidsHist: number[];
  // From the first midnight on:
  summary?: GrowthSummary;
  /** What venues and public buildings add to the town's attractiveness. */
  amenity?: number;
  /** A recycling plant is open. */
  recyclingOn?: boolean;
  /** A second fire station is built. */
  fireDept?: boolean;
}

export function newGrowthState(): TownGrowth {
  // biome-ignore format: table
  return {
    roads: [], lots: Object.fromEntries(lotDefs.map(({ id }) => [id, emptyLot(id)])), bstatus: {}, vacantDays: {},
    pressure: 0, attract: 0.55, arrivals: [], departures: [], arrivalsToday: 0, departuresToday: 0,
    cooldowns: {}, cleared: [], sources: [], extraMW: 0, carTrips: 0, carTripsToday: 0,
    farmSpend: 0, farmSpendHardware: 0, playerGas: 0, playerCar: 0,
    farmSpendToday: 0, hardwareToday: 0, gasToday: 0, carToday: 0,
    opened: 0, closed: 0, popHist: [], usedNames: [], kidsHist: [],
  };
}

export function emptyLot(id: string): LotState {
  return { id, status: "empty", use: null, name: null, firmId: null, progress: 0, since: 1 };
}

/** The name of the cooldown that keeps one use off one lot. */
export function lotCooldown(lotId: string, use: string | null | undefined): string {
  return `${lotId}:${use}`;
}

export function isCoolingDown(growth: TownGrowth, name: string, day: number): boolean {
  return (growth.cooldowns[name] ?? 0) > day;
}
