// The bay's day. The river brings it whatever the lake gets; its water decides the fish, the beach and the tourists.

import { ownValue } from "../../../core/json";
import { clamp, clamp01, lerp, roundTo } from "../../../core/math";
import { seasons } from "../../../core/time";
import { openLotsOfUse } from "../../common/lot-lookups";
import type { SimContext } from "../../kernel/context";
import { pushCapped } from "../../kernel/helpers";
import type { SimState } from "../../kernel/state";
import { type SeaStory, seaHistoryDays, tourismSeasonFactor } from "./sea-state";
import { countTourists } from "./tourism-day";

export function seaTourismDaily(ctx: SimContext): void {
  const { sea, tourism, firms, westridge } = ctx.S;
  const { season } = ctx.time();
  const cannery = ownValue(firms, "sh_can");
  const canneryLoad = cannery && !cannery.closed ? 0.04 * (cannery.util || 0.6) : 0;

  moveWater(ctx.S, canneryLoad);
  moveBoatFuel(ctx.S, season);
  const quality = 1 - 0.55 * clamp01(sea.chem / 1.2) - 0.4 * clamp01(sea.algae / 0.5) - 0.08 * sea.fuel;
  sea.quality = clamp01(quality);
  followFishery(ctx.S, canneryLoad);

  pushCapped(sea.fishHist, roundTo(sea.fish, 3), seaHistoryDays);
  pushCapped(sea.qualityHist, roundTo(sea.quality, 3), seaHistoryDays);
  sea.closedBeach = sea.quality < 0.45;
  if (westridge.leak) sea.spillDays++;
  tellOnce(ctx, "beach_closed", sea.closedBeach, { kind: "beach_closed", sea });
  tellOnce(ctx, "sea_bloom", sea.algae > 0.4, { kind: "bloom", sea });
  tellOnce(ctx, "sea_fish_low", sea.fish < 0.45, { kind: "fish_low", sea });

  countTourists(ctx);
  tellOnce(ctx, "tourist_boom", season === seasons.summer && tourism.visitors > 150, {
    kind: "tourist_boom",
    T: tourism,
  });
}

function moveWater({ sea, hydro, westridge, weather }: SimState, canneryLoad: number): void {
  const chem = 0.22 * hydro.lakeChem + (westridge.leak ? 0.35 : 0) + 0.4 * canneryLoad;
  // A spill reaches the bay in days, and takes weeks to wash out of it.
  sea.chem = lerp(sea.chem, chem, chem > sea.chem ? 0.35 : 0.08);
  sea.nutrients = lerp(sea.nutrients, 0.25 * hydro.nutrients + canneryLoad + 0.02, 0.15);
  sea.temp = lerp(sea.temp, weather.seasonMean + 1, 0.1);
  const warmth = clamp01((sea.temp - 14) / 10);
  sea.algae = clamp01(sea.algae + sea.nutrients * warmth * 0.35 * (1 - sea.algae) - 0.1 * sea.algae);
}

function moveBoatFuel(state: SimState, season: number): void {
  const { sea, fishery } = state;
  const charters = (0.2 * openLotsOfUse(state, "charters").length * tourismSeasonFactor[season]) / 1.4;
  const traffic = clamp01(charters + 0.8 * (fishery.fleetPressure ?? 0) + 0.04 * sea.boatHours);
  sea.fuel = clamp01(lerp(sea.fuel, traffic, 0.35));
  sea.boatHours = 0;
}

/** The sea's fish are the fishery's marine stock, which feels the fleet from tomorrow on. */
function followFishery({ sea, fishery, firms }: SimState, canneryLoad: number): void {
  const harbourBuys = ownValue(firms, "hb_fish")?.closed === false;
  fishery.fleetPressure = roundTo(clamp(5 * canneryLoad + (harbourBuys ? 0.08 : 0), 0, 0.6), 3);
  sea.fish = clamp(fishery.stock.sea.marine, 0.03, 1.3);
  sea.catchToday = 0;
  sea.catchKg = 0;
}

/** A story is told when its condition becomes true, and not again until it has been false. */
function tellOnce(ctx: SimContext, flag: string, holds: boolean, story: SeaStory): void {
  const { flags } = ctx.S.sea;
  if (holds && !flags[flag]) ctx.story("sea", story);
  flags[flag] = holds;
}
