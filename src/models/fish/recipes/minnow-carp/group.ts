// The minnows and the carp.
import type { RecipeGroup } from "../recipe";

export const minnowCarpRecipes: RecipeGroup = {};
