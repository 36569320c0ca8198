// What love costs: dinners, the wedding and the children's groceries.

import { ownValue } from "../../../core/json";
import { bookRevenue } from "../../common/accounts";
import { changeMoney } from "../../kernel/player";
import type { SimState } from "../../kernel/state";

/** Paid even when the money is not there, and never turned into debt. A firm that is gone books nothing. */
export function payFirm(state: SimState, firmId: string, account: string, dollars: number): void {
  changeMoney(state.player, -dollars);
  const firm = ownValue(state.firms, firmId);
  if (firm) bookRevenue(firm, account, dollars);
}
