// For tests: a town at 18:00 on day 10 with nothing on the agenda, and ways to put a bill before its council.

import type { Bill, ProposalOptions } from "../../api/politics";
import { testTown } from "../assembly/test-town";
import { councilVotes } from "./council/votes";

export function councilTown() {
  const town = testTown();
  const { ctx, state } = town;
  town.setClock(10, 18);
  const table = (id: string, options?: ProposalOptions): Bill => {
    const bill = ctx.proposeBill(id, "A test", options);
    if (!bill) throw new Error(`"${id}" was refused.`);
    return bill;
  };
  /** Has the bill voted on now, with the first seats pledged for it and the others against. */
  const vote = (bill: Bill, yeses: number): Bill => {
    bill.voteDay = ctx.time().day;
    for (const councillor of state.gov.council) {
      councillor.ask = { num: bill.num, dir: councillor.seat <= yeses ? 1 : -1, pts: 0, pledged: true };
    }
    councilVotes(ctx);
    return bill;
  };
  const makePlayerMayor = () => {
    Object.assign(state.gov, { mayor: "You", mayorParty: "player" });
    state.player.isMayor = true;
  };
  /** The economy's generator gives only this number from now on. */
  const fixDraws = (draw: number) => {
    const pick = <Entry>(list: readonly Entry[]) => list[Math.floor(draw * list.length)];
    ctx.rngE = Object.assign(() => draw, ctx.rngE, { pick, chance: (odds: number) => draw < odds, gauss: () => 0 });
  };
  return { ...town, gov: state.gov, table, vote, makePlayerMayor, fixDraws };
}
