// The fast fish of the open sea.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildBluefish } from "./bluefish";
import { buildBonito } from "./bonito";
import { buildDogfish } from "./dogfish";
import { buildMackerel } from "./mackerel";
import { buildMahi } from "./mahi";
import { buildMako } from "./mako";
import { buildSwordfish } from "./swordfish";
import { buildTuna } from "./tuna";
import { buildYellowfin } from "./yellowfin";

/**
 * The entries hand over a builder, not a finished fish. Builders that take nothing but the options
 * are passed as they are; buildTuna needs a second argument, so an arrow function supplies the
 * flag that tells bluefin from bigblue. A new species needs its import and a key here.
 */
export const openWaterRecipes: RecipeGroup = {
  bluefish: speciesModel(buildBluefish, 28),
  mackerel: speciesModel(buildMackerel, 26),
  bonito: speciesModel(buildBonito, 27),
  yellowfin: speciesModel(buildYellowfin, 26, 12, 0.98),
  bluefin: speciesModel((options) => buildTuna(options, false), 26),
  bigblue: speciesModel((options) => buildTuna(options, true), 28, 14, 1.04),
  mahi: speciesModel(buildMahi, 28, 10),
  swordfish: speciesModel(buildSwordfish, 24),
  mako: speciesModel(buildMako, 28),
  dogfish: speciesModel(buildDogfish, 30, 16),
};
