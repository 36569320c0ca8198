// The fast fish of the open sea.
import type { RecipeGroup } from "../recipe";

export const openWaterRecipes: RecipeGroup = {};
