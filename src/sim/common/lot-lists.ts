// The plan's lots sorted into the groups that the daily steps walk, each in the plan's order.

import type { LotState, LotStatus } from "../../api/growth";
import { fixedBuildings } from "../../core/valley/buildings";
import { type LotDef, lotDefs } from "../../core/valley/lots";

export const schoolLotId = "ph_school";

export const allLotIds = lotIdsWhere(() => true);
export const residentialLotIds = lotIdsWhere((lot) => lot.zone === "res" && !lot.reserved && !lot.wild);
export const wildHomeLotIds = lotIdsWhere((lot) => lot.zone === "res" && !!lot.wild && lot.uses[0] !== "mansion");
export const commercialLotIds = lotIdsWhere((lot) => lot.zone === "com" && !lot.reserved);
export const industrialLotIds = lotIdsWhere((lot) => lot.zone === "ind" && !lot.wild);
export const civicLotIds = lotIdsWhere((lot) => lot.zone === "civic" && !lot.reserved && lot.id !== schoolLotId);
export const publicServiceLotIds: readonly string[] = [
  ...civicLotIds,
  ...lotIdsWhere((lot) => commercialLotIds.includes(lot.id) && lot.uses.includes("police")),
];
export const homeBuildings = fixedBuildings.filter(({ type }) => type === "home" || type === "apartment");

/** Housing for several households. */
export const apartmentUses: ReadonlySet<string> = new Set(["apartment", "trailer", "townhouse", "complex"]);

/** A lot in one of these counts as taken by its use. */
export const takenLotStatuses: readonly LotStatus[] = ["approved", "building", "built", "closed", "abandoned"];

/** To follow "moved to". */
export const districtNames: Readonly<Record<string, string | undefined>> = {
  shores: "Dazediraz Shores",
  east: "the east strip",
  lake: "the lakeshore",
  west: "the west road",
  park: "Cedar Hollow",
  eastfield: "Eastfield",
  westridge: "the Westridge road",
};

/** Approved or under construction. */
export function isBuildingSite({ status }: LotState): boolean {
  return status === "approved" || status === "building";
}

/** A developer may have it: it is empty, abandoned, or has been closed for so many days, and is not the player's. */
export function isFreeLot({ status, since, playerHold }: LotState, today: number, daysClosed: number): boolean {
  if (playerHold) return false;
  return status === "empty" || status === "abandoned" || (status === "closed" && today - since >= daysClosed);
}

export function lotIdsWhere(test: (lot: LotDef) => boolean): readonly string[] {
  return lotDefs.filter(test).map((lot) => lot.id);
}
