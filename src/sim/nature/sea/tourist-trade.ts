// The businesses that live on tourists, and how each area's spending is shared among them.

import type { TourismPool } from "../../../api/coast";
import { ownValue } from "../../../core/json";
import { lotById } from "../../../core/valley/lots";
import { openLotsOfUse } from "../../common/lot-lookups";
import type { BusinessKind } from "../../economy/firms/kinds";
import { businessKinds } from "../../economy/firms/kinds";
import type { SimState } from "../../kernel/state";

export type TourismBusiness = [lotId: string, use: string, pool: TourismPool, kind: BusinessKind];

/** Visitors spend less in a recession and more in a boom. */
export function travelClimate({ macro: { phase } }: SimState): number {
  if (phase === "recession") return 0.8;
  return phase === "boom" ? 1.1 : 1;
}

/** The area whose tourists a business on this lot serves. */
export function tourismPool(lotId: string, use: string): TourismPool {
  const district = lotById.get(lotId)?.district;
  if (district === "mountain") return "mountain";
  if (ownValue(businessKinds, use)?.park) return "park";
  return district === "shores" ? "shores" : "east";
}

/** Those that are open, in the order of the lots. */
export function tourismBusinesses(state: SimState): TourismBusiness[] {
  const businesses: TourismBusiness[] = [];
  for (const id of openLotsOfUse(state)) {
    const use = state.growth.lots[id].use ?? "";
    const kind = ownValue(businessKinds, use);
    if (kind?.tourism) businesses.push([id, use, tourismPool(id, use), kind]);
  }
  return businesses;
}

/** The dollars a day that go to businesses of one use in an area. The caller divides them among those. */
export function tourismShare(state: SimState, use: string, pool: TourismPool): number {
  const weight = ownValue(businessKinds, use)?.tourism;
  if (!weight) return 0;
  let allWeights = weight;
  for (const [, otherUse, otherPool, kind] of tourismBusinesses(state)) {
    if (otherPool === pool && otherUse !== use) allWeights += kind.tourism ?? 0;
  }
  return (state.tourism.pool[pool] * weight) / allWeights;
}
