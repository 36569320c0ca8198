// One hour of a crop's life. Warmth, water, light, air and fertilizer multiply into its growth; the same hour adds
// to the record of its care, and bad weather takes health.
import type { AirSample } from "../../api/weather";
import { clamp, clamp01, smoothstep } from "../../core/math";
import type { Rng } from "../../core/rng";
import { hoursPerDay, seasons } from "../../core/time";
import { type CropDef, cropDefs } from "./crops";
import { type PlantedTile, quality } from "./tiles";

/** What is the same for every tile in an hour. */
export interface GrowingHour {
  daytime: boolean;
  winter: boolean;
  /** The seed is of the drought-hardy kind. */
  hardy: boolean;
}

/** What a crop feels of the air. */
export type GrowingAir = Pick<AirSample, "temp" | "cloud" | "rain" | "aqi" | "co2">;

/** How a kind of seed bears drought and heat. */
interface Hardiness {
  /** Growth stops at the first moisture and is full from the second. */
  wilting: number;
  watered: number;
  /** Below this moisture the plant loses `droughtDamage` an hour. */
  parched: number;
  droughtDamage: number;
  /** Degrees above the crop's band that it bears unharmed. */
  heatMargin: number;
}

const ordinarySeed: Hardiness = { wilting: 0.08, watered: 0.35, parched: 0.06, droughtDamage: 0.035, heatMargin: 3 };
const hardySeed: Hardiness = { wilting: 0.04, watered: 0.24, parched: 0.03, droughtDamage: 0.018, heatMargin: 5 };

const healingPerHour = 0.01;

/** The moisture that soil loses in an hour, less what the rain brings. */
export function dryingOf({ temp, cloud, humidity, rain }: AirSample): number {
  const evaporation = 0.01 + 0.0028 * Math.max(0, temp - 10) * (1 - 0.5 * cloud) + (humidity < 0.35 ? 0.006 : 0);
  return evaporation - 0.06 * rain;
}

/** `hour` is that of the day. */
export function growingHour(hour: number, season: number, hardy: boolean): GrowingHour {
  return { daytime: hour >= 6 && hour <= 19, winter: season === seasons.winter, hardy };
}

/** For a crop that is alive and not yet ripe. */
export function growCrop(tile: PlantedTile, air: GrowingAir, hour: GrowingHour, rng: Rng): void {
  const crop = cropDefs[tile.crop];
  const seed = hour.hardy ? hardySeed : ordinarySeed;
  const warmth = temperatureFactor(crop, air.temp);

  const water = smoothstep(seed.wilting, seed.watered, tile.moist);
  const pace = (0.15 + 0.85 * warmth) * water * skyFactor(air, hour) * (tile.fert ? 1.35 : 1);
  const gained = pace / (crop.days * hoursPerDay);
  tile.growth = Math.min(1, tile.growth + gained);

  const care = smoothstep(0.12, 0.45, tile.moist) * (tile.fert ? 1 : 0.82) * tile.health * (0.75 + 0.25 * warmth);
  tile.cs += care * gained;
  tile.cn += gained;

  if (tile.crop === "pumpkin" && tile.giant === 0 && tile.growth > 0.45) {
    tile.giant = tile.fert && quality(tile) >= 0.85 && rng.chance(0.12) ? 1 : -1;
  }

  const damage = damageOf(crop, seed, tile.moist, air);
  tile.health = clamp01(damage > 0 ? tile.health - damage : tile.health + healingPerHour);
}

/** 1 across the crop's best temperatures, falling to 0 at both ends of its band. */
function temperatureFactor({ tmin, topt0, topt1, tmax }: CropDef, temp: number): number {
  return clamp01(temp < topt0 ? (temp - tmin) / (topt0 - tmin) : 1 - (temp - topt1) / (tmax - topt1));
}

/** Light, smog, carbon dioxide and season. */
function skyFactor({ cloud, aqi, co2 }: GrowingAir, { daytime, winter }: GrowingHour): number {
  const light = daytime ? 1.35 * (1 - 0.35 * cloud) : 0.2;
  const cleanAir = clamp(1 - (aqi - 80) / 260, 0.25, 1);
  const carbon = 1 + clamp((co2 - 420) / 900, 0, 0.2);
  return light * cleanAir * carbon * (winter ? 0.45 : 1);
}

function damageOf({ tmax }: CropDef, seed: Hardiness, moist: number, { temp, aqi, rain }: GrowingAir): number {
  const overheated = temp - tmax - seed.heatMargin;
  const drought = moist < seed.parched ? seed.droughtDamage : 0;
  const heat = overheated > 0 ? (0.03 * (overheated + 1)) / 3 : 0;
  const frost = temp < 0 ? 0.04 : 0;
  const smog = aqi > 200 ? (aqi - 200) / 4000 : 0;
  const downpour = rain > 14 ? 0.02 : 0;
  return drought + heat + frost + smog + downpour;
}
