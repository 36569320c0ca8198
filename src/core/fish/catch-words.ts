// A caught fish in words, alike on the card, in the log and in the journal.

import type { Derby } from "./derbies";
import { goesByLength } from "./derbies";
import { formatWeight } from "./measures";
import type { FishSpecies } from "./species";
import { variantName } from "./species";
import type { FishVariant } from "./species-types";

/** "Golden rainbow trout", or the species' own name. */
export function catchName(species: FishSpecies, variant?: FishVariant | null): string {
  return variant ? variantName(species, variant) : species.name;
}

export function formatLength(inches: number): string {
  return `${inches}"`;
}

/** A score as its derby counts it. `speciesWord` is the unit of a species slam. */
export function derbyScoreText(derby: Derby, score: number, speciesWord: string): string {
  if (derby.format === "slam") return `${score} ${speciesWord}`;
  return goesByLength(derby) ? formatLength(score) : formatWeight(score);
}
