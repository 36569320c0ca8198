// For tests: a town in which hunting and the wild lands can be staged without running the days in between.

import type { LotState } from "../../api/growth";
import { testTown } from "../assembly/test-town";
import { pendingBill } from "../common/government";
import type { SimContext } from "../kernel/context";
import { huntStore } from "./hunting/hunt-rules";

export function testWilds(day = 20) {
  const town = testTown();
  const { ctx, state } = town;
  town.setClock(day);
  state.player.money = 1000;

  /** Stands something on a lot, with no news of it. */
  const build = (lotId: string, use: string, more: Partial<LotState> = {}) =>
    Object.assign(state.growth.lots[lotId], { status: "built", use, name: use, ...more });
  const closeStore = () => {
    const store = huntStore(state);
    if (store) store.closed = true;
  };
  /** Decides a pending bill as the council does. */
  const vote = (id: string, passed: boolean) => {
    const bill = pendingBill(state, id);
    if (!bill) throw new Error(`No bill "${id}" is pending.`);
    bill.status = passed ? "passed" : "failed";
    return ctx.afterVote(bill, passed);
  };
  /** Runs a step on one day after another, and returns the first day on which `done` holds. */
  const runUntil = (step: (ctx: SimContext) => void, done: () => unknown, days = 600) => {
    for (let today = ctx.time().day, last = today + days; today < last; today++) {
      town.setClock(today);
      step(ctx);
      if (done()) return today;
    }
    return null;
  };
  const headlines = () => state.news.map(({ headline }) => headline);
  return { ...town, build, closeStore, vote, runUntil, headlines };
}
