// The town's economy as the game sees it: its market and contracts, its firms, its power and its figures.

import type { BusinessImpact, Firm, MacroCycle } from "./firms";
import type { ContractsApi, IntroOrderResult, TownMarketApi } from "./market";
import type { PowerState } from "./power";
import type { StatsSnapshot, TownStats } from "./stats";
import type { StaplesApi } from "./trade";

export interface SimEconomy {
  readonly market: MarketApi;
  readonly contracts: ContractsApi;
  /** Asks the grocer for her first small order, or tells what became of it. */
  offerIntroContract(): IntroOrderResult;
  /** Live, by place id. */
  readonly firms: Readonly<Record<string, Firm | undefined>>;
  /** Live. */
  readonly macro: Readonly<MacroCycle>;
  /** For a lot's use or a fixed building's id; null, and the empty line, for anything else. */
  impactOf(kind: string): BusinessImpact | null;
  impactLine(kind: string): string;
  /** Live. */
  readonly power: Readonly<PowerState>;
  /** Live. */
  readonly stats: Readonly<TownStats>;
  /** Live, oldest first. */
  readonly statsHistory: readonly StatsSnapshot[];
}

export interface MarketApi extends TownMarketApi, StaplesApi {}
