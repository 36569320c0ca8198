// The Tamarack country: what has been built there, what that does to the creek, and who comes to visit.

import type { Firm } from "../../../api/firms";
import { ownValue } from "../../../core/json";
import { clamp, clamp01, roundTo } from "../../../core/math";
import { moneyText } from "../../../core/text";
import { seasons } from "../../../core/time";
import { isOpenFirm } from "../../common/accounts";
import type { SimContext } from "../../kernel/context";
import type { SimState } from "../../kernel/state";
import { travelClimate } from "../../nature/sea/tourist-trade";
import { postNews } from "../../politics/news/post-news";
import { builtCabins, lotBuilt, newsEvery, newsOnce } from "./wild-rules";

/**
 * One reading of the lots, passed to the day's steps so that they agree on what stands.
 */
export interface TamarackBuilt {
  ski: boolean;
  camp: boolean;
  hall: boolean;
  /** Lot ids, and how many of them are holiday homes. */
  cabins: string[];
  holidayCabins: number;
}

/** What a holiday cabin adds to the day's pool of visitors, by season. */
const cabinDraw = [150, 300, 120, 250];
/**
 * Takes the place of the winter figure in cabinDraw; it is not added to it.
 */
const cabinDrawWhenSkiing = 1100;
const bedsInACabin = 6;

export function whatIsBuilt(state: SimState): TamarackBuilt {
  const cabins = builtCabins(state);
  return {
    ski: lotBuilt(state, "ski"),
    camp: lotBuilt(state, "tm_camp"),
    hall: lotBuilt(state, "hallc"),
    cabins,
    holidayCabins: cabins.filter((id) => state.growth.lots[id].holiday).length,
  };
}

/**
 * The hall is opened before the creek is worked out, so its warmth counts from the first day.
 * Warmth and quality are computed anew each day and do not build up.
 */
export function tamarackDay(ctx: SimContext, { ski, camp, hall, cabins }: TamarackBuilt): void {
  const { wild, firms } = ctx.S;
  const { tamarack } = wild;
  if (ski) investInSkiArea(firms.ski);
  // wild.hallC holds the opening day and so guards the one-time additions to the data center.
  if (hall && !wild.hallC) openDataHall(ctx);
  const { closed, util } = firms.datacenter;
  // Ranges from 1.5 for an idle hall to 4 for a fully used one; a closed data center warms
  // nothing.
  tamarack.warm = hall && !closed ? roundTo(1.5 + 2.5 * clamp01(util), 2) : 0;
  // Two cabins, the camp and the hall leave 1 - 0.06 - 0.03 - 0.02 = 0.89. The floor of 0.3 keeps
  // heavy building from emptying the place.
  tamarack.quality = roundTo(clamp(1 - 0.03 * cabins.length - (camp ? 0.03 : 0) - (hall ? 0.02 : 0), 0.3, 1), 3);
  // More than 2.5 degrees means the data center is over 40 percent used.
  if (ctx.time().season !== seasons.summer || tamarack.warm <= 2.5) return;
  newsOnce(ctx, "tamarack_warm", () => {
    const body = `The creek below Hall C is running ${tamarack.warm.toFixed(1)} degrees warmer than it should, all the way down to the beaver pond. Anglers say the trout have gone deep and the fly hatch is thin.`;
    postNews(ctx, "environment", "Trout struggle in a warm Tamarack Creek", body, 1);
  });
}

export function mountainVisitorsDay(ctx: SimContext, built: TamarackBuilt): void {
  const { wild, gov } = ctx.S;
  const { ski, camp, cabins, holidayCabins } = built;
  const { season } = ctx.time();
  const skiing = ski && season === seasons.winter;
  // Two holiday cabins in a ski winter add 2200 to the skiers; without the ski area they would add
  // 500 to the winter's 200.
  const visitors =
    seasonsVisitors(ctx.S, season, ski) + holidayCabins * (skiing ? cabinDrawWhenSkiing : cabinDraw[season]);
  // The stamp in wild.skiCabins makes this a single rise. Otherwise the values would compound day
  // after day.
  if (ski && cabins.length > 0 && !wild.skiCabins) raiseCabinValues(ctx, cabins);
  if (skiing && holidayCabins > 0) {
    newsEvery(ctx, "ski_cabins", 60, () => {
      const body = `Every holiday cabin at Tamarack Lake is let for the winter at about ${moneyText(380 + 40 * holidayCabins)} a night, to skiers from the city. The rental tax goes to the town.`;
      postNews(ctx, "business", "Tamarack cabins booked solid for ski season", body, 1);
    });
  }
  wild.cabinBeds = holidayCabins * bedsInACabin;
  // With neither ski area nor campground, little more than a third of the visitors come.
  wild.pool = Math.round(visitors * travelClimate(ctx.S) * (ski || camp ? 1 : 0.35));
  gov.budget += holidayCabins * (skiing ? 160 : 45);
  // Applied after the pool is set, as it scales that figure. A leaching of 0.4 takes 10 percent,
  // and from 1 on the loss stays at 25 percent.
  if (wild.leach > 0.2) wild.pool = Math.round(wild.pool * (1 - 0.25 * clamp01(wild.leach)));
}

/** A firm that earns in one season only could not carry the whole of its building loan. */
function investInSkiArea(firm: Firm | undefined): void {
  // The equity flag makes the investment happen once, though this is called on each day that the
  // ski area stands.
  if (!isOpenFirm(firm) || firm.equity) return;
  firm.equity = true;
  firm.debt = firm.debt0 = 90000;
  // Tops the cash up to 120000 and leaves a richer firm's money alone.
  firm.cash = Math.max(firm.cash, 120000);
}

function openDataHall(ctx: SimContext): void {
  const { datacenter } = ctx.S.firms;
  ctx.S.wild.hallC = ctx.time().day;
  datacenter.itCap += 25;
  datacenter.jobs += 5;
  datacenter.targetStaff += 4;
  const body =
    'Twenty-five megawatts of servers in the trees below Tamarack Lake. A pipe draws cold water from the lake, and it goes back into the creek a few degrees warmer. "You can hear it from the trail," says one hiker.';
  postNews(ctx, "business", "Cumulus opens Hall C on Tamarack Creek", body, 1);
}

/**
 * Creek quality matters in spring and summer, goats in summer alone. Autumn has a fixed figure,
 * and winter hangs on the ski area and the cold.
 */
function seasonsVisitors({ wild: { tamarack, goats }, weather }: SimState, season: number, ski: boolean): number {
  if (season === seasons.spring) return 600 * tamarack.quality;
  if (season === seasons.summer) return 1500 * tamarack.quality * (0.8 + 0.2 * clamp01(goats));
  if (season === seasons.autumn) return 700;
  // A seasonal mean of 4 degrees or more counts as no cold, and -4 or less as full cold. At 0
  // degrees it is 0.5, which gives 4030 skiers.
  const coldness = clamp01((4 - weather.seasonMean) / 8);
  return ski ? 5200 * (0.55 + 0.45 * coldness) : 200;
}

function raiseCabinValues(ctx: SimContext, cabins: readonly string[]): void {
  ctx.S.wild.skiCabins = ctx.time().day;
  for (const id of cabins) {
    const home = ownValue(ctx.S.homes, id);
    // A cabin without a home record is passed over; the others still get their rise.
    if (!home) continue;
    home.base *= 1.1;
    home.value *= 1.12;
  }
}
