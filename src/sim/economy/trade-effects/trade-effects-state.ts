// What the supply of staples does to the town: a factor on four prices, the homes that went without, and the news.

import type {
  GoodsCounts,
  HouseholdSupply,
  ShipmentDelay,
  StapleGood,
  SupermarketReport,
  SupplierReport,
  SupplyEpisode,
  TradeDaySummary,
  TradePostRecord,
  TransportReport,
  TruckExhaustReport,
} from "../../../api/trade";
import { clamp, finiteOr, positivePart, roundTo } from "../../../core/math";
import { isRegionalGood, perGood } from "../regional/regional-nodes";
import type { IdMarks } from "../staples/local-market-state";

export interface TradeEffectsRecords {
  tradeEffects: TradeEffects;
}

export interface TradeEffects {
  version: number;
  /** The last day closed; 0 before the first. */
  settledDay: number;
  /** The day that `missedHomes` is of. */
  householdDay: number;
  /** They change at the close and hold all day. */
  factors: GoodsCounts;
  missedHomes: IdMarks;
  episode: SupplyEpisode;
  /** For how many days in a row each has held. */
  watch: Record<SupplyEpisode, number>;
  history: TradeDaySummary[];
  posts: TradePostRecord[];
  /** News that the daily step has yet to post. */
  pending: TradePost[];
  /** The valley legs whose exhaust is counted, as "shipment@day". */
  emitted: string[];
  last: TradeDayReport | null;
}

export interface TradePost {
  key: string;
  headline: string;
  body: string;
  severity: 1;
  /** Days. */
  cooldown: number;
}

export interface TradeDayReport extends HouseholdSupply {
  day: number;
  factors: GoodsCounts;
  goods: StapleGood[];
  delays: ShipmentDelay[];
  supplier: SupplierReport;
  firm: SupermarketReport;
  transport: TransportReport;
  emissions: TruckExhaustReport;
}

export const tradeHistoryCap = 90;
export const tradePostsCap = 40;
export const emittedKeysCap = 400;
export const watchDaysCap = 30;

/** With this share of a day's demand in hand, a good has its plain price. */
export const coverThreshold = 0.85;
/** The rise of a price at an empty shelf. */
const coverRiseMax = 0.28;
const tradeFactorCap = 1.28;
/** From this factor on a good counts as short. */
export const shortFactor = 1.06;

export function newTradeEffects(): TradeEffects {
  return {
    version: 1,
    settledDay: 0,
    householdDay: 0,
    factors: perGood(() => 1),
    missedHomes: {},
    episode: "calm",
    watch: { short: 0, fish: 0, calm: 0 },
    history: [],
    posts: [],
    pending: [],
    emitted: [],
    last: null,
  };
}

/** What the market multiplies a good's price by. The market opens before the supply has a record. */
export function tradeFactor(state: Partial<TradeEffectsRecords>, item: string): number {
  return state.tradeEffects && isRegionalGood(item) ? clampTradeFactor(state.tradeEffects.factors[item]) : 1;
}

export function clampTradeFactor(value: unknown): number {
  return roundTo(clamp(finiteOr(value, 1), 1, tradeFactorCap), 4);
}

/** `cover` is what there is over a day's demand. */
export function coverFactor(cover: number): number {
  if (!Number.isFinite(cover) || cover >= coverThreshold) return 1;
  return roundTo(1 + Math.min(1, (coverThreshold - positivePart(cover)) / coverThreshold) * coverRiseMax, 4);
}
