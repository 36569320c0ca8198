// The town's fish as the angler sees them: stocks, waters, records and derbies, and what an angler can tell the town.
// Weights are pounds and lengths inches.

import type { Derby } from "../core/fish/derbies";
import type { LicenseKind } from "../core/fish/gear";
import type { FishForSale } from "../core/fish/sale";
import type { FishGuild } from "../core/fish/species-types";
import type { FisheryBody, WaterEnv, WaterKind } from "../core/fish/waters";

export interface SimFishery {
  /** Its records, stocks and logs are live. */
  readonly fishery: FisheryView;
  /** Every operation pays or charges the player itself. None throws: what is missing or malformed has a fallback. */
  fish<Op extends keyof FishOps>(op: Op, args?: FishOps[Op]["args"]): FishOps[Op]["result"];
}

export interface FishOps {
  catch: { args: LandedFish; result: CatchResult };
  /** Pays for tackle or gear; the caller hands it over. */
  buy: { args: { cost?: number; item?: string }; result: FishReply };
  license: { args: { kind?: string }; result: FishReply };
  /** The game warden asks for the licence of the water that is being fished. */
  warden: { args: { salt?: boolean }; result: WardenReply };
  sell: { args: FishSale; result: FishSaleResult };
  /** Signs up for a derby. */
  register: { args: { id?: string }; result: FishReply };
  /** Tells the fishery what the world is like. */
  world: { args: { hasSea?: boolean }; result: FishReply };
  /** A piece of junk was fished out. */
  junk: { args: { water?: string }; result: FishReply };
  /** Adds to a water's trout; 0.2 unless given. */
  stock: { args: { water?: string; amount?: number }; result: FishReply };
}

export interface FishReply {
  ok: boolean;
  /** A sentence for the player. */
  msg?: string;
}

export interface WardenReply extends FishReply {
  warn?: boolean;
  /** Dollars. */
  fine?: number;
}

export interface LandedFish {
  species?: string;
  /** A legend's id, in place of a species. */
  legend?: string | null;
  w?: number;
  len?: number;
  water?: string;
  /** What the news calls the spot. */
  waterLabel?: string;
  kept?: boolean;
  /** A fish that was let go counts for the weight record only when it was weighed. */
  weighed?: boolean;
  /** It was caught at the warm outfall. */
  outfall?: boolean;
}

export interface CatchResult {
  /** It set the weight record, and the record that it broke. */
  townRecord: boolean;
  prev: FishRecord | null;
  lenRecord: boolean;
  prevLen?: Pick<FishRecord, "len" | "who" | "year" | "player">;
  /** Where the player stands now, when it counted for a derby. */
  tourney: { score: number; place: number } | null;
  /** Dollars. */
  bounty: number;
  /** It counted as proof in the campaign about the outfall. */
  proof?: boolean;
}

export interface FishSale {
  fish?: readonly FishForSale[];
  /** The restaurant, a business on a lot, or the market. */
  buyer?: "kettle" | "lot" | "market";
  /** That business's factor on the price, and its firm's id. */
  mul?: number;
  firm?: string;
}

export interface FishSaleResult {
  /** At least one fish was bought. */
  ok: boolean;
  /** Dollars. */
  total: number;
  /** Fish bought, and fish refused. */
  n: number;
  refused: number;
}

export type PerBody<Value> = Record<FisheryBody, Value>;
export type GuildStocks = Record<FishGuild, number>;

export interface FishRecord {
  w: number;
  len: number;
  who: string;
  /** A calendar year for an old-timer; "Year 3" for the player. */
  year: number | string;
  player: boolean;
  /** The day of the player's catch. */
  day?: number;
}

/** Snakeheads have been let loose in a water. */
export interface Invasion {
  body: "lake" | "pond";
  /** 0 to 1. */
  level: number;
  /** The day that it began. */
  day: number;
  caught: number;
}

/** A water's mean health over one season. */
export interface SeasonHealth {
  /** Four times the year, plus the season. */
  k: number;
  y: number;
  s: number;
  /** 0 to 1, and the days that it covers. */
  h: number;
  n: number;
}

export interface WaterConditions extends Record<WaterKind, WaterEnv> {
  /** The town lake's levels. */
  trash: number;
  mercury: number;
  lakeChem: number;
  algae: number;
  /** Degrees that the outfall adds to the lake, and the data hall to the mountain creek. */
  outfallWarm: number;
  tamarackWarm: number;
  /** How much of the dam stands, 0 to 1. */
  beaverDam: number;
  /** What seeps from the old mine into the uplands. */
  leach: number;
}

/** What the town keeps of its fish and shows as it is. */
export interface FisheryFacts {
  /** Shares of a healthy population, 0.02 to 1.6, and what each water could carry at the last midnight. */
  stock: PerBody<GuildStocks>;
  K: PerBody<GuildStocks>;
  /** How big the fish run, 0.55 to 1.15. */
  size: PerBody<number>;
  /** Its fish are not to be eaten before this day. */
  advisory: PerBody<number>;
  /** Clean days in a row; counted for the creek and the lake. */
  cleanDays: PerBody<number>;
  /** The valley's lakes are frozen, and the one in the mountains. */
  ice: boolean;
  iceTamarack: boolean;
  /** By species id: the heaviest, and the longest where the player has set one. */
  records: Record<string, FishRecord | undefined>;
  lenRecords: Record<string, FishRecord | undefined>;
  /** The day on which each was landed, by its id. */
  legends: Record<string, number | undefined>;
  /** The year for which the player holds each. */
  license: Record<LicenseKind, number>;
  stats: { caught: number; released: number };
  /** Dollars. */
  sold: { total: number; today: number };
  invasion: Invasion | null;
  /** The last 40 seasons, and today's health, 0 to 1. */
  healthLog: Partial<Record<WaterKind, SeasonHealth[]>>;
  healthNow: Partial<Record<WaterKind, number>>;
}

export interface FisheryView extends Readonly<FisheryFacts> {
  year: number;
  hasSea: boolean;
  env: WaterConditions;
  /** When trout were last stocked. */
  stocked: { year: number; day: number } | null;
  /** Dollars paid in all, and the goldfish that still earn one today. */
  bounty: { paid: number; goldfishLeft: number };
  /** Today's derby, the year's derbies with the soonest first, and the last 30 with the newest first. */
  active: ActiveDerbyView | null;
  upcoming: UpcomingDerby[];
  history: readonly DerbyResult[];
}

export interface Standing {
  name: string;
  /** Pounds, inches or species, as the derby counts. */
  score: number;
  npc?: true;
  you?: true;
}

export interface ActiveDerbyView {
  id: string;
  name: string;
  entered: boolean;
  score: number;
  /** The first ten. */
  standings: Standing[];
  /** The player's; 0 when not entered. */
  place: number;
  /** One can still sign up; catches count now. */
  open: boolean;
  live: boolean;
  /** Its rule as a sentence. */
  format: string;
  t: Derby;
}

export interface UpcomingDerby extends Pick<Derby, "id" | "name" | "fee" | "purse" | "water" | "sponsor"> {
  inDays: number;
  registered: boolean;
  /** Its rule as a sentence. */
  format: string;
}

export interface DerbyResult {
  id: string;
  name: string;
  day: number;
  winner: string;
  score: number;
  /** The player's place, score and winnings. */
  entered: boolean;
  place: number | null;
  yours: number;
  prize: number;
  /** The first five. */
  top: Standing[];
  /** The biggest fish; `len` says that `v` is a length. */
  big: { name: string; v: number; len: boolean } | null;
}
