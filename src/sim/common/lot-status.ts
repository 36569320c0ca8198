// The one way in which a lot changes its status or a road opens, so that the game and the newspaper always hear of it.

import type { LotState, LotStatus } from "../../api/growth";
import { ownValue } from "../../core/json";
import { lotById } from "../../core/valley/lots";
import { applyRoads } from "../kernel/clock";
import type { SimContext } from "../kernel/context";

export function setLotStatus(ctx: SimContext, lotId: string, status: LotStatus, extra: Partial<LotState> = {}): void {
  const lot = ownValue(ctx.S.growth.lots, lotId);
  const plan = lotById.get(lotId);
  if (!lot || !plan) return;
  const prev = lot.status;
  Object.assign(lot, extra, { status, since: ctx.time().day });
  if (status === "building") lot.progress = 0;
  if (status === "built") lot.progress = 1;
  if (status === prev) return;
  applyRoads(ctx.S);
  ctx.emit("lot", { id: lotId, status, use: lot.use, name: lot.name });
  ctx.story("lot_status", { lot, prev, L: plan });
}

/** For a building that is none of the kinds of business: whoever asked for it opens it once it stands. */
export function approveSpecialLot(ctx: SimContext, lotId: string, extra: Partial<LotState>): void {
  setLotStatus(ctx, lotId, "approved", { ...extra, special: true, firmId: null });
}

export function activateRoad(ctx: SimContext, group: string | null | undefined): void {
  const { roads } = ctx.S.growth;
  if (!group || roads.includes(group)) return;
  roads.push(group);
  applyRoads(ctx.S);
  ctx.emit("roads", { groups: [...roads] });
  ctx.story("road_opened", { group });
}
