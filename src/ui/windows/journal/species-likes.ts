// What the journal has learnt of a species' likes. It knows more after three of them, and all after five.

import type { SpeciesLog } from "../../../api/fishing-journal";
import type { FishSpecies } from "../../../core/fish/species";
import type { HabitatLikes, HotSpot } from "../../../core/fish/species-types";
import { hotSpotKinds } from "../../../core/fish/species-types";
import { isTackleId, tackleDefs } from "../../../core/fish/tackle";

/**
 * Turns a species' likes into short words, letting out more as the player's count of that fish
 * grows. Temperature is given at any count; the feeding time and best baits, then the water and
 * the remaining haunts, wait for their thresholds. The pieces are gathered in that order, and a
 * Set drops repeated words.
 */
const hotSpotLabels: Readonly<Record<HotSpot, string>> = {
  drain: "the storm drain",
  outfall: "the warm outfall",
  dock: "fish waste by the docks",
  lights: "lamps at night",
};

/**
 * The order must match the species' `time` array, since the position of its highest value picks
 * the word. On a tie the earlier one wins: [0.2, 1, 1, 0.4] gives "daytime".
 */
const feedingTimes = ["dawn", "daytime", "dusk", "night"];

/**
 * A hot spot counts as a haunt above 1.2, and one without a value is taken as 1 and left out.
 * Before five fish, it shows only if the log's `hots` has it.
 */
export function speciesLikeWords(species: FishSpecies, { n, hots }: Pick<SpeciesLog, "n" | "hots">): string[] {
  const { likes, time } = species;
  const words = [temperatureWord(likes)];
  if (n >= 3) words.push(feedingTimes[time.indexOf(Math.max(...time))], ...bestBaits(species));
  if (n >= 5) words.push(...waterWords(likes));
  const haunts = hotSpotKinds.filter((spot) => (likes.hot[spot] ?? 1) > 1.2 && (n >= 5 || hots?.[spot]));
  return [...new Set([...words, ...haunts.map((spot) => hotSpotLabels[spot])])];
}

/**
 * The upper end is tested first, so 17 to 18 is cold, not warm. Likewise 17 to 30 is warm, 12 to
 * 24 cool and 12 to 27 mild.
 */
function temperatureWord({ t: [low, high] }: HabitatLikes): string {
  if (high <= 18) return "cold water";
  if (low >= 17) return "warm water";
  return high <= 24 ? "cool water" : "mild water";
}

function bestBaits({ bait }: FishSpecies): string[] {
  const strongestFirst = Object.keys(bait)
    .filter(isTackleId)
    .sort((a, b) => (bait[b] ?? 0) - (bait[a] ?? 0));
  return strongestFirst.slice(0, 3).map((id) => tackleDefs[id].label.toLowerCase());
}

/**
 * Tests that fail leave `false`, which the filter removes. An algae value of -0.3 gives "green
 * water", 0.9 gives "clean water only", and 0.5 says nothing about algae.
 */
function waterWords({ a: algae, c: chemicals, s: silt, f: current }: HabitatLikes): string[] {
  return [
    algae < -0.2 && "green water",
    silt < -0.2 && "muddy water",
    chemicals < -0.2 && "dirty water",
    current >= 0.4 && "strong current",
    (algae > 0.8 || chemicals > 0.9) && "clean water only",
  ].filter((word) => word !== false);
}
