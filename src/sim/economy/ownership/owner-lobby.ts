// The player's businesses lobby on the player's side of a bill, and owners with a grudge on the other.

import type { Firm } from "../../../api/firms";
import type { Bill } from "../../../api/politics";
import { addLobbyMoney } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import { openOwnedFirms } from "./firm-traits";

/** No firm with less cash lobbies. */
const leastCash = 20000;
const grudgeDays = 30;

/** Returns the ids of the player's open firms, which then lobby for nobody else; null when the player owns none. */
export function ownerLobby(ctx: SimContext, bill: Bill): ReadonlySet<string> | null {
  const { S: state } = ctx;
  if (state.own.owned.length === 0) return null;
  const playersFirms = openOwnedFirms(state);
  const side = Math.sign(bill.playerStance);
  if (side !== 0) {
    for (const firm of playersFirms) spendOnBill(firm, bill, side, Math.min(0.002 * firm.cash, 3000));
    for (const firm of Object.values(state.firms)) {
      if (firm.closed || firm.playerOwned || firm.grudge === undefined || ctx.time().day - firm.grudge > grudgeDays)
        continue;
      spendOnBill(firm, bill, -side, Math.min(0.0015 * firm.cash, 2000));
    }
  }
  return new Set(playersFirms.map((firm) => firm.id));
}

function spendOnBill(firm: Firm, bill: Bill, side: number, dollars: number): void {
  if (firm.cash < leastCash) return;
  firm.lobbyToday = (firm.lobbyToday ?? 0) + dollars;
  addLobbyMoney(bill, firm.name, side * dollars);
}
