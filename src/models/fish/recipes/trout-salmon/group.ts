// The trout, the salmon and their silver kin.
import type { RecipeGroup } from "../recipe";

export const troutSalmonRecipes: RecipeGroup = {};
