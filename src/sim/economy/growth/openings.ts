// New businesses on the commercial lots: at most one a day, of the kind that would earn the most there.

import type { LotState } from "../../../api/growth";
import { ownValue } from "../../../core/json";
import { clamp01 } from "../../../core/math";
import { hasTrait } from "../../../core/valley/business-traits";
import type { LotDef } from "../../../core/valley/lot-def";
import { lotDef } from "../../../core/valley/lots";
import { isCoolingDown, lotCooldown } from "../../common/growth-state";
import { commercialLotIds, isBuildingSite, isFreeLot, takenLotStatuses } from "../../common/lot-lists";
import { lotFirmIds, lotsOf } from "../../common/lot-lookups";
import { setLotStatus } from "../../common/lot-status";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { businessKinds } from "../firms/kinds";
import type { LotCensus } from "../lots/business-demand";
import { businessScore, lotCensus, viableScore } from "../lots/business-demand";
import { businessSite } from "../lots/lot-firms";
import { lotOwnerName, ownerOfLot, pickUnusedName } from "../lots/lot-names";

/**
 * Lots are tried in the order of commercialLotIds, and a failed draw passes the turn to the next
 * one. The function returns after the first opening, so the census and the taken lots counted
 * before the loop never go out of date within it.
 */
export function commercialLotsDaily(ctx: SimContext): void {
  const { S: state } = ctx;
  const { day } = ctx.time();
  if (day < 3) return;
  const census = lotCensus(state);
  const taken = lotsOf(state, commercialLotIds).filter(({ status }) => takenLotStatuses.includes(status));
  for (const plan of commercialLotIds.map(lotDef)) {
    if (!isOnOffer(state, plan, day)) continue;
    const best = bestUse(ctx, plan, taken, census);
    // A use that just reaches viableScore opens on 10% of days, and one that is 1 or more above it
    // on 35%. Nothing is drawn for a lot without a good enough use.
    if (!best || best.score < viableScore || ctx.rngE() > 0.1 + 0.25 * clamp01(best.score - viableScore)) continue;
    const { use } = best;
    const depot = use === "trashco" ? secondDepotIdentity(ctx) : null;
    const name = depot?.name ?? pickUnusedName(ctx, businessKinds[use].names);
    // A depot whose parent has no owner gets one in the usual way, as does any other business.
    const owner = depot?.owner ?? lotOwnerName(ctx, plan.id, use);
    setLotStatus(ctx, plan.id, "approved", businessSite(plan.id, use, name, owner));
    return;
  }
}

/** A new trash depot belongs to the hauler or the landfill that is there already. */
function secondDepotIdentity({ S: state }: SimContext): { name: string; owner: string | null } | null {
  // A hauler comes before a landfill as the parent. The old ending is removed first, so a name
  // never carries "(second depot)" twice, and "Valley Landfill" becomes "Valley Waste & Hauling".
  const [hauler] = lotFirmIds(state, "trashco");
  const [landfill] = lotFirmIds(state, "landfill");
  const parent = hauler ?? landfill;
  if (!parent) return null;
  const { name } = state.firms[parent];
  return {
    name: hauler
      ? `${name.replace(/ \(second depot\)$/, "")} (second depot)`
      : `${name.replace(/ Landfill$/, "")} Waste & Hauling`,
    owner: ownerOfLot(state, parent),
  };
}

function isOnOffer({ growth }: SimState, plan: LotDef, day: number): boolean {
  const lot = growth.lots[plan.id];
  if (plan.wild || !isFreeLot(lot, day, 6) || lot.successorDay) return false;
  // Lots marked afterHomes wait until growth.roads lists their area, so shops there follow the
  // houses.
  return !plan.afterHomes || growth.roads.includes(plan.area ?? "");
}

function bestUse(ctx: SimContext, plan: LotDef, taken: readonly LotState[], census: LotCensus) {
  const { growth, stats } = ctx.S;
  let best: { use: string; score: number } | null = null;
  for (const use of plan.uses) {
    // A lot can list uses that are not businesses; they have no kind here and are passed over.
    const kind = ownValue(businessKinds, use);
    if (!kind || kind.minPop > stats.population) continue;
    const others = taken.filter((lot) => lot.use === use && lot.id !== plan.id);
    // One business of a kind is the limit in town, or two for kinds with the "pairs" trait. Places
    // still being built count as well.
    if (others.length >= (hasTrait(use, "pairs") ? 2 : 1)) continue;
    if (isCoolingDown(growth, lotCooldown(plan.id, use), ctx.time().day)) continue;
    // The score is for the market as it would be after opening: one open shop and this one make 2.
    // Building sites are added because they will compete too.
    const outlets = (census.open.get(use) ?? 0) + others.filter(isBuildingSite).length + 1;
    const score = businessScore(ctx, use, outlets, plan.id, census);
    // Only a higher score replaces the best, so at a tie the use listed first on the lot stays.
    if (!best || score > best.score) best = { use, score };
  }
  return best;
}
