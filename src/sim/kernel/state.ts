// The whole town as one plain record: numbers, texts, lists, records and float grids, tied together by ids alone.
// Each module owns a few keys and declares their types in a leaf file of its own. Whatever stands here is saved.

import type { SimPlayer } from "../../api/sim";
import { makeRng, type Rng } from "../../core/rng";
import type { CitizenRecords } from "../common/citizens-state";
import type { GrowthRecords } from "../common/growth-state";
import type { LocalEconomyRecords } from "../common/local-state";
import type { PoliticsRecords } from "../common/politics-state";
import type { QuestRecords } from "../common/quest-state";
import type { ContractRecords } from "../economy/contracts/contract-state";
import type { EconRecords } from "../economy/events/econ-state";
import type { FarmhandRecords } from "../economy/farmhands/farmhands-state";
import type { FirmRecords } from "../economy/firms/firm-state";
import type { HomeRecords } from "../economy/homes/homes-state";
import type { MarketRecords } from "../economy/market/market-state";
import type { MineRecords } from "../economy/mine/mine-state";
import type { OwnershipRecords } from "../economy/ownership/ownership-state";
import type { PowerRecords } from "../economy/power/power-state";
import type { TradeRecords } from "../economy/trade-records";
import type { TrashRecords } from "../economy/waste/trash-state";
import type { FarmDay, FarmRecord } from "../farm/farm-state";
import type { AirGrids, AtmosphereState, EmissionInputs } from "../nature/air/air-state";
import type { EcologyState } from "../nature/ecology/ecology-state";
import type { FisheryRecords } from "../nature/fishery/fishery-state";
import type { HydroState } from "../nature/lake/lake-state";
import type { SeaRecords } from "../nature/sea/sea-state";
import type { TreeCensus } from "../nature/trees/census-state";
import type { WeatherState } from "../nature/weather/weather-state";
import type { WildlifeState } from "../nature/wildlife/wildlife-state";
import type { ChatterRecords } from "../people/chatter/chatter-state";
import type { PeopleRecords } from "../people/demography/people-state";
import type { FairRecords } from "../people/fair/fair-state";
import type { RegularsRecords } from "../people/regulars/regulars-state";
import type { SocialRecords } from "../people/social/social-state";
import type { NewsRecords } from "../politics/news/news-state";
import type { StatsRecords } from "../stats/stats-state";
import type { WildRecords } from "../wild/wild-state";

export const simStateVersion = 2;

/** Game hours in a tick. */
export const tickHours = 0.25;
export const ticksPerHour = 1 / tickHours;

export interface SimState
  extends ValleyState,
    TradeRecords,
    OwnershipRecords,
    StatsRecords,
    PowerRecords,
    MarketRecords,
    ContractRecords,
    FirmRecords,
    GrowthRecords,
    HomeRecords,
    FarmhandRecords,
    LocalEconomyRecords,
    EconRecords,
    SeaRecords,
    FisheryRecords,
    TrashRecords,
    MineRecords,
    PoliticsRecords,
    NewsRecords,
    WildRecords,
    RegularsRecords,
    QuestRecords,
    CitizenRecords,
    SocialRecords,
    ChatterRecords,
    PeopleRecords,
    FairRecords {}

/** What is there before the town is: nature, the farm and the player. */
export interface ValleyState extends SimStateHeader {
  player: SimPlayer;
  grids: AirGrids;
  atm: AtmosphereState;
  weather: WeatherState;
  hydro: HydroState;
  eco: EcologyState;
  emis: EmissionInputs;
  wildlife: WildlifeState;
  trees: TreeCensus;
  farm: FarmRecord;
  farmToday: FarmDay;
  farmYesterday: FarmDay | null;
  /** Methane above the background over the pasture at the last farm report, in ppm. */
  farmCH4: number;
  /** What today adds to everybody's mood, and the days left of a lift in it. */
  moodShock: number;
  moodBoostDays: number;
}

export interface SimStateHeader {
  version: number;
  seed: number;
  /** Ticks run so far: the clock that every module reads. */
  tick: number;
  /** The fine clock in game hours, which the game reads. It is less than one tick ahead of `tick`. */
  t: number;
  /** The generators' states when the town was founded or last saved. */
  rng: GeneratorStates;
}

export type GeneratorStates = Record<"w" | "e" | "n", number>;

/** Three streams, so that one more line of news does not change the weather. */
export interface SimGenerators {
  /** Weather and environment. */
  rngW: Rng;
  /** Economy and population. */
  rngE: Rng;
  /** News and the choice of lines. */
  rngN: Rng;
}

export function newSimState(seed: number): { header: SimStateHeader; generators: SimGenerators } {
  const generators = makeGenerators({ w: seed * 7919 + 1, e: seed * 104729 + 7, n: seed * 1299709 + 13 });
  return { header: { version: simStateVersion, seed, tick: 0, t: 0, rng: generatorStates(generators) }, generators };
}

export function makeGenerators({ w, e, n }: GeneratorStates): SimGenerators {
  return { rngW: makeRng(w), rngE: makeRng(e), rngN: makeRng(n) };
}

export function generatorStates({ rngW, rngE, rngN }: SimGenerators): GeneratorStates {
  return { w: rngW.state(), e: rngE.state(), n: rngN.state() };
}
