// The parts of making a valley that need no blocks, and so can be done on other threads.
import type { FarLand } from "../../../api/renderer";
import { clamp } from "../../../core/math";
import { runJob, runJobAtOnce } from "../../../core/worker-job";
import type { World } from "../../../core/world/world";
import { valleyBorder } from "../../../engine/far/far-mesh";
import type { ColumnFields } from "../../../worldgen/terrain/steps/column-fields";
import { joinShares, type surveyShare } from "../../../worldgen/terrain/steps/survey";
import { buildHorizon } from "./horizon";
import horizonWorker from "./horizon-worker?worker";
import surveyWorker from "./survey-worker?worker";

/** Each has to warm up by itself, and slows the page meanwhile: with four of them the valley is ready later. */
const mostSurveyors = 2;

/** The shape of every column; undefined when the workers failed, and the generator must do it itself. */
export type Survey = Promise<ColumnFields | undefined>;

export async function startSurvey(seed: number): Survey {
  const shares = clamp(navigator.hardwareConcurrency || 1, 1, mostSurveyors);
  const results = await Promise.all(
    Array.from({ length: shares }, (_, share) =>
      runJobAtOnce<typeof surveyShare>(surveyWorker, { seed, share, shares }),
    ),
  );
  return results.every((fields) => fields !== null) ? joinShares(results) : undefined;
}

/** The far mesh, joined to the world's ground as it is now. */
export async function startHorizon(seed: number, world: World): Promise<FarLand> {
  const input = { seed, border: valleyBorder(world) };
  return (await runJob<typeof buildHorizon>(horizonWorker, input)) ?? buildHorizon(input);
}
