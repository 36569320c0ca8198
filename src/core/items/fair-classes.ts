// How the autumn fair measures each crop, and the measure of one harvest's best specimen.
import { clamp01, lerp, roundTo } from "../math";
import type { CropId } from "./crops";

export interface FairClass {
  /** The measure of the worst specimen and of the best. */
  lo: number;
  hi: number;
  unit: string;
  decimals: number;
  /** What the ribbon is for. */
  what: string;
}

/** In the order of judging. */
// biome-ignore format: table
const classes: Readonly<Record<CropId | "apple", FairClass>> = {
  pumpkin:    { lo: 3,   hi: 14,  unit: "kg",  decimals: 1, what: "heaviest pumpkin" },
  sunflower:  { lo: 15,  hi: 48,  unit: "cm",  decimals: 0, what: "widest sunflower" },
  corn:       { lo: 15,  hi: 28,  unit: "cm",  decimals: 1, what: "longest ear of corn" },
  tomato:     { lo: 90,  hi: 700, unit: "g",   decimals: 0, what: "biggest tomato" },
  carrot:     { lo: 12,  hi: 34,  unit: "cm",  decimals: 1, what: "longest carrot" },
  potato:     { lo: 150, hi: 900, unit: "g",   decimals: 0, what: "biggest potato" },
  strawberry: { lo: 10,  hi: 60,  unit: "g",   decimals: 0, what: "biggest strawberry" },
  bean:       { lo: 10,  hi: 26,  unit: "cm",  decimals: 1, what: "longest bean" },
  apple:      { lo: 120, hi: 420, unit: "g",   decimals: 0, what: "biggest apple" },
  wheat:      { lo: 60,  hi: 100, unit: "pts", decimals: 0, what: "best sheaf of wheat" },
  flower:     { lo: 60,  hi: 100, unit: "pts", decimals: 0, what: "best bunch of flowers" },
};
export const fairClasses: ReadonlyMap<string, FairClass> = new Map(Object.entries(classes));

/** `luck` is a draw from 0 to 1. Null for a crop that has no class. */
export function fairSpecimen(
  crop: string,
  quality: number,
  luck: number,
  giant: boolean,
): { crop: string; v: number; unit: string; giant: boolean } | null {
  const fairClass = fairClasses.get(crop);
  if (!fairClass) return null;
  const { lo, hi, unit, decimals } = fairClass;
  const measure = giant
    ? giantPumpkinKg(clamp01(quality * (0.45 + 0.55 * luck)))
    : lerp(lo, hi, clamp01(quality * (0.55 + 0.45 * luck)));
  return { crop, v: roundTo(measure, decimals), unit, giant };
}

/** From the smallest giant at 0 to the biggest at 1. */
export function giantPumpkinKg(share: number): number {
  return lerp(90, 420, share);
}

export function roundFairValue(crop: string, measure: number): number {
  return roundTo(measure, fairClasses.get(crop)?.decimals ?? 0);
}

/** "12.4 kg". */
export function formatFairValue(crop: string, measure: number): string {
  const fairClass = fairClasses.get(crop);
  return fairClass ? `${measure.toFixed(fairClass.decimals)} ${fairClass.unit}` : String(measure);
}
