// How well a species lives in a water. It decides how often the fish bites there, and how heavy and healthy it is.

import { clamp, positivePart } from "../math";
import type { FishSpecies } from "./species";
import type { WaterEnv } from "./waters";

// biome-ignore format: table
export const healthWords = [
  [0.85, "Thriving"], [0.65, "Healthy"], [0.45, "Tired"], [0.25, "Sickly"], [0, "Diseased"],
] as const;

/** 0.03 to 1. `T` is the temperature that the fish meets, which `speciesWaterTemp` tells. */
export function habitatScore({ likes }: FishSpecies, env: Readonly<Partial<WaterEnv>>): number {
  const { T = 15, algae = 0, chem = 0, silt = 0, flow = 1 } = env;
  const [low, high] = likes.t;
  const excess = T < low ? (low - T) * 0.25 : positivePart(T - high);
  const load = likes.a * algae + likes.c * chem + likes.s * silt - likes.f * positivePart(flow - 1) * 0.5;
  const tolerance = clamp(1 - 0.55 * load, 0.08, 1.15);
  return clamp(0.08 + 0.92 * Math.exp(-excess / 3.5) * tolerance, 0.03, 1);
}

/** A fish swims to the layer that suits it best, between the surface and the bottom at `depth` metres. */
export function speciesWaterTemp({ likes }: FishSpecies, { T, strat }: Readonly<WaterEnv>, depth = 3): number {
  const [low, high] = likes.t;
  return clamp((low + high) / 2, T - strat * Math.min(1, depth / 6), T);
}

/** The score of a species that has chosen its layer in water of this depth. */
export function habitatScoreAtDepth(species: FishSpecies, env: Readonly<WaterEnv>, depth: number): number {
  return habitatScore(species, { ...env, T: speciesWaterTemp(species, env, depth) });
}

/** 0 to 1: fish feed less in water that is colder than they like. */
export function coldActivityFactor({ likes }: FishSpecies, temperature: number): number {
  return Math.exp(-positivePart(likes.t[0] - temperature) / 4);
}

/** What a fish's health, 0 to 1, makes of its weight. */
export function conditionFactor(health: number): number {
  return 0.78 + 0.32 * health;
}

export function healthWord(health: number): string {
  return healthWords.find(([least]) => health >= least)?.[1] ?? "Diseased";
}
