// The coal company's strip mine in the north woods, and the list of trucks that the town has on its roads.

import type { MineView, TruckView } from "../../../api/coast";
import { coalMine } from "../../../core/valley/layout";

export interface MineRecords {
  mine: MineState;
  trucks: SimTruck[];
  /** The id of the next truck. */
  truckSeq: number;
}

export interface MineState extends Omit<MineView, "pitRadius"> {
  /** The grid cells that the pit has taken. */
  clearedCells: number[];
  openedDay: number | null;
  lastAccident: number;
  /** Nobody digs before this day. */
  haltedUntil: number;
  /** The part of a haul truck that is waiting to leave. */
  truckAcc: number;
  /** Tonnes that the power plant has burned, today and in all, and tonnes dug today. */
  deliveredToday: number;
  delivered: number;
  producedToday: number;
  /** No new mine is proposed before this day. */
  cooldownUntil: number;
  /** Tonnes to dig today. */
  target?: number;
  /** The council closed it, and it is never proposed again. */
  reclaimed?: boolean;
}

export interface SimTruck extends TruckView {
  /** A loaded truck drives back empty unless this is false. */
  return?: boolean;
  /** The lot that a delivery truck works for. */
  owner?: string;
}

/** By stage: tonnes a day, jobs, and the tonnes dug in all that open the stage. */
export const mineStageCapacity: readonly number[] = [0, 700, 1100, 1500, 1900];
export const mineStageJobs: readonly number[] = [0, 22, 32, 42, 52];
export const mineStageTonnes: readonly number[] = [0, 0, 45000, 120000, 240000];

export const truckLoadTonnes = 40;
/** The power plant's coal yard. */
export const haulDropPoint = [625, 572] as const;
/** The miners work two shifts from 06:00. */
export const mineWorkHours = 16;

export function makeMineState(): MineState {
  // biome-ignore format: table
  return {
    status: "none", stage: 0, outputTPD: 0, stockpile: 0, trucksPerDay: 0, workers: 0, jobs: 0,
    name: "Halvorsen North Mine", cumTonnes: 0, clearedCells: [], openedDay: null, progress: 0, lastAccident: -99,
    haltedUntil: 0, truckAcc: 0, deliveredToday: 0, producedToday: 0, delivered: 0, cooldownUntil: 0,
  };
}

/** In metres; 0 before there is a pit. */
export function pitRadius(stage: number): number {
  return stage > 0 ? coalMine.stages[stage - 1] : 0;
}

/** Whether a running mine has a shift at work now. */
export function isMineShift(mine: MineState, { day, hour }: { day: number; hour: number }): boolean {
  return hour >= 6 && hour < 6 + mineWorkHours && day >= mine.haltedUntil;
}

export function mineView(mine: MineState): MineView {
  const { status, stage, outputTPD, trucksPerDay, workers, jobs, name, progress } = mine;
  const tonnes = { stockpile: Math.round(mine.stockpile), cumTonnes: Math.round(mine.cumTonnes) };
  return {
    status,
    stage,
    outputTPD,
    trucksPerDay,
    workers,
    jobs,
    name,
    progress,
    ...tonnes,
    pitRadius: pitRadius(stage),
  };
}
