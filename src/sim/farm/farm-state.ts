// The farm lives in the game, not in the town. These records are all that the town knows of it.

import type { FarmReport } from "../../api/sim";
import { spots } from "../kernel/geography";

/** The farm's last report. */
export interface FarmRecord extends FarmReport {
  /** Water used since midnight. */
  waterUsedDay: number;
  /** Total game hours. */
  lastReport: number;
}

/** What the player did in one day. */
export interface FarmDay {
  /** Trees planted and cut, and where the last one was planted. */
  trees: number;
  cut: number;
  treePlace: string | null;
  /** Units by item, and the dollars that the sales brought. */
  sold: Record<string, number>;
  soldValue: number;
  bought: Record<string, number>;
  burns: number;
  /** Units by crop. */
  harvest: Record<string, number>;
  /** Reputation earned today; each way has a daily limit. */
  repFromSales: number;
  repFromTrees: number;
  /** Counts that appear with the first of their kind. `deer` are raids on the crops. */
  mined?: number;
  fish?: number;
  deer?: number;
  cowsBought?: number;
  cowsSold?: number;
  /** Dollars that the partner paid in. */
  partner?: number;
  /** Dollars paid to the farmhands. */
  wages?: number;
  /** Dollars that the methane levy and the water restrictions cost. */
  levy?: number;
  waterFee?: number;
}

export function newFarmRecord(): FarmRecord {
  // biome-ignore format: table
  return {
    cows: 0, cowsFed: 0, cropTiles: 0, cropsByType: {}, trees: 0, tilled: 0, sprinklers: 0,
    waterUsed: 0, fertilizerUsed: 0, waterUsedDay: 0,
    pastureCenter: [...spots.pasture], fieldCenter: [...spots.farm], lastReport: 0,
  };
}

export function newFarmDay(): FarmDay {
  // biome-ignore format: table
  return {
    trees: 0, cut: 0, treePlace: null, sold: {}, soldValue: 0, bought: {}, burns: 0, harvest: {},
    repFromSales: 0, repFromTrees: 0,
  };
}
