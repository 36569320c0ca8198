// The bass and the perch.
import type { RecipeGroup } from "../recipe";

export const bassPerchRecipes: RecipeGroup = {};
