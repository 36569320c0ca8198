// The economy's slow stories at midnight, and what the council's votes do to them.

import type { DailyTally } from "../../../api/people";
import type { Bill } from "../../../api/politics";
import { ownValue } from "../../../core/json";
import type { SimContext } from "../../kernel/context";
import { houseSaleDay } from "./grand-houses";
import { landlordDay } from "./landlord";
import { openPark, parkBoundaryDay, protectPark } from "./park-boundary";
import { pensionDay } from "./pensions";
import { researchDay } from "./research";
import { labDay, settleGreenGrant } from "./research-lab";
import { leaseForestryHills, timberDay } from "./timber";

export function econDaily(ctx: SimContext, tally: DailyTally): void {
  landlordDay(ctx, tally);
  pensionDay(ctx);
  timberDay(ctx);
  houseSaleDay(ctx, "mansion", ctx.S.econ.mansion, "Lakehill House", "the lake-hill mansion");
  parkBoundaryDay(ctx);
  labDay(ctx);
  researchDay(ctx, tally);
}

const whenPassed: Readonly<Record<string, (ctx: SimContext) => void>> = {
  forestry_lease: leaseForestryHills,
  open_park: openPark,
  protect_park: protectPark,
};

/** True when the bill was one of these stories'. */
export function econAfterVote(ctx: SimContext, bill: Bill, passed: boolean): boolean {
  if (bill.id === "green_tech") {
    settleGreenGrant(ctx, bill.def?.greenKind, passed);
    return true;
  }
  const enact = ownValue(whenPassed, bill.id);
  if (passed) enact?.(ctx);
  return enact !== undefined;
}
