// The regional market's record: three nodes with their purses and stocks, the orders between them, and a book a day.
// An order holds the seller's goods and the buyer's money from its placing until a truck picks it up.

import type { OrderView, RegionalBook, RegionalGood, TradeNode, TradeNodeId } from "../../../api/trade";
import { positivePart } from "../../../core/math";
import { isTradeNodeId, maxPennies, perNode, regionalNodes, zeroGoods } from "./regional-nodes";

export interface RegionalRecords {
  regional: RegionalState;
}

export interface RegionalState {
  version: number;
  /** The day of `book`; 0 before the first. */
  settledDay: number;
  /** The number of the next order. */
  seq: number;
  nodes: Record<TradeNodeId, TradeNode>;
  /** Oldest first. Those that are over stay for as long as there is room. */
  orders: RegionalOrder[];
  /** Order ids by request id. It has no prototype, since callers choose its keys. */
  byRequest: Record<string, string | undefined>;
  book: RegionalBook | null;
  /** The books before it, oldest first. */
  history: RegionalBook[];
}

export interface RegionalOrder extends OrderView {
  picked: boolean;
  /** Its goods are still held at the nodes. */
  holdLive: boolean;
  /** The buyer's money that is still held. */
  escrowPennies: number;
}

export const maxRegionalOrders = 4000;
export const regionalHistoryDays = 8;

export function newRegionalState(): RegionalState {
  const nodes = perNode(newTradeNode);
  return {
    version: 1,
    settledDay: 0,
    seq: 1,
    nodes,
    orders: [],
    byRequest: Object.create(null),
    book: null,
    history: [],
  };
}

function newTradeNode(id: TradeNodeId): TradeNode {
  const { startCashPennies, dailyBudgetPennies, startStock } = regionalNodes[id];
  return {
    closed: false,
    cashPennies: startCashPennies,
    reservedPennies: 0,
    budgetPennies: dailyBudgetPennies,
    budgetLeftPennies: dailyBudgetPennies,
    stock: { ...startStock },
    reserved: zeroGoods(),
  };
}

export function regionalNode(regional: RegionalState, id: unknown): TradeNode | undefined {
  return isTradeNodeId(id) ? regional.nodes[id] : undefined;
}

/** Searches from the newest, since those are the ones asked for. */
export function findRegionalOrder(regional: RegionalState, id: unknown): RegionalOrder | undefined {
  return regional.orders.findLast((order) => order.id === id);
}

export function orderOfRequest(regional: RegionalState, requestId: string): RegionalOrder | undefined {
  const id = regional.byRequest[requestId];
  return id === undefined ? undefined : findRegionalOrder(regional, id);
}

/** Whether the book can take one more. A full one lets go of its oldest order that is over. */
export function makeRoomForOrder({ orders, byRequest }: RegionalState): boolean {
  if (orders.length < maxRegionalOrders) return true;
  const oldest = orders.findIndex((order) => isCancelledOrder(order) || order.status === "delivered");
  if (oldest < 0) return false;
  const [{ requestId }] = orders.splice(oldest, 1);
  delete byRequest[requestId];
  return true;
}

export function isCancelledOrder(order: RegionalOrder): boolean {
  return order.released || order.status === "cancelled";
}

export function addPennies(purse: { cashPennies: number }, pennies: number): void {
  purse.cashPennies = Math.min(maxPennies, purse.cashPennies + pennies);
}

/** Sets a buyer's money aside, out of today's budget. */
export function reserveFunds(node: TradeNode, pennies: number): void {
  node.cashPennies -= pennies;
  node.budgetLeftPennies -= pennies;
  node.reservedPennies += pennies;
}

/** Reserved money leaves the node for good. */
export function spendReservedFunds(node: TradeNode, pennies: number): void {
  node.reservedPennies = positivePart(node.reservedPennies - pennies);
}

/** Undoes `reserveFunds`; the budget rises no higher than a day's. */
export function releaseFunds(node: TradeNode, pennies: number): void {
  spendReservedFunds(node, pennies);
  addPennies(node, pennies);
  node.budgetLeftPennies = Math.min(node.budgetPennies, node.budgetLeftPennies + pennies);
}

export function reserveStock(node: TradeNode, good: RegionalGood, units: number): void {
  node.stock[good] -= units;
  node.reserved[good] += units;
}

/** Reserved goods leave on a truck. */
export function loadReservedStock(node: TradeNode, good: RegionalGood, units: number): void {
  node.reserved[good] = positivePart(node.reserved[good] - units);
}

/** Undoes `reserveStock`. */
export function releaseStock(node: TradeNode, good: RegionalGood, units: number): void {
  loadReservedStock(node, good, units);
  node.stock[good] += units;
}
