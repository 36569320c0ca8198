// The minnows and the carp.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildCarp } from "./carp";
import { buildChub } from "./chub";
import { buildGoldenShiner } from "./golden-shiner";
import { buildKoi } from "./koi";
import { buildSculpin } from "./sculpin";
import { buildSucker } from "./sucker";

/**
 * Ties each species key to its build function, which goes to speciesModel uncalled. Chub and carp
 * leave out the last number, so speciesModel must keep accepting a call without it.
 */
export const minnowCarpRecipes: RecipeGroup = {
  golden_shiner: speciesModel(buildGoldenShiner, 28, 10),
  chub: speciesModel(buildChub, 30),
  sculpin: speciesModel(buildSculpin, 34, 24),
  sucker: speciesModel(buildSucker, 30, 4),
  carp: speciesModel(buildCarp, 28),
  koi: speciesModel(buildKoi, 28, 18),
};
