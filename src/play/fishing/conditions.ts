// All that decides a bite at a spot, gathered from the clock, the weather and the town's fishery. It is asked every
// frame while a lure is worked, so it reads no blocks: what they tell rides on the spot.

import type { BitePlace, FishingContext, HotSpots } from "../../api/fishing-conditions";
import { timeOfDayBand } from "../../core/fish/day-parts";
import { dayParts } from "../../core/fish/legends";
import { mayflyHatch } from "../../core/fish/mayfly";
import type { WaterEnv } from "../../core/fish/waters";
import { isFreshWater, waterBody } from "../../core/fish/waters";
import { planeLength } from "../../core/geometry";
import type { Angler } from "./angler";

/** Metres from a chum slick within which fish gather. */
const slickRadius = 7;

export function fishingContext({ game, chum }: Pick<Angler, "game" | "chum">, spot: BitePlace): FishingContext {
  const { time, weather, fishery, hydro } = game.sim;
  const water = spot.type;
  const body = waterBody[water];
  const stock = fishery.stock[body];
  const tod = timeOfDayBand(time.hour);
  const { lights, ...hotByDay } = spot.hot;
  const hot = lights && tod === dayParts.night ? { ...spot.hot } : hotByDay;
  const env = withHotSpots(fishery.env[water], hot, fishery.env.outfallWarm);
  const trash = fishery.env.trash + (water === "mtcreek" || water === "beaver" ? fishery.env.leach : 0);
  return {
    water,
    depth: spot.depth,
    cover: spot.cover,
    tod,
    hour: time.hour,
    season: time.season,
    year: time.year,
    weather: {
      rain: weather.rainRate > 0.2,
      overcast: weather.cloudCover > 0.6,
      clear: weather.cloudCover < 0.25,
      front: weather.system === "front",
      storm: weather.system === "storm",
    },
    health: {
      cold: stock.cold,
      general: stock.general,
      tolerant: stock.tolerant,
      marine: stock.marine,
      chem: hydro.algae,
    },
    size: fishery.size[body] || 1,
    cleanDays: fishery.cleanDays[body],
    advisory: fishery.advisory[body] > time.day,
    env,
    hot,
    dirty: env.chem > 0.35 || env.algae > 0.3 || (water === "river" && trash > 0.6) || (env.dirtySea ?? 0) > 0.25,
    trash,
    mercury: isFreshWater(water) ? fishery.env.mercury : 0.3 + 0.3 * fishery.env.mercury,
    invasion: fishery.invasion,
    suit: new Map(),
    mayfly: mayflyHatch(game, water),
    chum: chum !== null && chum.until > time.totalHours && planeLength(chum.x - spot.x, chum.z - spot.z) < slickRadius,
    rise: game.lakelife.riseBoost(spot.x, spot.z) ?? null,
    ice: false,
  };
}

/** A copy: the fishery's own record stays as it is. */
function withHotSpots(water: WaterEnv, { outfall = 0, drain = 0, dock = 0 }: HotSpots, outfallWarm: number): WaterEnv {
  const env = { ...water };
  env.T += outfallWarm * 0.6 * outfall;
  env.chem += 0.2 * drain;
  env.silt += 0.3 * drain;
  env.algae += 0.1 * drain;
  if (dock > 0) env.dirtySea = (env.dirtySea ?? 0) + 0.2 * dock;
  return env;
}
