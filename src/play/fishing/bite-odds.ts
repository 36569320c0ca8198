// How likely each species is to bite under given conditions, and how often anything bites at all.

import type { FishingContext, FishingSpot } from "../../api/fishing-conditions";
import { coldActivityFactor, habitatScoreAtDepth, speciesWaterTemp } from "../../core/fish/habitat";
import type { FishSpecies } from "../../core/fish/species";
import { fishSpecies } from "../../core/fish/species";
import { hotSpotKinds } from "../../core/fish/species-types";
import type { TackleId } from "../../core/fish/tackle";
import { tackleDefs } from "../../core/fish/tackle";
import { waterBody } from "../../core/fish/waters";
import { clamp, positivePart } from "../../core/math";
import type { Angler } from "./angler";
import { fishingContext } from "./conditions";

/** They feed under the ice, as all cold-water fish do. */
const iceFeeders: ReadonlySet<string> = new Set(["perch", "pike", "walleye", "crappie", "bluegill", "burbot"]);

/** The species' habitat score, worked out once for a context. */
export function suitAt(species: FishSpecies, ctx: FishingContext): number {
  let score = ctx.suit.get(species.id);
  if (score === undefined) {
    score = habitatScoreAtDepth(species, ctx.env, ctx.depth);
    ctx.suit.set(species.id, score);
  }
  return score;
}

export function weightOf(species: FishSpecies, ctx: FishingContext, tackle: TackleId | null): number {
  if (!species.water.includes(ctx.water)) return 0;
  let weight = species.weight * species.time[ctx.tod] * species.season[ctx.season];
  weight *= habitatFactor(species, ctx);
  if (species.id === "snakehead") weight *= invasionFactor(ctx);
  if (ctx.mayfly && tackle && tackleDefs[tackle].kind === "fly") weight *= 1.8;
  if (ctx.rise) weight *= ctx.rise[species.id] ?? ctx.rise.all;
  if (species.run && species.run.season !== ctx.season) weight *= 0.15;
  weight *= weatherFactor(species, ctx);
  weight *= (tackle && species.bait[tackle]) ?? 0.12;
  weight *= depthFactor(species, ctx.depth);
  weight *= 1 + species.cover * (ctx.cover - 0.35);
  weight *= clamp(ctx.health[species.guild], 0.02, 1.6);
  if (ctx.ice && species.guild !== "cold" && !iceFeeders.has(species.id)) weight *= 0.3;
  return positivePart(weight);
}

function habitatFactor(species: FishSpecies, ctx: FishingContext): number {
  const { env, hot } = ctx;
  const { need, hot: likings } = species.likes;
  const activity = coldActivityFactor(species, speciesWaterTemp(species, env, ctx.depth));
  let factor = (0.25 + 0.85 * suitAt(species, ctx)) * (0.3 + 0.7 * activity);
  if (need && (env.algae < (need.algae ?? 0) || (env.dirtySea ?? 0) < (need.dirtySea ?? 0))) factor *= 0.03;
  for (const name of hotSpotKinds) {
    const strength = hot[name];
    if (strength) factor *= 1 + ((likings[name] ?? (name === "drain" ? 0.85 : 1)) - 1) * strength;
  }
  return factor;
}

/** Snakeheads bite only where they have been let loose, and spread from a badly invaded lake into the river. */
function invasionFactor({ invasion, water }: FishingContext): number {
  if (!invasion) return 0;
  if (invasion.body === waterBody[water]) return 3 * invasion.level;
  return water === "river" && invasion.body === "lake" && invasion.level > 0.5 ? 3 * invasion.level * 0.5 : 0;
}

function weatherFactor({ weather: likes }: FishSpecies, { weather }: FishingContext): number {
  let factor = 1;
  if (weather.overcast) factor *= likes.overcast ?? 1;
  if (weather.rain) factor *= likes.rain ?? 1;
  if (weather.front || weather.storm) factor *= likes.front ?? 1;
  if (weather.clear) factor *= likes.clear ?? 1;
  return factor;
}

function depthFactor(species: FishSpecies, cells: number): number {
  if (species.depth === "shallow") return cells <= 2 ? 1.4 : cells <= 4 ? 0.9 : 0.5;
  if (species.depth === "deep") return cells >= 5 ? 1.5 : cells >= 3 ? 1 : 0.4;
  if (species.depth === "mid") return cells >= 2 && cells <= 6 ? 1.3 : 0.7;
  return 1;
}

/** Bites a second on the line's tackle. It leaves the context and the total of the weights for `pickCatch`. */
export function biteRate(angler: Angler, spot: FishingSpot): number {
  const ctx = fishingContext(angler, spot);
  ctx.ice = spot.ice;
  const { tackle } = angler;
  let total = 0;
  for (const species of fishSpecies) total += weightOf(species, ctx, tackle);
  angler.ctx = ctx;
  angler.sumW = total;
  const gear = (0.8 + 0.3 * angler.rod.sense) * (ctx.chum ? 1.9 : 1) * (angler.J.charms.finder ? 1.1 : 1);
  return 0.0032 * total ** 0.75 * gear;
}

/** Seconds until something takes a bait that lies still. */
export function nextBite(angler: Angler, spot: FishingSpot): number {
  const rate = Math.max(0.004, biteRate(angler, spot));
  return clamp(-Math.log(1 - Math.random()) / rate, 3, 180);
}
