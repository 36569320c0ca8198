// Every fish that has a model of its own, by the id of its species or legend. The others are always box fish.

import type { ModelView } from "../../api/fish-models";
import { bassPerchRecipes } from "./recipes/bass-perch/group";
import { minnowCarpRecipes } from "./recipes/minnow-carp/group";
import { oceanFloorRecipes } from "./recipes/ocean-floor/group";
import { openWaterRecipes } from "./recipes/open-water/group";
import { panfishRecipes } from "./recipes/panfish/group";
import { pikeCatfishEelRecipes } from "./recipes/pike-catfish/group";
import type { RecipeGroup, SpeciesModel } from "./recipes/recipe";
import { showcaseRecipes } from "./recipes/showcase/group";
import { troutSalmonRecipes } from "./recipes/trout-salmon/group";

/** As the gallery shows them, a sheet each. */
export const fishRecipeGroups: Readonly<Record<string, RecipeGroup>> = {
  showcase: showcaseRecipes,
  panfish: panfishRecipes,
  "bass-perch": bassPerchRecipes,
  "trout-salmon": troutSalmonRecipes,
  "minnow-carp": minnowCarpRecipes,
  "pike-catfish": pikeCatfishEelRecipes,
  "open-water": openWaterRecipes,
  "ocean-floor": oceanFloorRecipes,
};

export const speciesModels: ReadonlyMap<string, SpeciesModel> = new Map(
  Object.values(fishRecipeGroups).flatMap((group) => Object.entries(group)),
);

export function hasFishModel(id: string): boolean {
  return speciesModels.has(id);
}

export function fishModelView(id: string): ModelView {
  return speciesModels.get(id)?.view ?? { yaw: 30, pitch: 0, zoom: 1 };
}
