// Plants and public buildings need the council's leave. A lot is "proposed" for as long as its bill is undecided.

import type { LotState } from "../../../api/growth";
import type { Bill, BillDef, Permit } from "../../../api/politics";
import { lotById } from "../../../core/valley/lots";
import { pendingBills } from "../../common/government";
import { lotCooldown } from "../../common/growth-state";
import { schoolLotId } from "../../common/lot-lists";
import { activateRoad, setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";

const permitPrefix = "permit_";

/** Tables a bill for a lot. If the council does not take it up, the lot stays as it is. */
export function proposeLot(
  ctx: SimContext,
  lotId: string,
  site: Partial<LotState>,
  sponsor: string,
  def?: BillDef,
): void {
  const bill = ctx.proposeBill(def ? permitPrefix + lotId : "school", sponsor, { def });
  if (bill) setLotStatus(ctx, lotId, "proposed", site);
}

/** The council takes one permit at a time. */
export function isPermitPending(state: SimState): boolean {
  return pendingBills(state).some(({ id }) => id.startsWith(permitPrefix));
}

/** True when the bill was a permit or the school's. */
export function permitAfterVote(ctx: SimContext, bill: Bill, passed: boolean): boolean {
  const permit = bill.def?.permit;
  if (permit) settlePermit(ctx, permit, passed);
  else if (bill.id === "school") settleSchool(ctx, passed);
  return permit !== undefined || bill.id === "school";
}

function settlePermit(ctx: SimContext, permit: Permit, passed: boolean): void {
  const { lot, use, name } = permit;
  if (passed) {
    activateRoad(ctx, lotById.get(lot)?.area);
    setLotStatus(ctx, lot, "approved", { use, name });
  } else {
    ctx.S.growth.cooldowns[lotCooldown(lot, use)] = ctx.time().day + 25;
  }
  if (permit.player) ctx.onPlayerPermit(permit, passed);
  else if (!passed) releaseLot(ctx, permit);
}

function releaseLot(ctx: SimContext, { lot, use, civic }: Permit): void {
  const { cooldowns } = ctx.S.growth;
  const nextTry = ctx.time().day + 20;
  if (civic) cooldowns[`civic:${use}`] = nextTry;
  if (use === "recycling") cooldowns.recycling_bill = nextTry;
  setLotStatus(ctx, lot, "empty", { use: null, name: null, firmId: null, owner: null });
}

function settleSchool(ctx: SimContext, passed: boolean): void {
  if (passed) {
    activateRoad(ctx, "pinehill");
    setLotStatus(ctx, schoolLotId, "approved");
  } else {
    ctx.S.gov.cooldowns.school = ctx.time().day + 16;
    setLotStatus(ctx, schoolLotId, "empty", { use: null, name: null });
  }
}
