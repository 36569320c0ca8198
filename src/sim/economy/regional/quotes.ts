// What a node would ask or pay for a quantity now. A quote changes nothing.

import type { QuoteFigures, QuoteRefusal, RegionalGood, RegionalQuote, TradeNodeId } from "../../../api/trade";
import { isWholeBetween, positivePart, wholeOrZero } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { textOr } from "../../kernel/saved-cleaning";
import type { SimState } from "../../kernel/state";
import { heldSellQuantity } from "../regional-contracts/contracts-state";
import { isRegionalGood, isTradeNodeId, maxTradeUnits, northlineBacking, regionalNodes } from "./regional-nodes";
import type { RegionalState } from "./regional-state";

/**
 * Prices a quantity at a node and says whether the deal could be made now, reserving nothing.
 * `quoteRegional` takes unchecked input, lets `judgeQuote` find a refusal and the figures known so
 * far, and lays these over the zeros here, so that a quote has the same fields either way. Stock
 * for buyers and room for sellers are worked out by helpers that the orders and the daily
 * settlement use too.
 */
const noFigures: QuoteFigures = {
  qty: 0,
  units: 0,
  unitPennies: 0,
  totalPennies: 0,
  availableUnits: 0,
  availablePennies: 0,
};

/** A reason to refuse, if there is one, and the figures that are known by then. */
type Verdict = [reason: QuoteRefusal | null, figures?: Partial<QuoteFigures>];

export function quoteRegional(
  ctx: SimContext,
  nodeId: unknown,
  item: unknown,
  qty: unknown,
  direction: unknown,
): RegionalQuote {
  const [reason, figures] = judgeQuote(ctx.S, nodeId, item, qty, direction);
  const quote = {
    nodeId: textOr(nodeId, ""),
    item: textOr(item, ""),
    direction: textOr(direction, ""),
    ...noFigures,
    ...figures,
  };
  // A refusal keeps `units` and `totalPennies` at 0, though it may already show a unit price. An
  // accepted quote for 3 milk at 520 totals 1560.
  if (reason) return { ok: false, status: "rejected", reason, ...quote };
  return {
    ok: true,
    status: "quoted",
    reason,
    ...quote,
    units: quote.qty,
    totalPennies: quote.qty * quote.unitPennies,
  };
}

/** Whose stock a buyer from this node draws on, in order: its own, and for Northline then that of the open towns. */
export function stockSources({ nodes }: RegionalState, nodeId: TradeNodeId, good: RegionalGood): TradeNodeId[] {
  // Northline's own stock comes first even when it is closed; callers check that for themselves.
  if (nodeId !== "northline") return [nodeId];
  return [nodeId, ...northlineBacking[good].filter((town) => !nodes[town].closed)];
}

export function availableUnits(regional: RegionalState, nodeId: TradeNodeId, good: RegionalGood): number {
  // Reserved units have already been taken out of `stock`, so they are not counted here.
  return stockSources(regional, nodeId, good).reduce((sum, source) => sum + regional.nodes[source].stock[good], 0);
}

/** What still fits in a node's store. */
export function roomAt(state: SimState, nodeId: TradeNodeId, good: RegionalGood): number {
  const { stock, reserved } = state.regional.nodes[nodeId];
  const promised = heldSellQuantity(state.regionalContracts, nodeId, good);
  // Reserved goods still take up room until they are loaded. With a cap of 500, a stock of 180, 20
  // reserved and 50 promised, 250 more fit.
  return positivePart(regionalNodes[nodeId].schedule.cap[good] - stock[good] - reserved[good] - promised);
}

/**
 * The checks run from the input to the node's state, and the first that fails names the reason.
 * Node and good must be known before the lookups below can use them as keys.
 */
function judgeQuote(state: SimState, nodeId: unknown, item: unknown, qty: unknown, direction: unknown): Verdict {
  if (!isTradeNodeId(nodeId)) return ["unknown_node"];
  if (!isRegionalGood(item)) return ["unknown_item"];
  if (direction !== "buy" && direction !== "sell") return ["bad_direction"];
  if (!isWholeBetween(qty, 1, maxTradeUnits)) return ["bad_qty", { qty: wholeOrZero(qty) }];
  const node = state.regional.nodes[nodeId];
  const available = availableUnits(state.regional, nodeId, item);
  if (node.closed) return ["closed", { qty, availableUnits: available }];

  const { askPennies, bidPennies } = regionalNodes[nodeId].schedule;
  // The direction is the customer's: buying pays the node's ask, selling earns its bid.
  if (direction === "buy") {
    const ask = askPennies[item];
    const figures = { qty, unitPennies: ask, availableUnits: available, availablePennies: available * ask };
    return [available < qty ? "insufficient_stock" : null, figures];
  }
  const bid = bidPennies[item];
  const room = roomAt(state, nodeId, item);
  // Whole units that the node can pay for. With 1800000 in cash, 80000 left in the budget and a
  // bid of 400, that is 200.
  const payable = Math.floor(Math.min(node.cashPennies, node.budgetLeftPennies) / bid);
  const figures = { qty, unitPennies: bid, availableUnits: room };
  // Funds are judged before room, so a node short of both answers `insufficient_funds`.
  if (payable < qty) return ["insufficient_funds", { ...figures, availablePennies: payable * bid }];
  return [room < qty ? "no_room" : null, { ...figures, availablePennies: node.cashPennies }];
}
