// The recipes as one list and by id.

import { type Recipe, recipeGroups } from "./recipe-table";

/** In the order in which the crafting and stove windows list them. */
export const recipes: readonly Recipe[] = recipeGroups.flatMap(([at, grp, rows]) =>
  rows.map((row) => ({ ...row, at, grp })),
);

export const recipeById: ReadonlyMap<string, Recipe> = new Map(recipes.map((recipe) => [recipe.id, recipe]));
