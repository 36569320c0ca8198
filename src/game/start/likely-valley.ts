// The valley that this page will most likely show: the last farm's, or a new one. Workers begin to shape it while the
// page still sets itself up and looks for a save. They start only in the pauses of its thread, so an early call counts.
import { pageFlags } from "../page-flags";
import { readLastSeed } from "../saves/last-seed";
import { pageStorage } from "../saves/page-storage";
import { type Survey, startSurvey } from "../valley/workers/start-jobs";
import { randomSeed } from "./new-world";

/** A valley whose columns are being shaped. */
export interface BegunValley {
  seed: number;
  survey: Survey;
}

let likely: (BegunValley & { isNew: boolean }) | null = null;

export function beginLikelyValley(): void {
  const last = readLastSeed(pageStorage);
  const seed = last ?? newSeed();
  likely = { seed, isNew: last === null, survey: startSurvey(seed) };
}

/** The valley of a save, or without one a new valley. */
export function beginValley(savedSeed?: number): BegunValley {
  const begun = likely;
  likely = null;
  const seed = savedSeed ?? (begun?.isNew ? begun.seed : newSeed());
  return begun?.seed === seed ? begun : { seed, survey: startSurvey(seed) };
}

function newSeed(): number {
  return pageFlags.seed ?? randomSeed();
}
