// How the valley's animals are doing: one index for each of six species, 1 for a normal population.

import type { Habitat, PerSpecies, WildlifeSpecies, WildlifeView } from "../../../api/nature";
import { clamp, finiteOr, roundTo } from "../../../core/math";
import { addMissing, savedRecord } from "../../kernel/saved-shape";

export const wildlifeSpecies: readonly WildlifeSpecies[] = ["deer", "rabbits", "birds", "butterflies", "bees", "fish"];

export interface WildlifeState extends PerSpecies<number> {
  /** The change over a week, as a fraction. */
  trend: PerSpecies<number>;
  /** The last 30 days. */
  hist: PerSpecies<number[]>;
  fishCaught: number;
  /** Which stories' conditions held yesterday. */
  flags: Record<string, boolean>;
  habitat?: Habitat;
}

export interface WildlifeStory {
  kind:
    | "butterflies_gone"
    | "bees_crash"
    | "birds_quiet"
    | "deer_town"
    | "fish_low"
    | "rabbit_boom"
    | "butterflies_back";
  W: WildlifeState;
  /** What is left of the forest, for the deer that come to town. */
  forest?: number;
}

function perSpecies<Value>(valueFor: (species: WildlifeSpecies) => Value): PerSpecies<Value> {
  return {
    deer: valueFor("deer"),
    rabbits: valueFor("rabbits"),
    birds: valueFor("birds"),
    butterflies: valueFor("butterflies"),
    bees: valueFor("bees"),
    fish: valueFor("fish"),
  };
}

export function makeWildlife(): WildlifeState {
  return wildlifeAt({ deer: 1, rabbits: 1, birds: 1, butterflies: 0.9, bees: 0.9, fish: 1 });
}

export function migrateWildlife(saved: object): void {
  const wildlife = savedRecord(saved, "wildlife");
  const fresh = makeWildlife();
  const indices = perSpecies((species) => (species in wildlife ? finiteOr(wildlife[species], 1) : fresh[species]));
  addMissing(Object.assign(wildlife, indices), wildlifeAt(indices));
}

/** Takes a fish that the player caught out of the lake's index. */
export function noteFishCaught(wildlife: WildlifeState, weight?: number): void {
  wildlife.fish = clamp(wildlife.fish - 0.0012 * clamp(finiteOr(weight, 1), 0.1, 30), 0.02, 2);
  wildlife.fishCaught++;
}

export function wildlifeView(wildlife: WildlifeState): WildlifeView {
  const indices = perSpecies((species) => roundTo(wildlife[species], 3));
  return { trend: { ...wildlife.trend }, ...indices, habitat: wildlife.habitat ?? null };
}

function wildlifeAt(indices: PerSpecies<number>): WildlifeState {
  const hist = perSpecies((species) => [indices[species]]);
  return { ...indices, trend: perSpecies(() => 0), hist, fishCaught: 0, flags: {} };
}
