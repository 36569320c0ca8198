// The keys of the town's state that regional trade and the staples own.

import type { FreightRecords } from "./freight/freight-state";
import type { RegionalRecords } from "./regional/regional-state";
import type { RegionalContractRecords } from "./regional-contracts/contracts-state";
import type { LocalMarketRecords } from "./staples/local-market-state";
import type { TradeEffectsRecords } from "./trade-effects/trade-effects-state";

export interface TradeRecords
  extends LocalMarketRecords,
    RegionalRecords,
    FreightRecords,
    RegionalContractRecords,
    TradeEffectsRecords {}
