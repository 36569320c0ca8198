// The regional market in a saved town.

import type {
  GoodsCounts,
  OrderStatus,
  RegionalBook,
  StockHold,
  SupplierFill,
  TradeNode,
  TradeNodeId,
} from "../../../api/trade";
import { fieldsOf, isOneOf } from "../../../core/json";
import { nonNegativeWhole, wholeOrZero } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cleanedSection, nextNumberAfter, oneOfOr, recordsIn, textOr } from "../../kernel/saved-cleaning";
import type { SavedModule } from "../../kernel/saved-module";
import { aList, aRecord, recordOf } from "../../kernel/saved-shape";
import { isRegionalGood, isTradeNodeId, maxPennies, perGood, perNode, regionalNodes } from "./regional-nodes";
import type { RegionalOrder, RegionalState } from "./regional-state";
import { maxRegionalOrders, newRegionalState, regionalHistoryDays } from "./regional-state";

/**
 * Rebuilds the regional market from a saved record whose fields may be missing or of the wrong
 * kind. Nodes, orders and books are each read field by field into new objects, with amounts made
 * whole and entries that cannot be used left out. Some values are not taken as saved but derived,
 * so that they agree with the rest: the request index from the orders, the settled day from the
 * book, and an order's hold and escrow from whether it was picked or released.
 */
export const savedRegional: SavedModule = { migrate: migrateRegional, shape: { regional: aRecord } };

/**
 * Any of these implies that the goods have left the seller, whatever the saved `picked` mark says.
 */
const pickedStatuses: readonly OrderStatus[] = ["picked_up", "in_transit", "returning", "delivered"];
const unpickedStatuses: readonly OrderStatus[] = ["awaiting_pickup", "queued", "blocked"];

function migrateRegional({ S: state }: SimContext): void {
  // A new state is at hand as `fresh`, and `frame` names the parts that the section is expected to
  // have: a record for each node and a list of orders.
  state.regional = cleanedSection(state.regional, "regional", {
    fresh: newRegionalState,
    frame: recordOf<RegionalState>({ nodes: recordOf(perNode(() => aRecord)), orders: aList }),
    rebuild: sanitizeRegional,
  });
}

export function sanitizePennies(saved: unknown): number {
  return Math.min(maxPennies, nonNegativeWhole(saved));
}

function sanitizeRegional(saved: Record<string, unknown>): RegionalState {
  const fresh = newRegionalState();
  // Keeps the first 4000 records, then drops those without an id.
  const orders = recordsIn(saved.orders)
    .slice(0, maxRegionalOrders)
    .flatMap((order) => sanitizeOrder(order) ?? []);
  // The index is built anew, so it can't point to an order that was dropped. Orders without a
  // request id stay out of it, and of two with the same one the later wins.
  for (const { requestId, id } of orders) if (requestId) fresh.byRequest[requestId] = id;
  const book = sanitizeRegionalBook(fieldsOf(saved.book));
  // Without a readable book the settled day is 0, so the next day from 1 on is settled as new. The
  // next order number is worked out from the saved one and the ids in use, since ids must not
  // repeat.
  return {
    ...fresh,
    settledDay: book?.day ?? 0,
    seq: nextNumberAfter(saved.seq, orders, "rm-o-"),
    nodes: perNode((id) => sanitizeNode(id, fieldsOf(fieldsOf(saved.nodes)[id]))),
    orders,
    book,
    history: recordsIn(saved.history)
      .slice(-regionalHistoryDays)
      .flatMap((day) => sanitizeRegionalBook(day) ?? []),
  };
}

function sanitizeNode(id: TradeNodeId, saved: Record<string, unknown>): TradeNode {
  // A missing budget falls back to the node's standard one, while a saved 0 stays 0. What is left
  // today can't exceed it: 95000 left of 80000 becomes 80000.
  const budgetPennies = sanitizePennies(saved.budgetPennies ?? regionalNodes[id].dailyBudgetPennies);
  return {
    closed: Boolean(saved.closed),
    cashPennies: sanitizePennies(saved.cashPennies),
    reservedPennies: sanitizePennies(saved.reservedPennies),
    budgetPennies,
    budgetLeftPennies: Math.min(budgetPennies, nonNegativeWhole(saved.budgetLeftPennies)),
    stock: goodsCounts(saved.stock),
    reserved: goodsCounts(saved.reserved),
  };
}

function sanitizeOrder(saved: Record<string, unknown>): RegionalOrder | null {
  const id = textOr(saved.id, "");
  if (!id) return null;
  // Either sign of a cancel is enough, and below it overrides any saved status.
  const released = Boolean(saved.released) || saved.status === "cancelled";
  const picked = Boolean(saved.picked) || isOneOf(pickedStatuses, saved.status);
  const buyerId = textOr(saved.buyerId, "");
  const funds = fieldsOf(saved.funds);
  // Where the funds name no amount, the order's total stands in for it.
  const pennies = nonNegativeWhole(funds.pennies ?? saved.totalPennies);
  // A hold counts as live unless it is marked otherwise or the order was picked or released, and
  // in those last two cases the escrow is 0. So a saved `in_transit` order without a `picked` mark
  // comes back as picked, with no live hold and no escrow.
  return {
    id,
    requestId: textOr(saved.requestId, ""),
    day: nonNegativeWhole(saved.day),
    buyerId,
    sellerId: textOr(saved.sellerId, ""),
    item: textOr(saved.item, ""),
    qty: nonNegativeWhole(saved.qty),
    unitPennies: nonNegativeWhole(saved.unitPennies),
    totalPennies: nonNegativeWhole(saved.totalPennies),
    status: released ? "cancelled" : oneOfOr([...unpickedStatuses, ...pickedStatuses], saved.status, "awaiting_pickup"),
    released,
    picked,
    holdLive: saved.holdLive !== false && !picked && !released,
    escrowPennies: picked || released ? 0 : nonNegativeWhole(saved.escrowPennies ?? pennies),
    holds: recordsIn(saved.holds).flatMap(sanitizeHold),
    funds: { nodeId: textOr(funds.nodeId, buyerId), pennies },
  };
}

function sanitizeHold({ nodeId, item, units: saved }: Record<string, unknown>): StockHold[] {
  const units = nonNegativeWhole(saved);
  // Node and good must be known, because a cancel uses them directly as keys to put the units
  // back.
  return isTradeNodeId(nodeId) && isRegionalGood(item) && units > 0 ? [{ nodeId, item, units }] : [];
}

function sanitizeRegionalBook(saved: Record<string, unknown>): RegionalBook | null {
  // A record without a day is no book. This is also how an absent book comes out as null.
  if (saved.day === undefined || saved.day === null) return null;
  const byNode = (counts: unknown) => perNode((id) => goodsCounts(fieldsOf(counts)[id]));
  // The day is at least 1, since 0 stands for no book yet. Flows may be negative, so their pennies
  // are made whole without a lower bound of zero.
  return {
    day: Math.max(1, wholeOrZero(saved.day)),
    phase: "settled",
    produced: byNode(saved.produced),
    consumed: byNode(saved.consumed),
    unmet: byNode(saved.unmet),
    flows: recordsIn(saved.flows).map(({ nodeId, id, name, pennies }) => ({
      nodeId: textOr(nodeId, ""),
      id: textOr(id, ""),
      name: textOr(name, ""),
      pennies: wholeOrZero(pennies),
    })),
    fills: recordsIn(saved.fills).map(sanitizeFill),
  };
}

function sanitizeFill(saved: Record<string, unknown>): SupplierFill {
  // A source that is no known node is left out, but the fill keeps its own totals.
  return {
    id: textOr(saved.id, ""),
    day: nonNegativeWhole(saved.day),
    item: textOr(saved.item, ""),
    units: nonNegativeWhole(saved.units),
    costPennies: nonNegativeWhole(saved.costPennies),
    invoicePennies: nonNegativeWhole(saved.invoicePennies),
    from: recordsIn(saved.from).flatMap(({ nodeId, units, pennies }) =>
      isTradeNodeId(nodeId) ? { nodeId, units: nonNegativeWhole(units), pennies: nonNegativeWhole(pennies) } : [],
    ),
  };
}

function goodsCounts(saved: unknown): GoodsCounts {
  // Goes by the known goods, so a missing one gets an entry and an unknown one is dropped.
  return perGood((good) => nonNegativeWhole(fieldsOf(saved)[good]));
}
