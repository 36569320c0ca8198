// What the game reads of the press.

import type { LedgerView, SimNews } from "../../../api/news";
import { ownValue } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { ledgerLot } from "./news-state";

export function makeNewsApi({ S: state, views }: SimContext): SimNews {
  const ledger = views.keep(() => ledgerView(state));
  // biome-ignore format: table
  return {
    // A getter, because initNews puts a new list into the state and a reference taken here could
    // go stale.
    get news() { return state.news; },
    get ledger() { return ledger(); },
  };
}

/**
 * Until the paper has a firm, cash and profit read 0. The reporters are copied, so a reader that
 * edits the view does not change the state.
 */
function ledgerView({ ledger, firms }: SimState): LedgerView {
  const { status, subscribers, trust, buried, softened, editor, reporters, endorsed } = ledger;
  const independent = ledger.owner === "independent";
  const firm = ownValue(firms, ledgerLot);
  // biome-ignore format: table
  return {
    status, owner: independent ? "its staff" : ledger.ownerName, independent, subscribers, trust, buried, softened,
    editor, reporters: { ...reporters }, cash: firm?.cash ?? 0, profit: firm?.profit ?? 0, endorsed,
  };
}
