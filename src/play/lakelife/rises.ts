// Fish rise where the fishing's own bite model says that they feed at the surface, and a fresh rise betters the odds
// of a cast near it.

import type { RiseBoost } from "../../api/fishing-conditions";
import { anyAngle, happens, plusMinus, randomIn, randomWhole } from "../../core/chance";
import type { FishSpecies } from "../../core/fish/species";
import { fishSpecies } from "../../core/fish/species";
import { speciesRows } from "../../core/fish/species-table";
import type { BaitFactors } from "../../core/fish/species-types";
import type { TackleId } from "../../core/fish/tackle";
import { isFreshWater } from "../../core/fish/waters";
import { positivePart, totalOf } from "../../core/math";
import { metresFrom, pointAt } from "./lake-motion";
import type { PendingRise } from "./lake-records";
import type { LakeState } from "./lake-state";

/** A tie between two goes to the earlier. */
const surfaceBaits = ["fly", "popper", "cricket", "frog"] as const;

/** Judged by the baits of its own row: one that merely takes a cricket when offered does not feed at the surface. */
export const risingSpecies = fishSpecies.filter(({ id, water }) => {
  const baits: BaitFactors = speciesRows[id].bait;
  return water.some(isFreshWater) && surfaceBaits.some((bait) => baits[bait]);
});

export const riseScanSeconds = 2;
const samples = 22;
/**
 * Each sample stands for an equal share of a disc of 40 metres' radius: about 5027 / 22, or 228
 * square metres.
 */
const squareMetresPerSample = (Math.PI * 40 ** 2) / samples;
/** Rises a second on a square metre, for each unit of bite weight. */
const riseRate = 5.5e-6;
const mostRises = 60;
const boostSeconds = 45;
const boostMetres = 4.5;

export function riseStyleOf({ shape }: FishSpecies): "boil" | "dimple" | "sip" {
  if (shape === "bass" || shape === "pike" || shape === "carp") return "boil";
  return shape === "trout" || shape === "salmon" ? "dimple" : "sip";
}

/** Queues the rises of the next two seconds. */
export function riseScan(lake: LakeState): void {
  if (lake.clock.storm || lake.clock.rain > 0.6) return;
  let total = 0;
  // While this is set, `boostNear` answers null, so rises already showing can't raise the weights
  // from which new ones are drawn. The catch swallows errors, so the flag is cleared afterwards
  // even when a sample throws; left set, it would switch off the boost for casts.
  lake.scanning = true;
  try {
    for (let sample = 0; sample < samples; sample++) {
      // The square root spreads the samples about evenly over the area. A plain random radius
      // would crowd them round the centre.
      total += sampleRises(lake, ...pointAt(lake.centre, anyAngle(), 3 + 37 * Math.sqrt(Math.random())));
    }
  } catch {
    // Rises are scenery, and not worth halting the game for.
  }
  lake.scanning = false;
  lake.stats.score = total / samples;
}

export function showDueRises(lake: LakeState): void {
  const { pending } = lake;
  for (let i = 0; i < pending.length; i++) {
    // `i--` makes up for the entry taken out, or the next one would be skipped. A repeat that
    // `showRise` queues meanwhile is due 0.35 later, so this pass leaves it waiting.
    if (pending[i].at <= lake.g.realT) showRise(lake, pending.splice(i--, 1)[0]);
  }
}

export function boostNear({ rises, scanning, g }: LakeState, x: number, z: number): RiseBoost | null {
  if (scanning) return null;
  let boost: RiseBoost | null = null;
  for (const rise of rises) {
    const age = g.realT - rise.t;
    const distance = metresFrom(rise, x, z);
    if (age < 0 || age > boostSeconds || distance > boostMetres) continue;
    // Fades with both distance and age. At 2.25 metres and 22.5 seconds it is 0.5 × 0.5 = 0.25,
    // which gives 1.375 for the species that rose and 1.125 for all others.
    const strength = (1 - distance / boostMetres) * (1 - age / boostSeconds);
    boost ??= { all: 1 };
    // The strongest rise counts, not the sum, so several rises close together don't pile up.
    boost[rise.sp] = Math.max(boost[rise.sp] ?? 1, 1 + 1.5 * strength);
    boost.all = Math.max(boost.all, 1 + 0.5 * strength);
  }
  return boost;
}

/** Answers the bite weight of all rising species at the point. */
function sampleRises(lake: LakeState, x: number, z: number): number {
  const { fishing, realT } = lake.g;
  const column = fishing.column(x, z);
  if (!column || column.land || column.ice) return 0;
  // The fishing column's `y` is one above the level of the water block, which `swimOK`, `classify`
  // and `surf` work with. The cover and hotspot calls take the column's own value.
  const y = column.y - 1;
  if (!lake.swimOK(x, z, y)) return 0;
  const { type } = fishing.classify(x, z, y);
  if (!isFreshWater(type)) return 0;

  const cover = fishing.cover(x, z, column.y);
  const context = fishing.context({
    type,
    depth: column.depth,
    cover,
    x,
    z,
    hot: fishing.hotspots(x, z, column.y, type),
  });
  context.ice = false;
  // Keeps any boost from earlier rises out of the weights, as the scanning flag does.
  context.rise = null;
  const weights = risingSpecies.map((fish) =>
    positivePart(fishing.weightOf(fish, context, bestBait(fish, context.mayfly))),
  );
  const total = totalOf(weights);

  // A total weight of 100 gives 5.5e-6 × 100 × 228 × 2, about 0.25 rises for this sample.
  const expected = riseRate * total * squareMetresPerSample * riseScanSeconds;
  // The fraction becomes a chance: 1.4 expected means one rise, and a second in 40% of cases.
  // Three is the ceiling.
  for (let left = Math.min(3, Math.floor(expected) + Number(happens(expected % 1))); left > 0; left--) {
    const near = { x: x + plusMinus(0.8), z: z + plusMinus(0.8) };
    // The shifted place may fall on land or by the boat; the sample's own point has already passed
    // the test.
    const place = lake.swimOK(near.x, near.z, y) ? near : { x, z };
    const at = realT + randomIn(0, riseScanSeconds);
    lake.pending.push({ ...place, y, sp: drawSpecies(weights, total), at, again: false });
  }
  return total;
}

function bestBait({ bait }: FishSpecies, mayfly: boolean): TackleId {
  // A mayfly hatch can change the winner: a fly at 0.6 counts as 1.08 and beats a popper at 1.
  const appeal = (id: TackleId) => (bait[id] ?? 0) * (mayfly && id === "fly" ? 1.8 : 1);
  return surfaceBaits.reduce((best, id) => (appeal(id) > appeal(best) ? id : best));
}

/**
 * Draws in proportion to weight and needs a total above zero. With weights 2 and 3, a draw of 2.5
 * leaves 0.5 after the first and goes below zero at the second, which is chosen.
 */
function drawSpecies(weights: readonly number[], total: number): FishSpecies {
  let left = randomIn(0, total);
  for (let i = 0; i < weights.length; i++) {
    left -= weights[i];
    if (left < 0) return risingSpecies[i];
  }
  // Rounding can leave a remainder that never falls below zero; then the first species with any
  // weight is taken.
  return risingSpecies[weights.findIndex((weight) => weight > 0)];
}

function showRise(lake: LakeState, rise: PendingRise): void {
  const { x, z, y, sp } = rise;
  const now = lake.g.realT;
  if (lake.rises.push({ x, z, t: now, sp: sp.id }) > mostRises) lake.rises.shift();
  lake.stats.rises++;
  const style = riseStyleOf(sp);
  if (style === "boil") {
    lake.ring(x, z, style, randomIn(0.8, 1.3));
    lake.drops(x, lake.surf(x, z, y), z, randomWhole(4, 7), 1.1);
    lake.sound("rise_boil", rise, 34);
  } else if (style === "dimple") {
    lake.ring(x, z, style, randomIn(0.85, 1.25));
    // A dimple may be followed by another at the same place, which may again bring one more. The
    // sound belongs to the first alone.
    if (happens(0.35)) lake.pending.push({ ...rise, at: now + 0.35, again: true });
    if (!rise.again) lake.sound("rise_sip", rise, 20);
  } else {
    lake.ring(x, z, style, randomIn(0.8, 1.2));
    lake.sound("rise_sip", rise, 16);
  }
}
