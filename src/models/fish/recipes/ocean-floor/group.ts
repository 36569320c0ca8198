// What lives on the floor of the sea.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildCod } from "./cod";
import { buildFluke } from "./fluke";
import { buildHaddock } from "./haddock";
import { buildHagfish } from "./hagfish";
import { buildHalibut } from "./halibut";
import { buildLumpfish } from "./lumpfish";
import { buildPollock } from "./pollock";
import { buildSearobin } from "./searobin";
import { buildSquid } from "./squid";
import { buildWolffish } from "./wolffish";

/**
 * The build functions are handed over uncalled, so listing a species here builds nothing by
 * itself. The numbers after the function vary in count: cod gives one, fluke two, searobin three.
 * Each key is the name under which its recipe is found in the group, so renaming one affects
 * whoever looks it up.
 */
export const oceanFloorRecipes: RecipeGroup = {
  cod: speciesModel(buildCod, 28),
  pollock: speciesModel(buildPollock, 26),
  haddock: speciesModel(buildHaddock, 28),
  fluke: speciesModel(buildFluke, 26, 48),
  halibut: speciesModel(buildHalibut, 26, 46),
  searobin: speciesModel(buildSearobin, 32, 24, 0.95),
  wolffish: speciesModel(buildWolffish, 28),
  hagfish: speciesModel(buildHagfish, 32, 16),
  lumpfish: speciesModel(buildLumpfish, 34, 8, 0.95),
  squid: speciesModel(buildSquid, 30, 24),
};
