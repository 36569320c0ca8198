// The catalogue of fish: each row with its defaults, habitat, extra baits, colours and notes. Saves know only its ids.

import { extraBaits, guildLikes, speciesLikes, speciesVariants, variantWords } from "./species-likes";
import { speciesNotes } from "./species-notes";
import { type SpeciesId, speciesRows } from "./species-table";
import type {
  FishNotes,
  FishVariant,
  HabitatLikes,
  SpeciesFacts,
  SpeciesHabits,
  SpeciesRow,
  VariantOdds,
} from "./species-types";

export interface FishSpecies extends SpeciesFacts, SpeciesHabits {
  id: SpeciesId;
  /** Revealed in this order as more of it are caught. */
  notes: FishNotes;
  /** Its chance of taking the bait against the other species', all else being equal. */
  weight: number;
  /** It bites better than usual in the dark. */
  night: boolean;
  likes: HabitatLikes;
  /** How much mercury it takes up. */
  hg: number;
  /** Years. */
  maxAge: number;
  variants: readonly VariantOdds[];
}

type Rarity = SpeciesFacts["rarity"];

export const rarityWords: Readonly<Record<Rarity, string>> = { 1: "Common", 2: "Uncommon", 3: "Rare", 5: "Legendary" };
const rarityBiteWeight: Readonly<Record<Rarity, number>> = { 1: 10, 2: 4, 3: 1.1, 5: 1 };

// biome-ignore format: table
const usualHabits: SpeciesHabits = {
  time: [1.4, 0.8, 1.4, 0.5], season: [1, 1, 1, 0.5], weather: {}, depth: "any", cover: 0, fight: "bulldog", power: 1,
  hook: 0.8, price: 2, shape: "panfish", release: false, run: null,
};

export const fishSpecies: readonly FishSpecies[] = Object.keys(speciesRows)
  .filter(isSpeciesId)
  .map((id) => makeFishSpecies(id, speciesRows[id]));

/** For ids that may name no species, such as one from a save. */
export const speciesById: ReadonlyMap<string, FishSpecies> = new Map(fishSpecies.map((fish) => [fish.id, fish]));

/** The species of an id that the code itself names. */
export function speciesOf(id: SpeciesId): FishSpecies {
  const species = speciesById.get(id);
  if (!species) throw new Error(`There is no fish "${id}".`);
  return species;
}

/** "Golden rainbow trout". */
export function variantName({ id, name }: FishSpecies, variant: FishVariant): string {
  if (id === "musky" && variant === "tiger") return "Tiger muskie";
  return `${variantWords[variant]} ${name[0].toLowerCase()}${name.slice(1)}`;
}

function isSpeciesId(id: string): id is SpeciesId {
  return Object.hasOwn(speciesRows, id);
}

function makeFishSpecies(id: SpeciesId, { weightMul, ...row }: SpeciesRow): FishSpecies {
  const { hg = 0, maxAge, ...likes } = speciesLikes[id];
  return {
    id,
    ...usualHabits,
    ...row,
    bait: { ...row.bait, ...extraBaits[id] },
    notes: speciesNotes[id],
    weight: weightMul ?? rarityBiteWeight[row.rarity],
    night: row.time !== undefined && row.time[3] > 1,
    likes: { ...guildLikes[row.guild], need: null, hot: {}, ...likes },
    hg,
    maxAge,
    variants: speciesVariants[id] ?? [],
  };
}
