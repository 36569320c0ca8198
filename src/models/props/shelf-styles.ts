// The seven styles of shop shelf: which trade gets which, and the colours that each comes in.
import type { Rgb } from "../../core/colour";

export const shelfStyles = { general: 0, grocery: 1, hardware: 2, hunting: 3, pharmacy: 4, bar: 5, industrial: 6 };
export const shelfStyleCount = 7;

/** Words that a use may contain, for the styles from 1 on; the first style that has one wins. */
const tradesByStyle = [
  "grocery supermarket gas fishmarket bakery cafe icecream",
  "hardware feedstore lumber installer nursery",
  "huntstore",
  "pharmacy clinic",
  "bar brewery restaurant diner seafood lodge",
  "warehouse storage garage factory plant lab research datacenter recycling icehouse cannery chemical battery cement lighthouse firestation police trashco mill",
].map((trades) => trades.split(" "));

/** The carcass tints of each style, linear. */
// biome-ignore format: table
export const shelfColours: readonly (readonly Rgb[])[] = [
  [[0.95, 0.92, 0.84], [0.8, 0.64, 0.44], [0.66, 0.74, 0.64]],
  [[0.97, 0.97, 0.95], [0.84, 0.86, 0.88]],
  [[0.58, 0.64, 0.6], [0.78, 0.64, 0.42]],
  [[0.5, 0.35, 0.23], [0.64, 0.47, 0.31]],
  [[0.98, 0.98, 0.98], [0.9, 0.94, 0.97]],
  [[0.42, 0.28, 0.19], [0.32, 0.21, 0.15]],
  [[0.56, 0.6, 0.64], [0.46, 0.52, 0.62]],
];

/** 0, the general store's, for a use that no style names. */
export function shelfStyleForUse(use = ""): number {
  return 1 + tradesByStyle.findIndex((trades) => trades.some((trade) => use.includes(trade)));
}
