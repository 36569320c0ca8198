// How many tourists come today, and where they spend: it follows the beach, the park, the air and the valley's name.

import type { TourismPool } from "../../../api/coast";
import type { Point } from "../../../core/geometry";
import { clamp, clamp01, lerp, positivePart } from "../../../core/math";
import type { SimContext } from "../../kernel/context";
import { cellCount, cellIndex } from "../../kernel/grid";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { greenery } from "../ecology/vegetation";
import { seaHistoryDays, tourismSeasonFactor } from "./sea-state";
import { type TourismBusiness, tourismBusinesses, travelClimate } from "./tourist-trade";

/**
 * Dollars a day in each area, not heads.
 */
type Pools = Record<TourismPool, number>;

/** Dollars that one spends in a day. */
const visitorSpend = 85;
/**
 * Hunters enter the pools as dollars and are then counted at a visitor's rate: 100 of them bring
 * 5500, which reads as about 65 visitors.
 */
const hunterSpend = 55;

/**
 * The attractions must be rated first, since the pools are worked out from today's ratings, and
 * those in turn need the sea's quality and closed beach to be up to date.
 */
export function countTourists(ctx: SimContext): void {
  const { tourism, wild } = ctx.S;
  rateAttractions(ctx);
  const businesses = tourismBusinesses(ctx.S);
  const { shores, park, east, mountain } = spendingPools(ctx, businesses);

  tourism.beds = businesses.reduce((beds, [, , , kind]) => beds + (kind.lodging ?? 0), wild.cabinBeds);
  // Those who stop on the east strip are only passing through.
  tourism.visitors = Math.round((shores + park + mountain) / visitorSpend);
  tourism.overnight = Math.min(tourism.beds, Math.round(0.35 * tourism.visitors));
  tourism.pool = {
    shores: Math.round(shores),
    park: Math.round(park),
    east: Math.round(east),
    mountain: Math.round(mountain),
  };
  pushCapped(tourism.hist, tourism.visitors, seaHistoryDays);
}

function rateAttractions(ctx: SimContext): void {
  const { tourism, sea, wildlife, econ, hunt } = ctx.S;
  const { beach, park } = ctx.G.spots;
  tourism.airF = airAppeal(ctx.S, beach);
  // A closed beach falls to 0.35 whatever its water; an open one has a quality of at least 0.45
  // and so keeps about 0.75 or more, before the fish take up to 15 percent.
  tourism.beachF = (sea.closedBeach ? 0.35 : 0.55 + 0.45 * sea.quality) * (0.85 + 0.15 * clamp01(sea.fish));

  const animals = 0.75 + 0.25 * clamp01((wildlife.deer + wildlife.birds) / 2);
  const protection = econ.park.protected ? 1 : 0.82;
  const herd = 0.85 + 0.15 * clamp01(hunt.parkHerd);
  tourism.parkF = clamp(parkGreenery(ctx) * animals * airAppeal(ctx.S, park) * protection * herd, 0.2, 1.3);
  // The name follows slowly, 5 percent of the way a day: from 0.6 towards 0.9 it reaches 0.615.
  tourism.reputation = lerp(tourism.reputation, (tourism.beachF * tourism.airF + tourism.parkF) / 2, 0.05);
}

function airAppeal({ grids }: SimState, [x, z]: Readonly<Point>): number {
  // No loss up to an index of 50, a quarter at 100, and half from 150 on.
  return 1 - 0.5 * clamp01((grids.aqiDay[cellIndex(x, z)] - 50) / 100);
}

/** 1 for ordinary woods. */
function parkGreenery({ S: { grids }, G: { park } }: SimContext): number {
  let green = 0;
  let cells = 0;
  for (let cell = 0; cell < cellCount; cell++) {
    if (park[cell] <= 0.5) continue;
    green += greenery(grids, cell);
    cells++;
  }
  // A mean of 0.6 gives 0.8. A map without park cells gets 1 instead of a division by zero.
  return cells > 0 ? green / cells / 0.75 : 1;
}

function spendingPools(ctx: SimContext, businesses: readonly TourismBusiness[]): Pools {
  const { tourism, weather, wild } = ctx.S;
  const season = tourismSeasonFactor[ctx.time().season];
  const wet = weather.yRain > 6 ? 0.55 : 1;
  const cycle = travelClimate(ctx.S);
  const fame = 0.7 + 0.6 * tourism.reputation;
  const demand = season * wet * cycle * fame;
  // Each open shore business after the fifth draws 4 percent more: eight give 1.12, five or fewer
  // give 1.
  const resort = 1 + 0.04 * positivePart(businesses.filter(([, , pool]) => pool === "shores").length - 5);
  const hunters = hunterSpending(ctx.S, businesses);
  // Rain and fame do not touch the east strip, and the season only softly: winter's 0.2 still
  // leaves 0.76 of its trade.
  return {
    shores: 9000 * demand * tourism.beachF * tourism.airF * resort + wild.hatchWatch + hunters.shores,
    park: 2400 * demand * tourism.parkF + hunters.park + wild.birding * wet,
    east: 900 * cycle * (0.7 + 0.3 * season) + hunters.east,
    mountain: wild.pool * wet * fame + hunters.mountain,
  };
}

/** Hunters spend where they sleep: never in a hotel, and by choice near the park. */
function hunterSpending({ hunt, wild }: SimState, businesses: readonly TourismBusiness[]): Pools {
  const beds: Pools = { shores: 0, park: 0, east: 0, mountain: wild.cabinBeds };
  for (const [, use, pool, kind] of businesses) {
    // Mountain beds are the cabins already entered above, so lodging there is passed over. A park
    // bed weighs double: 10 in the park and 20 on the shores split the dollars evenly.
    if (use !== "hotel" && pool !== "mountain") beds[pool] += (kind.lodging ?? 0) * (pool === "park" ? 2 : 1);
  }
  const allBeds = beds.shores + beds.park + beds.east + beds.mountain;
  const dollars = hunt.visitors * hunterSpend;
  // Without a bed anywhere the park gets all the dollars, which also keeps the shares from
  // dividing by zero.
  if (allBeds <= 0) return { shores: 0, park: dollars, east: 0, mountain: 0 };
  const share = (pool: TourismPool) => (dollars * beds[pool]) / allBeds;
  return { shores: share("shores"), park: share("park"), east: share("east"), mountain: share("mountain") };
}
