// The regional market as the game sees it.

import type { NodeView, RegionalView, TradeNodeId } from "../../../api/trade";
import { jsonCopy } from "../../../core/json";
import { orderView } from "./orders";
import { regionalGoods, regionalNodeIds, regionalNodes } from "./regional-nodes";
import type { RegionalState } from "./regional-state";

/**
 * Puts the regional state into the form that the game reads, joining each node's fixed description
 * and schedule with its present purse and stock. Orders go through `orderView`, which leaves out
 * their internal marks.
 */
export function regionalView(regional: RegionalState): RegionalView {
  const nodeView = (id: TradeNodeId): NodeView => {
    const { description, schedule } = regionalNodes[id];
    return jsonCopy({ id, ...description, offMap: true, ...regional.nodes[id], schedule });
  };
  // Northline appears twice, among the nodes and as `supplier`.
  return {
    day: regional.settledDay,
    phase: regional.book ? "settled" : "none",
    goods: [...regionalGoods],
    nodes: regionalNodeIds.map(nodeView),
    supplier: nodeView("northline"),
    orders: regional.orders.map(orderView),
    book: jsonCopy(regional.book),
    history: jsonCopy(regional.history),
  };
}
