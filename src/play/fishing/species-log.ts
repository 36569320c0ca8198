// Writing a landed fish into its species' log.

import type { FishingJournal, SpeciesLog } from "../../api/fishing-journal";
import type { CatchCard } from "../../api/fishing-panels";
import { timeOfDayBand } from "../../core/fish/day-parts";
import { hotSpotKinds } from "../../core/fish/species-types";
import { roundTo } from "../../core/math";

/**
 * Updates a species' log in place, creating it on the first catch, and returns it with this fish
 * already counted. The records for weight, length and health compare strictly, so a tie leaves the
 * older fish standing. Tallies of variants, baits, hot spots, times of day and seasons are created
 * when first needed.
 */
export function logSpecies(journal: FishingJournal, id: string, card: CatchCard, season: number): SpeciesLog {
  const { w, len, h, day, label: water, variant, bait } = card;
  // The starting extremes, 0 and 1e9, let the first fish set both the heaviest and the smallest.
  const log = journal.species[id] ?? { n: 0, first: { day, water }, best: { w: 0 }, small: { w: 1e9 }, waters: {} };
  journal.species[id] = log;
  log.n++;
  log.waters[card.water] = 1;
  if (w > log.best.w) log.best = { w, len, day, water };
  if (w < log.small.w) log.small = { w, len };
  if (len > (log.long?.len ?? 0)) log.long = { len, w, day, water };
  if (!log.healthy || h > log.healthy.h) log.healthy = { h, w, len, day, water };
  // A running sum: divided by n it gives the mean health.
  log.hsum = roundTo((log.hsum ?? 0) + h, 3);

  if (variant) log.variants = withOneMore(log.variants, [variant]);
  log.baits = withOneMore(log.baits, bait ? [bait] : []);
  log.hots = withOneMore(
    log.hots,
    hotSpotKinds.filter((name) => (card.hot[name] ?? 0) > 0.3),
  );
  log.tods ??= [0, 0, 0, 0];
  log.tods[timeOfDayBand(card.hour)]++;
  log.seasons ??= [0, 0, 0, 0];
  log.seasons[season]++;
  return log;
}

type Counts<Key extends string> = Partial<Record<Key, number>>;

/**
 * Adds to the object it is given and makes a new one only if there is none, so the caller must
 * store the result.
 */
function withOneMore<Key extends string>(counts: Counts<Key> | undefined, keys: readonly Key[]): Counts<Key> {
  const more: Counts<Key> = counts ?? {};
  for (const key of keys) more[key] = (more[key] ?? 0) + 1;
  return more;
}
