// The pike, the catfish and the eels.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildBullhead } from "./bullhead";
import { buildBurbot } from "./burbot";
import { buildEel } from "./eel";
import { buildFlathead } from "./flathead";
import { buildKettlejack } from "./kettlejack";
import { buildMusky } from "./musky";
import { buildPickerel } from "./pickerel";
import { buildSnakehead } from "./snakehead";

/**
 * The keys are the ids of the species and must stay unique. The numbers after a builder are the
 * portrait's yaw and pitch in degrees; the musky and the pickerel leave out the pitch and get 12,
 * and all eight keep a zoom of 1.
 */
export const pikeCatfishEelRecipes: RecipeGroup = {
  musky: speciesModel(buildMusky, 22),
  pickerel: speciesModel(buildPickerel, 24),
  snakehead: speciesModel(buildSnakehead, 26, 16),
  bullhead: speciesModel(buildBullhead, 30, 18),
  flathead: speciesModel(buildFlathead, 30, 22),
  eel: speciesModel(buildEel, 22, 16),
  burbot: speciesModel(buildBurbot, 26, 16),
  kettlejack: speciesModel(buildKettlejack, 30, 14),
};
