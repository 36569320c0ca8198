// The pike, the catfish and the eels.
import type { RecipeGroup } from "../recipe";

export const pikeCatfishEelRecipes: RecipeGroup = {};
