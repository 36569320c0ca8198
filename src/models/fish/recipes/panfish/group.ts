// The deep-bodied sunfish, the porgy and the drum.
import type { RecipeGroup } from "../recipe";

export const panfishRecipes: RecipeGroup = {};
