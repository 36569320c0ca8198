// The recipes as one list and by id.

import { ownValue } from "../json";
import { recipeItemLabel } from "./labels";
import { type Recipe, recipeGroups } from "./recipe-table";

/** In the order in which the crafting and stove windows list them. */
export const recipes: readonly Recipe[] = recipeGroups.flatMap(([at, grp, rows]) =>
  rows.map((row) => ({ ...row, at, grp })),
);

export const recipeById: ReadonlyMap<string, Recipe> = new Map(recipes.map((recipe) => [recipe.id, recipe]));

export type RecipeLine = readonly [item: string, count: number];

export function inputsOf(recipe: Recipe): RecipeLine[] {
  return Object.entries(recipe.in);
}

/** The product comes first. */
export function outputsOf(recipe: Recipe): RecipeLine[] {
  return Object.entries(recipe.out);
}

/** How many units of an item one batch uses. */
export function unitsUsed(recipe: Recipe, item: string): number {
  return ownValue<number>(recipe.in, item) ?? 0;
}

export function recipeName(recipe: Recipe): string {
  return recipe.label ?? recipeItemLabel(outputsOf(recipe)[0][0]);
}
