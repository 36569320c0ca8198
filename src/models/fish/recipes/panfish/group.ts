// The deep-bodied sunfish, the porgy and the drum.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildBluegill } from "./bluegill";
import { buildCrappie } from "./crappie";
import { buildDrum } from "./drum";
import { buildPumpkinseed } from "./pumpkinseed";
import { buildRockbass } from "./rockbass";
import { buildScup } from "./scup";
import { buildWarmouth } from "./warmouth";

/**
 * The builders are handed over uncalled, so the moment of building is left to speciesModel. Only
 * crappie passes a third and a fourth argument; the other six rely on what speciesModel does when
 * they are absent.
 */
export const panfishRecipes: RecipeGroup = {
  bluegill: speciesModel(buildBluegill, 28),
  pumpkinseed: speciesModel(buildPumpkinseed, 28),
  warmouth: speciesModel(buildWarmouth, 30),
  rockbass: speciesModel(buildRockbass, 30),
  crappie: speciesModel(buildCrappie, 28, 12, 1.08),
  scup: speciesModel(buildScup, 28),
  drum: speciesModel(buildDrum, 28),
};
