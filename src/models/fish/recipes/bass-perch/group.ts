// The bass and the perch.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildHarborking } from "./harborking";
import { buildPerch } from "./perch";
import { buildSeabass } from "./seabass";
import { buildSmallmouth } from "./smallmouth";
import { buildStriper } from "./striper";
import { buildTautog } from "./tautog";
import { buildWalleye } from "./walleye";
import { buildWeakfish } from "./weakfish";

/**
 * Recipes by fish id. The striper is wrapped because buildStriper takes a second argument: false
 * here, while buildHarborking passes true to the same function.
 */
export const bassPerchRecipes: RecipeGroup = {
  smallmouth: speciesModel(buildSmallmouth, 30),
  perch: speciesModel(buildPerch, 28),
  walleye: speciesModel(buildWalleye, 26),
  striper: speciesModel((options) => buildStriper(options, false), 26),
  harborking: speciesModel(buildHarborking, 28, 14),
  seabass: speciesModel(buildSeabass, 30),
  tautog: speciesModel(buildTautog, 32),
  weakfish: speciesModel(buildWeakfish, 26),
};
