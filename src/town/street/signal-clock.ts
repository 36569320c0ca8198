// What the signals show. All run one cycle by the town's clock, each junction shifted by its own offset; the two
// axes take turns, with a moment of red for both between them.

import { wrapIndex } from "../../core/math";
import { secondsPerGameHour } from "../../core/time";

/** Street seconds. */
export const signalCycle = 31;
const signalHalfCycle = signalCycle / 2;
const greenTime = 11;
const yellowTime = 3;
const walkTime = 7;

export type CarLight = "g" | "y" | "r";
export type WalkLight = "walk" | "flash" | "dont";

export function light(junction: { off: number }, axis: number, totalHours: number): CarLight {
  const seconds = sinceGreen(junction, axis, totalHours);
  return seconds < greenTime ? "g" : seconds < greenTime + yellowTime ? "y" : "r";
}

/** People cross the road of one axis while the other has its turn. */
export function walkLight(junction: { off: number }, axis: number, totalHours: number): WalkLight {
  const seconds = sinceGreen(junction, 1 - axis, totalHours);
  return seconds < walkTime ? "walk" : seconds < greenTime + yellowTime ? "flash" : "dont";
}

/** How long the cars of an axis still have red; 0 while they have not. */
export function secondsOfRed(junction: { off: number }, axis: number, totalHours: number): number {
  const seconds = sinceGreen(junction, axis, totalHours);
  return seconds < signalHalfCycle ? 0 : signalCycle - seconds;
}

function sinceGreen({ off }: { off: number }, axis: number, totalHours: number): number {
  return wrapIndex(totalHours * secondsPerGameHour + off + axis * signalHalfCycle, signalCycle);
}
