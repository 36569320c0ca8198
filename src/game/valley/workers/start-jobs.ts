// The parts of making a valley that need no blocks, and so can be done on other threads.
import type { FarMesh } from "../../../api/renderer";
import { clamp } from "../../../core/math";
import { JobWorker, runJob } from "../../../core/worker-job";
import type { World } from "../../../core/world/world";
import { valleyBorder } from "../../../engine/far/far-mesh";
import type { ColumnFields } from "../../../worldgen/terrain/steps/column-fields";
import { joinShares, type surveyShare } from "../../../worldgen/terrain/steps/survey";
import { buildHorizon } from "./horizon";
import horizonWorker from "./horizon-worker?worker";
import surveyWorker from "./survey-worker?worker";

/** Each has to warm up by itself, so more of them gain little. */
const mostSurveyors = 4;

/** The shape of every column; undefined when the workers failed, and the generator must do it itself. */
export type Survey = Promise<ColumnFields | undefined>;

export type Surveyors = JobWorker<typeof surveyShare>[];

/** A worker starts only in the pauses of this thread, so whoever can calls them before the seed is known. */
export function callSurveyors(): Surveyors {
  const length = clamp(navigator.hardwareConcurrency || 1, 1, mostSurveyors);
  return Array.from({ length }, () => new JobWorker(surveyWorker));
}

/** It is the surveyors' only job. */
export async function startSurvey(seed: number, surveyors = callSurveyors()): Survey {
  const shares = surveyors.length;
  const results = await Promise.all(
    surveyors.map((worker, share) => worker.run({ seed, share, shares }).finally(() => worker.close())),
  );
  return results.every((fields) => fields !== null) ? joinShares(results) : undefined;
}

/** The far mesh, joined to the world's ground as it is now. */
export async function startHorizon(seed: number, world: World): Promise<FarMesh> {
  const input = { seed, border: valleyBorder(world) };
  return (await runJob<typeof buildHorizon>(horizonWorker, input)) ?? buildHorizon(input);
}
