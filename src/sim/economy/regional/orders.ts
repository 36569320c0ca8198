// Placing and cancelling an order between two nodes. Freight carries it, and pays its escrow out at the pickup.

import type {
  CancelResult,
  OrderRequest,
  OrderResult,
  OrderStatus,
  OrderView,
  RegionalGood,
  StockHold,
  TradeNodeId,
} from "../../../api/trade";
import { fieldsOf, jsonCopy } from "../../../core/json";
import { isWholeBetween } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cancelShipmentFor } from "../freight/dispatch";
import { availableUnits, stockSources } from "./quotes";
import { isRegionalGood, isTradeNodeId, maxTradeUnits, regionalNodes } from "./regional-nodes";
import type { RegionalOrder, RegionalState } from "./regional-state";
import {
  findRegionalOrder,
  isCancelledOrder,
  makeRoomForOrder,
  orderOfRequest,
  regionalNode,
  releaseFunds,
  releaseStock,
  reserveFunds,
  reserveStock,
} from "./regional-state";

/**
 * Turns a request into an order that holds goods and money, and undoes both on a cancel before the
 * pickup. Placing checks the request first, then moves the buyer's money and the sources' stock
 * into reserve and enters the order under its request id. Cancelling asks freight first, and
 * releases the holds and the escrow only when freight has no other answer and the goods have not
 * left. Both act directly on the shared regional state, and answer with a view of the order that
 * leaves out its internal marks.
 */
const maxRequestIdLength = 64;

export function placeRegionalOrder(ctx: SimContext, request?: Partial<OrderRequest>): OrderResult {
  const { regional } = ctx.S;
  const { requestId, buyerId, sellerId, item, qty } = fieldsOf(request);
  if (typeof requestId !== "string" || requestId === "" || requestId.length > maxRequestIdLength)
    return rejected("bad_request");
  // A known request id is answered before the other checks, so a repeated request gets its first
  // order back and reserves nothing more, even if the seller has closed since.
  const known = orderOfRequest(regional, requestId);
  if (known) return accepted(known, true);

  if (!isTradeNodeId(buyerId) || !isTradeNodeId(sellerId)) return rejected("unknown_node");
  if (buyerId === sellerId) return rejected("same_node");
  if (!isRegionalGood(item)) return rejected("unknown_item");
  if (!isWholeBetween(qty, 1, maxTradeUnits)) return rejected("bad_qty");
  const buyer = regional.nodes[buyerId];
  if (buyer.closed || regional.nodes[sellerId].closed) return rejected("closed");
  if (!makeRoomForOrder(regional)) return rejected("book_full");
  const unitPennies = regionalNodes[sellerId].schedule.askPennies[item];
  const totalPennies = qty * unitPennies;
  // The smaller of purse and remaining daily budget decides. Ten milk from Alderford cost 10 * 520
  // = 5200, so a buyer with 4000 left in its budget is refused however much cash it has.
  if (Math.min(buyer.cashPennies, buyer.budgetLeftPennies) < totalPennies) return rejected("insufficient_funds");
  // This counts the same sources that `holdStock` draws on, so the holds cover the whole quantity.
  if (availableUnits(regional, sellerId, item) < qty) return rejected("insufficient_stock");

  reserveFunds(buyer, totalPennies);
  // Building this record also reserves the goods, through `holdStock`. No refusal may come after
  // this point, or the reserves would have no order to release them.
  const order: RegionalOrder = {
    id: `rm-o-${String(regional.seq++).padStart(6, "0")}`,
    requestId,
    day: ctx.time().day,
    buyerId,
    sellerId,
    item,
    qty,
    unitPennies,
    totalPennies,
    status: "awaiting_pickup",
    released: false,
    picked: false,
    holdLive: true,
    escrowPennies: totalPennies,
    holds: holdStock(regional, sellerId, item, qty),
    funds: { nodeId: buyerId, pennies: totalPennies },
  };
  regional.orders.push(order);
  regional.byRequest[requestId] = order.id;
  return accepted(order, false);
}

/** Until the pickup everything goes back. After it the goods are paid for, and still reach the buyer. */
export function cancelRegionalOrder(ctx: SimContext, orderId: string): CancelResult {
  const { regional } = ctx.S;
  const order = findRegionalOrder(regional, orderId);
  if (!order) return { ...rejected("unknown_order"), status: "gone", returned: null };
  // A reason marks the answer as a repeat that changed nothing. The order's own status is read at
  // the time of the call.
  const answer = (status: OrderStatus, reason: string | null): CancelResult => {
    return { ...accepted(order, reason !== null), status, reason, returned: null };
  };
  // Comes before freight is asked, so a second cancel can release nothing twice.
  if (isCancelledOrder(order)) return answer("cancelled", "already_cancelled");

  const { mode, repeat } = cancelShipmentFor(ctx, order);
  if (mode === "keep") return answer("returning", repeat ? "already_returning" : null);
  if (mode === "delivered") return answer("delivered", "already_delivered");
  // Once the goods are picked or the hold has ended, there is nothing at the nodes to give back.
  if (order.picked || !order.holdLive) return answer(order.status, "already_picked");

  // Units go back to the nodes they came from, which for a Northline order can be several.
  for (const { nodeId, item, units } of order.holds) releaseStock(regional.nodes[nodeId], item, units);
  const pennies = order.escrowPennies;
  // An order from a save may name a payer that is no known node; the buyer is then tried instead.
  const payer = regionalNode(regional, order.funds.nodeId) ?? regionalNode(regional, order.buyerId);
  if (payer) releaseFunds(payer, pennies);
  // Clearing the hold and the escrow together with the status keeps a later cancel from paying out
  // again.
  order.holdLive = false;
  order.escrowPennies = 0;
  order.status = "cancelled";
  order.released = true;
  return { ...answer("cancelled", null), returned: { buyerId: order.buyerId, pennies, goods: jsonCopy(order.holds) } };
}

export function orderView({ picked, holdLive, escrowPennies, ...shown }: RegionalOrder): OrderView {
  return jsonCopy(shown);
}

/** Takes as much as each source has, until the quantity is covered. */
function holdStock(regional: RegionalState, sellerId: TradeNodeId, item: RegionalGood, qty: number): StockHold[] {
  const holds: StockHold[] = [];
  let lacking = qty;
  for (const nodeId of stockSources(regional, sellerId, item)) {
    // If Northline has 5 milk and Alderford 180, an order for 20 takes 5 and then 15. Sources
    // after that get a share of 0 and are skipped.
    const units = Math.min(lacking, regional.nodes[nodeId].stock[item]);
    if (units < 1) continue;
    reserveStock(regional.nodes[nodeId], item, units);
    holds.push({ nodeId, item, units });
    lacking -= units;
  }
  return holds;
}

function accepted(order: RegionalOrder, repeat: boolean): OrderResult {
  return { ok: true, status: order.status, reason: null, repeat, order: orderView(order) };
}

function rejected(reason: string): OrderResult {
  return { ok: false, status: "rejected", reason, repeat: false, order: null };
}
