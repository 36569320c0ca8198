// The waste service's record. Depots collect the trash for a fee; what is not recycled goes to a landfill, which is
// dug cell by cell until its lot is used up, or else out of the valley.

import type { LandfillSite, TrashDay } from "../../../api/coast";
import { lotDefs } from "../../../core/valley/lots";

export interface TrashRecords {
  trash: TrashState;
}

export interface TrashState {
  /** The lot of the landfill in use; `fill`, `cap` and `cells` are that site's. */
  siteId?: string;
  fill: number;
  cap: number;
  cells: number;
  /** The day on which the cell that is being dug opens; else 0. */
  cellDay: number;
  /** The sites used before, by lot id. */
  sites?: Record<string, LandfillSite | undefined>;
  /** Yesterday's tons. */
  tons: number;
  landfilled: number;
  recycled: number;
  /** Yesterday's price of a ton, and that as a multiple of the base rate. */
  rate: number;
  mult: number;
  /** Dollars charged yesterday, and on each of the last seven days. */
  fees: number;
  fees7: number[];
  hist: TrashDay[];
  /** The highest warning of a full landfill that has been posted, 0 to 3. */
  warned: number;
  /** The trash stays in the valley. */
  local: boolean;
  /** What the player has had hauled away today. */
  playerTons?: number;
  recycledTotal?: number;
}

/** Dollars a ton. */
export const trashBaseRate = 90;
/** The share of all trash that a recycling plant takes. */
export const recyclerShare = 0.35;
/** The share of the pickup rate that is paid on to the landfill. */
export const tippingFeeShare = 0.45;
export const landfillCellTons = 500;
export const landfillCellCost = 45000;
export const landfillCellDays = 6;

export const landfillLots = lotDefs.filter((lot) => lot.uses.includes("landfill") && !lot.wild);

/** The cells that fit on a lot. */
export function landfillCellCount(lotId: string): number {
  const lot = landfillLots.find(({ id }) => id === lotId);
  return lot ? Math.max(4, Math.round(((lot.x1 - lot.x0) * (lot.z1 - lot.z0)) / 330)) : 4;
}

export function newTrashState(): TrashState {
  // biome-ignore format: table
  return {
    fill: 0, cap: 0, cells: 0, cellDay: 0, tons: 0, landfilled: 0, recycled: 0, mult: 1.5, rate: 135,
    fees: 0, fees7: [], hist: [], warned: 0, local: false,
  };
}
