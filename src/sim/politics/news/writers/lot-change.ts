// What the stories of lots are written from.

import type { Firm } from "../../../../api/firms";
import type { LotState } from "../../../../api/growth";
import type { LotDef } from "../../../../core/valley/lot-def";

export interface LotChange {
  /** With its new status. */
  lot: LotState;
  /** Its former status. */
  prev?: string | null;
  plan: LotDef;
  /** The firm on the lot, if there is one. */
  firm?: Firm;
}
