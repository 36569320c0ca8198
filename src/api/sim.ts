// The town simulation as the rest of the game sees it: its clock, what it can be asked, what the player's doings
// tell it, and the events it sends back. Records marked "live" are the town's own: read them, never write to them.

import type { Point } from "../core/geometry";
import type { SimTime } from "../core/time";
import type { CivicEvent, SimCivic } from "./civic";
import type { MineStatus, SimCoast } from "./coast";
import type { SimEconomy } from "./economy";
import type { FairEvent, SimFair } from "./fair";
import type { FamilyEvent, RomanceEvent, SimFamily } from "./family";
import type { SimFishery } from "./fishery";
import type { BuildingStatus, GrowthApi, LotStatus } from "./growth";
import type { LocalEconomyApi } from "./local-economy";
import type { ContractStatus, FarmContract } from "./market";
import type { EcologyView, HydroView, RegrowthView, TreesView, WildlifeView } from "./nature";
import type { NewsItem, SimNews } from "./news";
import type { OwnershipApi } from "./ownership";
import type { SimPeople } from "./people";
import type { ProjectStatus, SimPolitics } from "./politics";
import type { QuestEvent, SimTalk } from "./talk";
import type { SimTownLife } from "./town-life";
import type { TradeApi } from "./trade";
import type {
  AirSample,
  BackgroundAir,
  EmissionAmounts,
  Emitter,
  ForecastDay,
  GridInfo,
  GridView,
  WeatherCondition,
  WeatherView,
} from "./weather";
import type { SimWild } from "./wild";

export interface SimApi
  extends SimCore,
    SimEconomy,
    TradeApi,
    OwnershipApi,
    SimEnvironment,
    SimPeople,
    SimTownLife,
    SimFair,
    SimFamily,
    SimTalk,
    SimPolitics,
    SimCivic,
    GrowthApi,
    LocalEconomyApi,
    SimCoast,
    SimFishery,
    SimNews,
    SimWild {}

/** The clock, the player and the events. */
export interface SimCore {
  readonly seed: number;
  /** The time now, to the second. */
  readonly time: Readonly<SimTime>;
  /**
   * Advances the town by game hours, at most 400 days. Listeners are called on the way. `pause` is asked now and then
   * in a long tick: when it answers true, the clock stands still until the next call, which goes on with that tick.
   * Whatever changes the town, or saves it, finishes the tick first.
   */
  step(hours: number, pause?: () => boolean): void;
  /** Advances to the next time that the clock shows this hour; a whole day when it shows it now. */
  skipTo(hourOfDay: number): void;

  /** Live, and the one record that the game may write to: it books its own fees and bonuses here. */
  readonly player: SimPlayer;
  reportFarm(report: Partial<FarmReport>): void;
  report(event: PlayerEvent): void;
  /** Gives off the amounts at a point for some game hours (1 unless given, 0.05 to 72). */
  addEmission(x: number, z: number, amounts: EmissionAmounts, hours?: number): void;

  /** Adds a listener after the others and returns it. */
  on<Name extends keyof SimEvents>(event: Name, listener: SimListener<Name>): SimListener<Name>;
  off<Name extends keyof SimEvents>(event: Name, listener: SimListener<Name>): void;
  /** The whole town as plain data. Call it between steps, never from a listener. */
  serialize(): SavedSim;
  /** The same as JSON, for an autosave: the town is only copied at once, and written as the pieces are read. */
  snapshot(): Iterable<string>;
  /** Does in short steps what would take `snapshot` longest. It is of use until the town's next change. */
  writeAhead(): Iterator<void>;
  /**
   * Runs the next days on a copy of the town, in small steps, and answers the copy after each. Nothing comes of it but
   * code that is ready for play.
   */
  rehearse(): IterableIterator<SimApi>;
}

/** Weather, air, water and what lives on them. */
export interface SimEnvironment {
  /** One record, refreshed by every read. */
  readonly weather: WeatherView;
  /** Today and tomorrow. */
  forecast(): [ForecastDay, ForecastDay];
  /** The air at a point, written into `out` when that is given. */
  sampleAir(x: number, z: number, out?: AirSample): AirSample;
  /** An overlay by its name in `gridNames`, or null for any other name. */
  grid(name: string): GridView | null;
  readonly gridNames: readonly GridInfo[];
  emitters(): Emitter[];
  /** Live. */
  readonly atmosphere: Readonly<BackgroundAir>;
  readonly hydro: HydroView;
  readonly ecology: EcologyView;
  readonly wildlife: WildlifeView;
  readonly trees: TreesView;
  regrowth(): RegrowthView;
  /** What people call the place around a point, such as "the north woods". */
  placeName(x: number, z: number): string;
}

/** The town's save form. Only the sim knows what is in it. */
export type SavedSim = Record<string, unknown>;

/** What the sim is told of the generated world. It has a fallback for everything. */
export interface TerrainInfo {
  /** The surface height of a column. */
  heightAt?(x: number, z: number): number;
  /** Whether a column's surface is water. */
  isWater?(x: number, z: number): boolean;
  /** Trees in each of the 64 by 64 cells of 16 m. */
  census?: ArrayLike<number>;
  /** The cell of each loggable tree: those of the valley, then of the hills, then of the ridge. */
  logCells?: ArrayLike<number>;
  /** Where the valley's and the hills' trees end in `logCells`. */
  logSplit?: number;
  logHillsEnd?: number;
  W?: number;
  D?: number;
  SEA?: number;
}

/** The player as the town knows them. */
export interface SimPlayer {
  /** Dollars, held to cents. */
  money: number;
  debt: number;
  /** 0 to 100. */
  reputation: number;
  health: number;
  name: string;
  /** -1 green to 1 growth. */
  advocacy: number;
  /** By civic action, the total game hours from which it may be taken again. */
  cooldowns: Record<string, number>;
  /** Backs the mayor (1), the challenger (-1) or nobody in the coming election. */
  endorse: number;
  /** Pollution complaints filed, and open days held. */
  complaints?: number;
  openDays?: number;
  /** Things crafted in all. */
  crafted?: number;
  /** Units sold to the town in all. */
  soldUnits?: number;
  isMayor?: boolean;
}

/** What the farm tells the town every hour. */
export interface FarmReport {
  cows: number;
  cowsFed: number;
  cropTiles: number;
  cropsByType: Readonly<Record<string, number>>;
  /** Trees that the player has planted. */
  trees: number;
  tilled: number;
  sprinklers: number;
  /** Since the last report. */
  waterUsed: number;
  fertilizerUsed: number;
  pastureCenter: Readonly<Point>;
  fieldCenter: Readonly<Point>;
}

/** Something that the player did. Without a position it happened on the farm's field. */
export type PlayerEvent = { x?: number; z?: number } & (
  | { type: "deer_crops"; qty?: number }
  | { type: "tree_planted" | "cow_bought" | "cow_sold" | "burn" }
  | { type: "tree_cut"; stump?: boolean; logIdx?: number | null }
  | { type: "harvest"; crop?: string; qty?: number }
  | { type: "gift"; citizenId: number; item: string; qty?: number }
  | { type: "mined"; block?: string; item?: string; qty?: number }
  | { type: "fish_caught"; weight?: number }
  | { type: "death"; cause?: string | null }
  | { type: "craft"; item?: string; qty?: number }
);

/** Every event that the town sends, with what it carries. */
export interface SimEvents {
  /** 600 times an hour, and once more with `hourly` set after each of the town's hourly steps. */
  farmclock: { totalHours: number; hourly: boolean };
  /** The new day, after the town's daily step. */
  day: { day: number };
  weather: { condition: WeatherCondition; prev: WeatherCondition };
  /** A lot or a fixed building changed its status. */
  lot: { id: string; status: LotStatus | BuildingStatus; use: string | null; name: string | null };
  roads: { groups: string[] };
  mine: { stage: number; status: MineStatus };
  westridge: { stage: number; status: string };
  contract: { contract: FarmContract; status: ContractStatus };
  project: { id: string; status: ProjectStatus };
  /** Of the pages on one subject (`core/news-subjects.ts`) only the newest is kept. */
  news: NewsItem & { subject?: string };
  /** What the pages on a subject tell of no longer stands. */
  news_over: { subject: string };
  civic: CivicEvent;
  villain: { kind: "gone"; key: string; name: string };
  romance: RomanceEvent;
  family: FamilyEvent;
  /** The river flooded; `sev` is 0 to 1. */
  flood: { sev: number; day: number; homes: number; firms: number };
  /** The autumn fair was judged. */
  fair: FairEvent;
  /** A hand left; `why` is a phrase that follows the name. */
  farmhand: { name: string; why: string };
  farmhand_unpaid: { names: string[]; owed: number };
  quest: QuestEvent;
  /** A fishing tournament has ended; `place` is 0 when the player was not in it. */
  tournament: { id: string; place: number; prize: number };
  wild: { kind: "calf" | "blowout" } | { kind: "dam"; dam: number } | { kind: "draw"; won: boolean };
}

export type SimListener<Name extends keyof SimEvents> = (payload: SimEvents[Name]) => void;
