// What has taken the bait (a legend, the bottle trail's next find, junk or a fish), and what kind of specimen it is.

import type { FishingContext } from "../../api/fishing-conditions";
import type { FishingJournal } from "../../api/fishing-journal";
import { randomEntry } from "../../core/chance";
import { yearOfDay } from "../../core/fish/day-parts";
import { conditionFactor } from "../../core/fish/habitat";
import type { JunkCatch } from "../../core/fish/junk";
import { junkCatches } from "../../core/fish/junk";
import type { LegendFish } from "../../core/fish/legends";
import { legendaryFish } from "../../core/fish/legends";
import { ageFromLength, fishLengthFromWeight, sizeClass } from "../../core/fish/measures";
import type { FishSpecies } from "../../core/fish/species";
import { fishSpecies, speciesOf } from "../../core/fish/species";
import type { WaterKind } from "../../core/fish/waters";
import { isFreshWater } from "../../core/fish/waters";
import { clamp, roundTo, twoPi } from "../../core/math";
import type { Angler, FishRoll, PendingCatch } from "./angler";
import { suitAt, weightOf } from "./bite-odds";

/** The waters into which the town's trash finds its way. */
const litteredWaters: readonly WaterKind[] = ["pond", "lake", "river", "mtcreek", "beaver"];

/** `ctx` is the context of the last `biteRate`, which also left the total of the weights. */
export function pickCatch(angler: Angler, ctx: FishingContext): PendingCatch {
  // Legends are tried in list order and the first to pass wins, so at most one is picked. Each
  // that mayBite admits gets its own draw of 1.2 in 100; a barred one uses up no draw.
  const legend = legendaryFish.find((fish) => mayBite(fish, angler, ctx) && Math.random() < 0.012);
  if (legend) return { legend };
  // Junk is drawn only when the trail has nothing to offer, and a species only when both come up
  // empty.
  const junk = angler.game.quests.trailPick(ctx, angler.bob) ?? pickJunk(ctx);
  return junk ? { junk } : { sp: pickSpecies(angler, ctx) };
}

function mayBite(legend: LegendFish, { J, tackle }: Angler, ctx: FishingContext): boolean {
  if (J.legends[legend.id] || !tackle || !legend.bait.includes(tackle)) return false;
  if (legend.water !== ctx.water && !(legend.water === "surf" && ctx.water === "harbor")) return false;
  // A landed rival keeps this legend away for the rest of the year in which it was landed.
  const rival = legend.rival ? J.legends[legend.rival] : undefined;
  return !(rival && yearOfDay(rival.day) === ctx.year) && legend.when(ctx);
}

function pickJunk({ water, trash, hot }: FishingContext): JunkCatch | null {
  // With trash at 2, the cap makes it 0.03 * 1.5 = 0.045; a drain nearby doubles that to 0.09, and
  // the base of 0.035 brings the chance of junk to 0.125.
  const litter = litteredWaters.includes(water) ? 0.03 * Math.min(1.5, trash) * (hot.drain ? 2 : 1) : 0;
  if (Math.random() >= 0.035 + litter) return null;
  return randomEntry(junkCatches.filter((junk) => (isFreshWater(water) ? junk.fresh : junk.salt)));
}

/**
 * A draw by weight: a point between 0 and sumW is walked down species by species until it is used
 * up. The weights must be those that were summed, so neither the context nor the tackle may change
 * in between.
 */
function pickSpecies({ sumW, tackle }: Angler, ctx: FishingContext): FishSpecies {
  let left = Math.random() * sumW;
  for (const species of fishSpecies) {
    const weight = weightOf(species, ctx, tackle);
    left -= weight;
    // Without the test for a positive weight, a draw of exactly 0 would take the first species
    // even if it cannot bite here.
    if (weight > 0 && left <= 0) return species;
  }
  // Reached when rounding leaves a remainder, or when the sum exceeds the weights met here.
  return speciesOf("bluegill");
}

export function rollFish(species: FishSpecies, ctx: FishingContext, { charms }: FishingJournal): FishRoll {
  const [least, typical, most] = species.w;
  // The bell curve sits in the exponent, so weights spread by ratio and never turn negative; the
  // -0.08 roughly cancels the rise in the average that this brings.
  let w0 = typical * ctx.size * Math.exp(0.42 * normalDraw() - 0.08);
  if (Math.random() < 0.035) w0 *= 1.4 + 0.9 * Math.random();
  w0 = clamp(w0, least, most);
  const len = fishLengthFromWeight(species, w0);
  const h = clamp(suitAt(species, ctx) + 0.07 * normalDraw(), 0.02, 1);
  // Condition alters only the weight on the scales. Length, age and size class follow w0, so a
  // starved fish is light for its length.
  const w = roundTo(clamp(w0 * conditionFactor(h), 0.8 * least, 1.04 * most), 2);
  const luck = charms.luckystone ? 1.5 : 1;
  // Variants are drawn in turn and the first success ends the search. With the lucky stone, one in
  // 100 becomes 1.5 in 100.
  const variant = species.variants.find(([, oneIn]) => Math.random() < luck / oneIn)?.[0] ?? null;
  const age = ageFromLength(species, len);
  // Age raises the load from 0.3 of the full dose to all of it: at half the species' greatest age
  // the factor is 0.3 + 0.35 = 0.65.
  const mercury = ctx.mercury * species.hg * (0.3 + 0.7 * Math.min(1, age / species.maxAge));
  return { w, w0, len, h: roundTo(h, 3), variant, age, size: sizeClass(species, w0), unsafe: mercury > 1 };
}

export function legendRoll(legend: LegendFish): FishRoll {
  const { w } = legend;
  const len = fishLengthFromWeight(legend, w);
  return { w, w0: w, len, h: 1, variant: null, age: null, size: "Legendary", unsafe: false };
}

/**
 * The Box-Muller method: mean 0, spread 1. Taking 1 - Math.random() keeps the logarithm away from
 * 0.
 */
function normalDraw(): number {
  return Math.sqrt(-2 * Math.log(1 - Math.random())) * Math.cos(twoPi * Math.random());
}
