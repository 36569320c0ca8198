// From how a fish looks to the model that shows it. Health comes in only four steps, so that few models are built.
import type { FishLod, FishLooks, FishMesh } from "../../api/fish-models";
import { modelParts } from "../kit/parts";
import type { FishRecipe } from "./recipes/recipe";

/** The grid cells to the unit, and the detail of the attached parts. */
const fishModelLods: Readonly<Record<FishLod, { res: number; q: number }>> = {
  hi: { res: 64, q: 1 },
  lo: { res: 32, q: 0.4 },
  icon: { res: 34, q: 0.5 },
};

function fishSickness(health?: number): number {
  if (health === undefined || health >= 0.6) return 0;
  return health >= 0.35 ? 0.45 : 0.9;
}

function fishPlumpness(health?: number): number {
  return health !== undefined && health >= 0.88 ? 0.8 : 0;
}

/** Looks with the same key share one model. */
export function fishModelKey(id: string, { h, variant, puffed, lod = "hi" }: FishLooks = {}): string {
  return `fs_${id}_${variant || "-"}_${fishSickness(h)}_${fishPlumpness(h)}_${puffed ? 1 : 0}_${lod}`;
}

/** The build of one model, step by step. Its first step runs the recipe. */
export function* fishModelSteps(recipe: FishRecipe, looks: FishLooks): Generator<void, FishMesh> {
  const { h, variant = null, puffed = false, lod = "hi" } = looks;
  const { res, q } = fishModelLods[lod];
  const builder = recipe({ q, sick: fishSickness(h), plump: fishPlumpness(h), variant, puffed });
  yield;
  return yield* builder.buildGen({ res, chunk: 1200, part: modelParts.pitching });
}
