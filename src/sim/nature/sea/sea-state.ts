// The bay that the river runs into, and the tourists who come for it, for the park and for the mountains.

import type { SeaView, TourismView } from "../../../api/coast";
import { clamp, finiteOr, roundTo } from "../../../core/math";

export interface SeaRecords {
  sea: SeaState;
  tourism: TourismState;
}

export interface SeaState extends SeaView {
  /** The catches reported today, and their weight. */
  catchToday: number;
  catchKg: number;
  /** Days on which the mineral pit has leaked. */
  spillDays: number;
  /** Which stories' conditions held yesterday. */
  flags: Record<string, boolean>;
  /** Pollution by boats, 0 to 1, and today's hours of boating. */
  fuel: number;
  boatHours: number;
}

export interface TourismState extends TourismView {
  /** Part of the saved form, and always 0. */
  spendToday: number;
}

export type SeaStory =
  { kind: "beach_closed" | "bloom" | "fish_low"; sea: SeaState } | { kind: "tourist_boom"; T: TourismState };

/** By season. */
export const tourismSeasonFactor: readonly number[] = [0.8, 1.4, 0.6, 0.2];

/** Days of history that both records keep. */
export const seaHistoryDays = 60;

export function newSeaState(): SeaState {
  // biome-ignore format: table
  return {
    chem: 0.02, nutrients: 0.1, algae: 0.02, temp: 12, quality: 1, fish: 1, fishHist: [1], qualityHist: [1],
    catchToday: 0, catchKg: 0, spillDays: 0, closedBeach: false, flags: {}, fuel: 0, boatHours: 0,
  };
}

export function newTourismState(): TourismState {
  // biome-ignore format: table
  return {
    visitors: 0, overnight: 0, beds: 0, beachF: 1, parkF: 1, airF: 1,
    pool: { shores: 0, park: 0, east: 0, mountain: 0 }, hist: [], spendToday: 0, reputation: 0.6,
  };
}

export function seaCatch(sea: SeaState, kg: number): void {
  sea.catchKg += clamp(finiteOr(kg), 0, 5000);
  sea.catchToday++;
}

export function seaView(sea: SeaState): SeaView {
  return {
    chem: roundTo(sea.chem, 3),
    nutrients: roundTo(sea.nutrients, 3),
    algae: roundTo(sea.algae, 3),
    temp: roundTo(sea.temp, 1),
    quality: roundTo(sea.quality, 3),
    fish: roundTo(sea.fish, 3),
    closedBeach: sea.closedBeach,
    fishHist: [...sea.fishHist],
    qualityHist: [...sea.qualityHist],
  };
}

export function tourismView(tourism: TourismState): TourismView {
  return {
    visitors: tourism.visitors,
    overnight: tourism.overnight,
    beds: tourism.beds,
    beachF: roundTo(tourism.beachF, 3),
    parkF: roundTo(tourism.parkF, 3),
    airF: roundTo(tourism.airF, 3),
    reputation: roundTo(tourism.reputation, 3),
    pool: { ...tourism.pool },
    hist: [...tourism.hist],
  };
}
