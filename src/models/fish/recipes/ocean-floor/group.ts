// What lives on the floor of the sea.
import type { RecipeGroup } from "../recipe";

export const oceanFloorRecipes: RecipeGroup = {};
