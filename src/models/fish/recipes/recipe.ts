// A recipe makes a builder from its options unchanged, gives it a body, head shapes, materials and paint, then hard
// parts, eyes and fins, and returns it unmeshed. It draws no random numbers. `showcase/largemouth.ts` shows the form.
import type { ModelView } from "../../../api/fish-models";
import type { FishBuilder } from "../builder";
import type { FishBuildOptions } from "../kit/look";

export type FishRecipe = (options: FishBuildOptions) => FishBuilder;

export interface SpeciesModel {
  view: ModelView;
  build: FishRecipe;
}

/** By the id of a species or a legend. */
export type RecipeGroup = Readonly<Record<string, SpeciesModel>>;

/** A recipe with the view of its portrait, in degrees. */
export function speciesModel(build: FishRecipe, yaw = 28, pitch = 12, zoom = 1): SpeciesModel {
  return { view: { yaw, pitch, zoom }, build };
}
