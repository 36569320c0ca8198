// What ties a councillor to the player: trust, and the ask in hand. Both enter the councillor's score.

import type { LobbyAsk } from "../../../api/civic";
import type { Bill, Councillor } from "../../../api/politics";
import { clamp01 } from "../../../core/math";
import { neutralTrust, newTies, pendingBillByNumber } from "../../common/government";
import type { SimState } from "../../kernel/state";

/** A new holder of a seat knows nothing of the player. */
export function syncCouncillor(councillor: Councillor): Councillor {
  return councillor.who === councillor.name ? councillor : Object.assign(councillor, newTies(councillor.name));
}

/** The council without the player, in seat order. */
export function councillors(state: SimState): Councillor[] {
  return state.gov.council.filter((councillor) => !councillor.isPlayer).map(syncCouncillor);
}

/** The councillor behind a talk id such as "seat:3". */
export function councillorAtSeat(state: SimState, who: string): Councillor | undefined {
  return councillors(state).find((councillor) => who === `seat:${councillor.seat}`);
}

export function changeCouncillorTrust(councillor: Councillor, change: number): void {
  councillor.trust = clamp01(councillor.trust + change);
}

export function askOn({ ask }: Councillor, bill: Pick<Bill, "num">): LobbyAsk | null {
  return ask?.num === bill.num ? ask : null;
}

/** Another bill on which they have given the player their word. It binds them until its vote. */
export function boundBy(state: SimState, { ask }: Councillor, bill: Pick<Bill, "num">): Bill | undefined {
  return ask?.pledged && ask.num !== bill.num ? pendingBillByNumber(state, ask.num) : undefined;
}

/** Replaces any other ask. What the councillor owes the player becomes its first points. */
export function openAsk(councillor: Councillor, bill: Bill, dir: number): void {
  councillor.ask = { num: bill.num, dir, pts: councillor.owed, pledged: false };
  councillor.owed = 0;
}

/** The player's term of a councillor's score. A pledge is meant to outweigh everything else. */
export function playerPull(councillor: Councillor, bill: Bill): number {
  if (councillor.isPlayer || councillor.who !== councillor.name) return 0;
  const ask = askOn(councillor, bill);
  const asked = ask ? (ask.pledged ? 3 : ask.pts) * ask.dir : 0;
  return asked + 0.4 * (councillor.trust - neutralTrust) * Math.sign(bill.playerStance);
}
