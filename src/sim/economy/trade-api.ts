// What the game asks of the regional market, its freight, the broker and the trade report.

import type { TradeApi } from "../../api/trade";
import type { SimContext } from "../kernel/context";
import { dispatchFreight } from "./freight/dispatch";
import { freightView } from "./freight/freight-view";
import { cancelRegionalOrder, placeRegionalOrder } from "./regional/orders";
import { quoteRegional } from "./regional/quotes";
import { regionalView } from "./regional/regional-view";
import { setRouteBlock } from "./regional-contracts/lanes";
import {
  cancelRegionalContract,
  collectBroker,
  reserveRegionalContract,
  shipRegionalContract,
} from "./regional-contracts/requests";
import { regionalTradeView } from "./regional-contracts/trade-board-view";
import { tradeEffectsView } from "./trade-effects/trade-report-view";

/**
 * Gathers the regional market, freight, the broker's contracts and the trade report into one
 * object for the game. It holds no rules of its own: each entry passes its arguments, with the
 * shared context or the regional state, to the function that does the work. Reads without
 * arguments go through views.keep, and requests that act on the town go through views.operation,
 * so a new entry has to be put on the right side of that line.
 */
export function makeTradeApi(ctx: SimContext): TradeApi {
  const { S: state, views } = ctx;
  return {
    regional: {
      view: views.keep(() => regionalView(state.regional)),
      // A quote depends on its arguments, so it is worked out on each call and bypasses both
      // wrappers.
      quote: (nodeId, item, qty, direction) => quoteRegional(ctx, nodeId, item, qty, direction),
      order: views.operation((request) => placeRegionalOrder(ctx, request)),
      cancel: views.operation((orderId) => cancelRegionalOrder(ctx, orderId)),
    },
    freight: {
      view: views.keep(() => freightView(ctx)),
      dispatch: views.operation((orderId) => dispatchFreight(ctx, orderId)),
    },
    regionalTrade: {
      view: views.keep(() => regionalTradeView(ctx)),
      reserve: views.operation((request, adapter) => reserveRegionalContract(ctx, request, adapter)),
      ship: views.operation((contractId, request, adapter) => shipRegionalContract(ctx, contractId, request, adapter)),
      cancel: views.operation((contractId) => cancelRegionalContract(ctx, contractId)),
      collect: views.operation((request, adapter) => collectBroker(ctx, request, adapter)),
      setRoute: views.operation((town, blocked, reason) => setRouteBlock(ctx, town, blocked, reason)),
    },
    tradeEffects: { view: views.keep(() => tradeEffectsView(ctx)) },
  };
}
