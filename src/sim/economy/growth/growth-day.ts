// The town's development at midnight. The steps share a generator, so their order is behaviour.

import type { GrowthSummary } from "../../../api/growth";
import { roundTo, totalOf } from "../../../core/math";
import { housingStats } from "../../common/housing";
import { industrialLotIds, isBuildingSite } from "../../common/lot-lists";
import {
  civicUseBuilt,
  hasOpenLotOfUse,
  isOpenLot,
  lotsOf,
  openLotsOfUse,
  openVenueLots,
  schoolBuilt,
} from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { civicPermitsDaily, schoolProposalDaily } from "./civic-bills";
import { buildProgressDaily } from "./construction";
import { homeBuilderDaily } from "./home-builder";
import { immigrationDaily } from "./immigration";
import { industryPermitsDaily, recyclingProposalDaily } from "./industry-bills";
import { commercialLotsDaily } from "./openings";
import { successorsDaily } from "./successors";
import { vacancyDaily } from "./vacancy";

/**
 * Building comes first, so a lot approved during the day is cleared at the next midnight and gets
 * its first day's work at the one after. Immigration comes before the homes builder, who acts on
 * the pressure that it leaves. civicPermitsDaily holds back while a permit is pending, so a
 * proposal made earlier in the same night can keep it waiting.
 */
export function growthDaily(ctx: SimContext): void {
  buildProgressDaily(ctx);
  immigrationDaily(ctx);
  homeBuilderDaily(ctx);
  successorsDaily(ctx);
  commercialLotsDaily(ctx);
  industryPermitsDaily(ctx);
  recyclingProposalDaily(ctx);
  schoolProposalDaily(ctx);
  civicPermitsDaily(ctx);
  vacancyDaily(ctx);

  const { S: state } = ctx;
  // Amenity and summary are taken after the steps, so a library finished tonight counts at once.
  // Taken earlier, they would describe yesterday's lots.
  state.growth.amenity = amenityBonus(state);
  state.growth.summary = growthSummary(state);
  pushCapped(state.growth.popHist, ctx.population(), 90);
}

/** What tomorrow's attractiveness gains from things to do and places to go. */
function amenityBonus(state: SimState): number {
  // The two factors are multiplied and measured against 0.8: both at 1 add 0.006, while either at
  // 0 takes away 0.024. Venues stop counting at ten, which is worth 0.12.
  const { beachF, airF } = state.tourism;
  return (
    0.012 * Math.min(10, openVenueLots(state).length) +
    (schoolBuilt(state) ? 0.03 : 0) +
    (hasOpenLotOfUse(state, "pharmacy") ? 0.01 : 0) +
    (civicUseBuilt(state, "library") ? 0.02 : 0) +
    (civicUseBuilt(state, "firestation") ? 0.01 : 0) +
    0.03 * (beachF * airF - 0.8)
  );
}

/**
 * Rounds only what is shown, and the state keeps its full precision for the next day. The weekly
 * sums take whatever entries there are in a town younger than seven days. Closed lots include the
 * abandoned ones, and the opened count leaves out the school, which openDoors does not add.
 */
function growthSummary(state: SimState): GrowthSummary {
  const { arrivals, departures, attract, pressure, opened, closed } = state.growth;
  const { homes, cap, res, emptyHouses, vacancy } = housingStats(state);
  const lots = lotsOf(state);
  return {
    homes,
    capacity: cap,
    residents: res,
    emptyHouses,
    vacancy: roundTo(vacancy, 3),
    lotsBuilt: lots.filter(({ status }) => status === "built").length,
    lotsBuilding: lots.filter(isBuildingSite).length,
    businesses: openLotsOfUse(state).length,
    industries: industrialLotIds.filter((id) => isOpenLot(state, id)).length,
    closedLots: lots.filter(({ status }) => status === "closed" || status === "abandoned").length,
    arrivals7: totalOf(arrivals.slice(-7)),
    departures7: totalOf(departures.slice(-7)),
    attract: roundTo(attract, 3),
    pressure: roundTo(pressure, 2),
    opened,
    closed,
  };
}
