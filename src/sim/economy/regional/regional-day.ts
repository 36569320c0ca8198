// A day beyond the hills: each node makes and eats its goods, and its fixed incomes and costs fall due.

import type { RegionalBook, TradeNodeId } from "../../../api/trade";
import { clamp } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { syncFreight } from "../freight/advance";
import { roomAt } from "./quotes";
import {
  maxPennies,
  perNode,
  regionalGoods,
  regionalNodeIds,
  regionalNodes,
  supplyGrowth,
  zeroGoods,
} from "./regional-nodes";
import { newRegionalState, regionalHistoryDays } from "./regional-state";

/**
 * Starts the regional market and moves it on by a day. The daily step syncs freight first and then
 * settles the nodes one by one: budget renewed, goods made and eaten, fixed flows paid. What
 * happened goes into a new book, and the book before it moves to the history. The settled day in
 * the state guards against settling twice.
 */
export function initRegional(ctx: SimContext): void {
  ctx.S.regional = newRegionalState();
}

export function regionalDaily(ctx: SimContext): void {
  syncFreight(ctx);
  settleRegionalDay(ctx.S, ctx.time().day);
}

/** A day is settled once: for any but a new day this only answers the present book. */
export function settleRegionalDay(state: SimState, day: number): RegionalBook | null {
  const { regional } = state;
  if (day <= regional.settledDay) return regional.book;
  if (regional.book) pushCapped(regional.history, regional.book, regionalHistoryDays);
  const book: RegionalBook = {
    day,
    phase: "settled",
    produced: perNode(zeroGoods),
    consumed: perNode(zeroGoods),
    unmet: perNode(zeroGoods),
    flows: [],
    fills: [],
  };
  for (const nodeId of regionalNodeIds) {
    const node = regional.nodes[nodeId];
    // The budget is renewed, not added to, so what was left of yesterday's is lost. This and the
    // flows below apply to closed nodes too; only making and eating stop.
    node.budgetLeftPennies = node.budgetPennies;
    if (!node.closed) makeAndEat(state, nodeId, book);
    for (const { id, name, pennies } of regionalNodes[nodeId].schedule.flows) {
      const cash = clamp(node.cashPennies + pennies, 0, maxPennies);
      // Books the change that took place after the clamp. A purse of 1000 facing a cost of 2500
      // ends at 0, and the book shows -1000.
      book.flows.push({ nodeId, id, name, pennies: cash - node.cashPennies });
      node.cashPennies = cash;
    }
  }
  regional.book = book;
  regional.settledDay = day;
  return book;
}

function makeAndEat(state: SimState, nodeId: TradeNodeId, book: RegionalBook): void {
  const { stock } = state.regional.nodes[nodeId];
  const { production, consumption } = regionalNodes[nodeId].schedule;
  const growth = supplyGrowth(nodeId, state.stats.population);
  for (const good of regionalGoods) {
    // Only production grows: at a population of 500 Alderford makes 72 milk instead of 36. Room is
    // measured before the day's eating, so a full store makes nothing that day.
    const produced = Math.min(Math.round(growth * production[good]), roomAt(state, nodeId, good));
    // Eating draws on today's output as well and stops at what there is, so stock never falls
    // below zero here. With a need of 8 and 3 at hand, 3 are eaten and 5 are unmet.
    const consumed = Math.min(consumption[good], stock[good] + produced);
    stock[good] += produced - consumed;
    book.produced[nodeId][good] = produced;
    book.consumed[nodeId][good] = consumed;
    book.unmet[nodeId][good] = consumption[good] - consumed;
  }
}
