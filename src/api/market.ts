// The town's market and its board of farm contracts. Money is dollars, held to cents.

import type { InputCategory } from "../core/items/good-def";

/** A refusal's `reason` is a sentence for the player, and a refusal changes nothing. */
export type SellResult =
  | { ok: true; money: number; price: number; buyer?: string; buyerId?: string }
  | { ok: false; money: 0; reason: string };
export type BuyResult = { ok: true; cost: number } | { ok: false; cost: number; reason: string };
export type DisposeResult = { ok: true; fee: number; hauler: string } | { ok: false; reason: string };

/** Every trade pays or charges the player itself; the caller only moves the goods. */
export interface TownMarketApi {
  /** The price of one unit now; 0 for a good that has none. */
  price(item: string): number;
  /** The change since the day before, as a fraction. */
  trend(item: string): number;
  /** Up to 60 closing prices, oldest first. */
  history(item: string): number[];
  sell(item: string, qty: number): SellResult;
  /** Pays a hauler to take junk away. */
  dispose(item: string, qty: number): DisposeResult;
  buy(item: string, qty: number): BuyResult;
  /** What the shop sells. */
  readonly catalog: readonly ShopEntry[];
  readonly produce: readonly GoodEntry[];
  /** Everything else that the player may sell, but for raw resources. */
  readonly crafted: readonly CraftedEntry[];
  /** The market's name of a good, or the key itself. */
  label(item: string): string;
  /** Price levels; 1 at the start. */
  readonly foodIndex: number;
  readonly cpi: number;
  /** Live: up to 90 days, oldest first. */
  readonly cpiHistory: readonly number[];
}

export interface ShopEntry {
  item: string;
  label: string;
  desc: string;
  category: InputCategory;
}

export interface GoodEntry {
  item: string;
  label: string;
  unit: string;
}

export interface CraftedEntry extends Omit<GoodEntry, "unit"> {
  /** Supplies that are taken back have none. */
  unit: string | undefined;
  /** The business that buys it now. */
  buyer: string | null;
  price: number;
  /** For junk that nobody buys: the fee for a unit, and who takes it. */
  trash: { fee: number; hauler: string } | null;
}

export type ContractKind = "deliver" | "plant_trees" | "reduce_herd" | "no_burn";
export type ContractStanding = "available" | "active" | "completed" | "failed" | "abandoned" | "expired";
/** What has just happened to a contract. */
export type ContractStatus = "offered" | "accepted" | "abandoned" | "completed" | "failed" | "expired";

export interface FarmContract {
  id: string;
  status: ContractStanding;
  kind: ContractKind;
  title: string;
  desc: string;
  /** Who pays: the name as shown, and a firm's id or "gov". */
  sponsor: string;
  sponsorId: string;
  offeredDay: number;
  /** The last day on which it may be accepted. */
  expiresDay: number;
  acceptedDay: number | null;
  /** It fails when this day has passed. */
  deadlineDay: number;
  /** What a delivery is of. */
  item: string | null;
  /** Units, trees, the limit of the herd, or the days without burning. */
  qty: number;
  /** Units, trees or days. */
  required: number;
  progress: number;
  /** Whole dollars. */
  reward: number;
  penalty: number;
  /** The most cows allowed, and the total game hour until which more are tolerated. */
  maxCows?: number;
  graceUntil?: number;
  /** Only on the grocer's first order: its mark, the days that its crop should need, and the day it was done. */
  provenance?: string;
  growthDays?: number;
  completedDay?: number;
}

/** What became of the grocer's first order. */
export interface IntroOrderState {
  contractId: string;
  completedId: string | null;
  completedDay: number | null;
  /** A copy, which outlives the history. */
  completedContract?: FarmContract;
  lastStatus: ContractStanding;
}

export type IntroOrderResult =
  | { ok: true; status: "offered" | "available" | "active"; contract: FarmContract }
  | { ok: true; status: "completed"; contract: FarmContract | null }
  | { ok: false; status: "deferred"; contract: null; reason: string };
export type AcceptResult = { ok: true } | { ok: false; reason: string };
export type AbandonResult = { ok: true; penalty: number } | { ok: false; reason: string };

/** The lists are live, oldest first. */
export interface ContractsApi {
  /** At most five offers. */
  readonly available: readonly FarmContract[];
  /** Those that the player has taken on; at most four. */
  readonly active: readonly FarmContract[];
  /** The last 40 that ended. */
  readonly history: readonly FarmContract[];
  /** Null until the first order is asked for. */
  readonly intro: Readonly<IntroOrderState> | null;
  accept(id: string): AcceptResult;
  abandon(id: string): AbandonResult;
}
