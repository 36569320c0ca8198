// The trout, the salmon and their silver kin.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildBrowntrout } from "./browntrout";
import { buildChinook } from "./chinook";
import { buildCisco } from "./cisco";
import { buildGhost } from "./ghost";
import { buildLaketrout } from "./laketrout";
import { buildRainbow } from "./rainbow";
import { buildShad } from "./shad";
import { buildSteelhead } from "./steelhead";

/**
 * Each key is the id that the registry looks a model up by. It must be a known species or legend
 * and must not occur in another group, or the registry test fails; in the merged map a later
 * duplicate would replace the earlier entry.
 */
export const troutSalmonRecipes: RecipeGroup = {
  rainbow: speciesModel(buildRainbow, 26),
  laketrout: speciesModel(buildLaketrout, 26),
  cisco: speciesModel(buildCisco, 26),
  browntrout: speciesModel(buildBrowntrout, 26),
  steelhead: speciesModel(buildSteelhead, 24),
  chinook: speciesModel(buildChinook, 26),
  shad: speciesModel(buildShad, 26, 10),
  ghost: speciesModel(buildGhost, 24),
};
