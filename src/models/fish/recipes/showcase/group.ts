// Ten species of very different builds, and two legends.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildLargemouth } from "./largemouth";

export const showcaseRecipes: RecipeGroup = { largemouth: speciesModel(buildLargemouth, 30) };
