// The year of one wildflower. Each has its own number from 0 to 1, so a meadow comes up and goes over flower by flower.

import { blockSet } from "../../core/blocks/tables";
import { cellHash } from "../../core/hash";
import { seasons } from "../../core/time";

export const flowerStates = { none: 0, bloom: 1, wilted: 2 } as const;
const { none, bloom, wilted } = flowerStates;

/** `gone` is the share of the season that has passed; `stress` is that of drought or smog, 0 to 1. */
export function flowerStateAt(x: number, z: number, season: number, gone: number, stress: number): number {
  const own = cellHash(x, z, 991);
  if (season === seasons.spring) return gone > 0.7 * own ? bloom : none;
  if (season === seasons.summer) return own < 0.8 * stress ? wilted : bloom;
  if (season === seasons.winter) return own < 0.12 && gone < 0.3 ? wilted : none;
  if (gone > 0.25 + 0.75 * own) return own < 0.5 ? none : wilted;
  return own < stress ? wilted : bloom;
}

export const flowerSoil = blockSet("grass", "dirt", "podzol", "coarse_dirt", "dry_grass");
