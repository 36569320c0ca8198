// The firms' midnight, after everybody else has written into their books.

import type { DailyTally } from "../../../api/people";
import { ownValue } from "../../../core/json";
import { clamp } from "../../../core/math";
import { simDay } from "../../../core/time";
import { wageDial } from "../../common/dial-readers";
import { bookTown } from "../../common/government";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { settledWagesByEmployer } from "../../people/citizens/pay";
import { advanceBusinessCycle } from "./business-cycle";
import { planIndustry } from "./industry-plans";
import { settleClosedFirm, settleFirm } from "./settlement";
import { bookShopSales } from "./shop-sales";
import { setServiceStaffGoals } from "./staff-goals";
import { adjustAllStaff } from "./staffing";

export function firmsDaily(ctx: SimContext, spending: DailyTally): void {
  const { S: state } = ctx;
  advanceBusinessCycle(ctx);
  bookShopSales(ctx, spending);
  planIndustry(ctx);
  setServiceStaffGoals(ctx);

  ctx.beforeSettle();
  const payrolls = settledWagesByEmployer(state, simDay(ctx) - 1);
  for (const firm of Object.values(state.firms)) {
    const settle = firm.closed ? settleClosedFirm : settleFirm;
    settle(ctx, firm, payrolls.get(firm.id) ?? 0);
  }
  const { townhall, market } = state;
  bookTown(state, "staff", payrolls.get(townhall.id) ?? 0);
  townhall.wage = clamp(townhall.wage * (1 + 0.5 * market.inflationDaily), 60, 600);
  raiseWages(state);

  ctx.ownerStaff();
  adjustAllStaff(ctx);
}

/** Nobody earns less than somebody hired today would, but where an owner sets other wages. */
function raiseWages({ citizens, firms, townhall }: SimState): void {
  for (const citizen of citizens) {
    const { workId, wage, wageMul } = citizen;
    const firm = ownValue(firms, workId ?? "");
    const employer = workId === townhall.id ? townhall : firm;
    if (!employer || (firm && wageDial(firm) !== "fair")) continue;
    citizen.wage = Math.max(wage, Math.round(employer.wage * wageMul));
  }
}
