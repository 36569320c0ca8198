// A fish on the scale and on the rule: its length, size and age, and its weight in words.

import { roundTo } from "../math";
import type { FishSpecies } from "./species";

export type SizeClass = "Giant" | "Trophy" | "Big" | "Keeper" | "Small";

/** Inches, to one decimal. Legends are measured in the same way. */
export function fishLengthFromWeight({ k }: { k: number }, pounds: number): number {
  return roundTo(k * Math.cbrt(Math.max(0.01, pounds)), 1);
}

/** "12.3 lb", "1.23 lb", "9 oz". */
export function formatWeight(pounds: number): string {
  if (pounds >= 1) return `${pounds.toFixed(pounds >= 10 ? 1 : 2)} lb`;
  return `${Math.round(pounds * 16)} oz`;
}

export function sizeClass({ w: [, typical, most] }: FishSpecies, pounds: number): SizeClass {
  if (pounds >= 0.8 * most) return "Giant";
  if (pounds >= 0.62 * most || pounds >= 2.4 * typical) return "Trophy";
  if (pounds >= 1.5 * typical) return "Big";
  return pounds >= 0.6 * typical ? "Keeper" : "Small";
}

/** Whole years. A fish grows ever more slowly, and at its greatest age lacks 2 % of its full length. */
export function ageFromLength({ k, w, maxAge }: FishSpecies, inches: number): number {
  const grown = Math.min(0.979, inches / (k * Math.cbrt(w[2]) * 1.02));
  return Math.max(1, Math.round((maxAge * Math.log(1 - grown)) / Math.log(0.02)));
}
