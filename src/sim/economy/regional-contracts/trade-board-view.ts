// What the trade board shows: the towns' terms, the player's contracts, and what waits at the broker.

import type {
  ContractView,
  RegionalContract,
  RegionalTradeView,
  Staple,
  TradeOffer,
  TradeTown,
} from "../../../api/trade";
import { jsonCopy } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import { carrierFor, loadingHours } from "../freight/carriers";
import { quoteRegional } from "../regional/quotes";
import { regionalNodes } from "../regional/regional-nodes";
import { larderStaples } from "../staples/staples";
import { contractTowns, isLiveShipment, regionalContractLimits } from "./contracts-state";
import { laneBlockCause } from "./lanes";

/**
 * Gathers what the board shows at this hour from the state, the one-unit quotes and the freight
 * carriers, and changes no stock or money itself. The offers pair each contract town with each
 * larder staple. A contract gets its shipments' arrival hours worked out at the time of asking.
 * Whether a lane is blocked comes from the same check for offers and shipments.
 */
export function regionalTradeView(ctx: SimContext): RegionalTradeView {
  const { opSeq, broker, history, orders } = ctx.S.regionalContracts;
  return jsonCopy({
    now: ctx.time().totalHours,
    nextRequestId: `valley-ui-${opSeq}`,
    broker,
    history,
    limits: regionalContractLimits,
    offers: contractTowns.flatMap((town) => larderStaples.map((item) => tradeOffer(ctx, town, item))),
    orders: orders.map((contract) => contractView(ctx, contract)),
  });
}

/**
 * Both quotes are for one unit, so `buyOK` and `sellOK` say nothing of a larger quantity. A closed
 * town is refused before its prices are looked up, so both prices then show as 0.
 */
function tradeOffer(ctx: SimContext, nodeId: TradeTown, item: Staple): TradeOffer {
  const buy = quoteRegional(ctx, nodeId, item, 1, "buy");
  const sell = quoteRegional(ctx, nodeId, item, 1, "sell");
  const { name: carrierName, offmapHours, feeBase, feeUnit } = carrierFor(nodeId);
  return {
    nodeId,
    name: regionalNodes[nodeId].description.name,
    item,
    stock: ctx.S.regional.nodes[nodeId].stock[item],
    askPennies: buy.unitPennies,
    buyOK: buy.ok,
    buyCause: buy.reason,
    bidPennies: sell.unitPennies,
    sellOK: sell.ok,
    sellCause: sell.reason,
    cause: laneBlockCause(ctx.S, nodeId),
    carrierName,
    travelHours: offmapHours + loadingHours,
    feeBase,
    feeUnit,
  };
}

function contractView(ctx: SimContext, contract: RegionalContract): ContractView {
  const routeCause = laneBlockCause(ctx.S, contract.nodeId);
  const shipments = contract.shipments.map((shipment) => {
    // An arrival hour needs a picked, live shipment on an open lane. At hour 100 with 6 hours
    // remaining it is 106; while the lane is blocked it is null.
    const rolling = shipment.picked && isLiveShipment(shipment) && routeCause === null;
    return { ...shipment, etaAt: rolling ? ctx.time().totalHours + shipment.remainingHours : null, routeCause };
  });
  return { ...contract, shipments };
}
