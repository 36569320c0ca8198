// Questions about what stands on the lots now. Lists come in the plan's order.

import type { Firm } from "../../api/firms";
import type { LotState } from "../../api/growth";
import { hasTrait } from "../../core/valley/business-traits";
import type { SimState } from "../kernel/state";
import { allLotIds, civicLotIds, commercialLotIds, isBuildingSite, lotIdsWhere, schoolLotId } from "./lot-lists";

/** With the reserved and the wild ones. */
const everyCommercialLotId = lotIdsWhere((lot) => lot.zone === "com");
const everyIndustrialLotId = lotIdsWhere((lot) => lot.zone === "ind");

/** The lot is built, and its own firm is open. */
export function isOpenLot({ growth, firms }: SimState, lotId: string): boolean {
  return growth.lots[lotId].status === "built" && firms[lotId]?.closed === false;
}

/** The open businesses of one use on commercial lots; without a use, all but the police. */
export function openLotsOfUse(state: SimState, use?: string): string[] {
  return openAmong(state, commercialLotIds, (each) => (use === undefined ? each !== "police" : each === use));
}

export function hasOpenLotOfUse(state: SimState, use: string): boolean {
  return commercialLotIds.some((id) => state.growth.lots[id].use === use && isOpenLot(state, id));
}

/** The open trash haulers, or the open plants of an industry. */
export function lotFirmIds(state: SimState, use: string): string[] {
  return openAmong(state, use === "trashco" ? everyCommercialLotId : everyIndustrialLotId, (each) => each === use);
}

/** The open firms of one use on lots of any zone. */
export function lotFirmsByUse(state: SimState, use: string): Firm[] {
  return Object.values(state.firms).filter(
    (firm) => firm.use === use && !firm.closed && !!firm.lot && state.growth.lots[firm.lot]?.status === "built",
  );
}

/** Where people go out. */
export function openVenueLots(state: SimState): string[] {
  return openAmong(state, commercialLotIds, (use) => hasTrait(use, "outings"));
}

/** Where people run errands. */
export function openShopLots(state: SimState): string[] {
  return openAmong(state, commercialLotIds, (use) => hasTrait(use, "errands"));
}

export function civicUseBuilt({ growth: { lots } }: SimState, use: string): boolean {
  return civicLotIds.some((id) => lots[id].use === use && lots[id].status === "built");
}

export function schoolBuilt(state: SimState): boolean {
  return state.growth.lots[schoolLotId].status === "built";
}

/** The records of the plan's lots, or of one group of them. */
export function lotsOf({ growth }: SimState, lotIds: readonly string[] = allLotIds): LotState[] {
  return lotIds.map((id) => growth.lots[id]);
}

/** The lots that are approved or under construction. */
export function buildingSites(state: SimState): LotState[] {
  return lotsOf(state).filter(isBuildingSite);
}

/** The council's public works that are under construction. */
export function projectsInBuilding({ projects }: SimState): number {
  return Object.values(projects).filter(({ status }) => status === "building").length;
}

function openAmong(state: SimState, lotIds: readonly string[], wanted: (use: string) => boolean): string[] {
  return lotIds.filter((id) => {
    const { use } = state.growth.lots[id];
    return use !== null && wanted(use) && isOpenLot(state, id);
  });
}
