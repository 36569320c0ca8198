// The valley's plants as a whole: how much forest is left, how it burns, and how the harvests stand.
// The plants of each cell are in the air grids.

import type { EcologyView } from "../../../api/nature";
import { isForestCell, type SimGeography } from "../../kernel/geography";

export interface EcologyState {
  /** The vegetation of all forest cells at the start, and the share of it that is left. */
  forest0: number;
  forestRatio: number;
  /** The forest's mean health, 0 to 1. */
  vegHealthMean: number;
  /** Cells burning after the last tick, and the hours that there has been fire. */
  fireCells: number;
  fireAge: number;
  fireRisk: number;
  lastFireDay: number;
  /** Yields, 1 when normal: of the farm's day, of the region, of the world, and the blend that prices follow. */
  dayFactor: number;
  regionalYield: number;
  worldYield: number;
  cropYield: number;
  worldYieldNoise: number;
  yieldHist: number[];
  /** Trees that the player has planted: in all, and a count that fades over about a week. */
  playerTrees: number;
  playerTreesWeek: number;
  /** Vegetation that they add outside the forest. */
  farmTreeVeg: number;
  donatedTrees: number;
  /** Vegetation taken under the logging lease. */
  logged: number;
  /** Vegetation lost to building sites and to the timber company. */
  landLost?: number;
  /** What the bees do for the crops, 0.85 to 1. */
  pollination?: number;
  /** Part of the saved form, and always empty. */
  treesToday: never[];
  treesCutToday: number;
  fires: never[];
  reforestPlanted: number;
}

export function newEcologyState(geography: SimGeography): EcologyState {
  const forest0 = geography.veg0.reduce((sum, veg, cell) => (isForestCell(geography, cell) ? sum + veg : sum), 0);
  // biome-ignore format: table
  return {
    forest0, forestRatio: 1, vegHealthMean: 1, fireCells: 0,
    regionalYield: 1, worldYield: 1, worldYieldNoise: 0, cropYield: 1, dayFactor: 1, yieldHist: [],
    playerTrees: 0, treesToday: [], treesCutToday: 0, logged: 0, fires: [], lastFireDay: -99,
    donatedTrees: 0, reforestPlanted: 0, farmTreeVeg: 0, fireAge: 0, fireRisk: 0, playerTreesWeek: 0,
  };
}

export function ecologyView(eco: EcologyState): EcologyView {
  const { forestRatio, cropYield, regionalYield, worldYield, playerTrees, fireCells, fireRisk } = eco;
  return { forestCover: forestRatio, cropYield, regionalYield, worldYield, playerTrees, fireCells, fireRisk };
}
