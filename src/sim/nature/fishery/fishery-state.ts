// The town's record of its fish: what each water holds, the anglers' records and licences, and the derbies.

import type { DerbyResult, FisheryFacts, FishRecord, GuildStocks, PerBody } from "../../../api/fishery";
import { fishLengthFromWeight } from "../../../core/fish/measures";
import { oldTimerNames } from "../../../core/fish/old-timers";
import { type FishSpecies, fishSpecies } from "../../../core/fish/species";
import { cellHash } from "../../../core/hash";
import { clamp, finiteOr, roundTo } from "../../../core/math";

export interface FisheryRecords {
  fishery: FisheryState;
}

export interface FisheryState extends FisheryFacts {
  v: number;
  /** Pounds of fish kept today. */
  kept: PerBody<number>;
  /** The smoothed air temperature that the ice follows; known from the first midnight on. */
  air?: number;
  /** The last year in which the town decided on trout, and when it last stocked them. */
  stockedYear: number;
  stocked?: { year: number; day: number };
  /** Dollars collected since then. */
  licenseFees: number;
  /** The warden has let the player off once. */
  warned: boolean;
  /** Fish that the restaurant has bought and not yet served. */
  kettle: { fish: number; lb: number };
  tourn: Tournaments;
  /** Spectators at today's derby. */
  visitors: number;
  /** Invasions so far, and the day on which the last one ended. */
  invasions: number;
  lastInvasion?: number;
  /** Dollars paid in all, and the goldfish paid for on `day`. */
  bounty: { paid: number; day: number; today: number };
  /** How hard the boats fish the sea, 0 to 0.6. */
  fleetPressure?: number;
  /** The world has a coast. */
  hasSea?: boolean;
}

export interface Tournaments {
  /** The derbies that the player has paid for in advance. */
  registered: Record<string, boolean | undefined>;
  active: Tournament | null;
  /** Newest first. */
  history: DerbyResult[];
  /** By derby, year and season. */
  announced: Record<string, boolean | undefined>;
}

/** Today's derby. */
export interface Tournament {
  id: string;
  day: number;
  field: Entrant[];
  player: DerbyEntry;
}

export interface Angler {
  name: string;
  /** Set for one of the townspeople. */
  cid?: number;
  /** 0 to 1. */
  skill: number;
}

export interface Entrant extends Angler {
  /** The score at the weigh-in, and how late in the day it is made. */
  final: number;
  shape: number;
  /** The biggest fish of a bag. */
  biggest?: number;
}

/** The player's part in a derby. */
export interface DerbyEntry {
  entered: boolean;
  score: number;
  fish: { w: number; len: number; sp: string }[];
  species: Record<string, number>;
}

/** The bounds of a stock. No guild ever dies out. */
export const leastStock = 0.02;
export const mostStock = 1.6;

export const goldfishBountiesADay = 10;

export function makeFishery(): FisheryState {
  const healthy = (): GuildStocks => ({ cold: 1, general: 1, tolerant: 1, marine: 1 });
  return {
    v: 1,
    stock: perBody(healthy),
    K: perBody(healthy),
    size: perBody(() => 1),
    kept: perBody(() => 0),
    advisory: perBody(() => 0),
    cleanDays: perBody(() => 0),
    ice: false,
    iceTamarack: false,
    records: Object.fromEntries(fishSpecies.map((species, index) => [species.id, oldTimerRecord(species, index)])),
    lenRecords: {},
    legends: {},
    stockedYear: 0,
    license: { fresh: 0, salt: 0 },
    licenseFees: 0,
    warned: false,
    kettle: { fish: 0, lb: 0 },
    sold: { total: 0, today: 0 },
    tourn: { registered: {}, active: null, history: [], announced: {} },
    stats: { caught: 0, released: 0 },
    visitors: 0,
    invasion: null,
    invasions: 0,
    bounty: { paid: 0, day: -1, today: 0 },
    healthLog: {},
    healthNow: {},
  };
}

function perBody<Value>(make: () => Value): PerBody<Value> {
  // biome-ignore format: table
  return {
    pond: make(), lake: make(), river: make(), creek: make(), alpine: make(), mtcreek: make(), beaver: make(),
    sea: make(),
  };
}

/** The same in every town. */
function oldTimerRecord(species: FishSpecies, index: number): FishRecord {
  const w = roundTo(species.w[2] * (0.5 + 0.28 * cellHash(index, 17, 4242)), 2);
  return {
    w,
    len: fishLengthFromWeight(species, w),
    who: oldTimerNames[Math.floor(cellHash(index, 31, 4242) * oldTimerNames.length)],
    year: 1952 + Math.floor(cellHash(index, 5, 4242) * 72),
    player: false,
  };
}

/** A cost, weight or length as reported: 0 when it is negative or no finite number. The cap keeps every sum finite. */
export function soundAmount(reported: unknown): number {
  return clamp(finiteOr(reported), 0, Number.MAX_SAFE_INTEGER);
}
