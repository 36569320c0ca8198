// Ten species of very different builds, and two legends.

import type { RecipeGroup } from "../recipe";
import { speciesModel } from "../recipe";
import { buildBarnabas } from "./barnabas";
import { buildBowfin } from "./bowfin";
import { buildBrooktrout } from "./brooktrout";
import { buildChannelCat } from "./channel-cat";
import { buildDrainking } from "./drainking";
import { buildGar } from "./gar";
import { buildGoldfish } from "./goldfish";
import { buildGoosefish } from "./goosefish";
import { buildLargemouth } from "./largemouth";
import { buildPike } from "./pike";
import { buildPuffer } from "./puffer";
import { buildToadfish } from "./toadfish";

/**
 * Each build function is handed over uncalled, so speciesModel decides when it runs and with which
 * options. The numbers after it are positional: goosefish, gar and toadfish need a third one and
 * so must give the second too, while largemouth, pike and others stop after the first. The
 * RecipeGroup annotation makes the compiler check the whole table against that type.
 */
export const showcaseRecipes: RecipeGroup = {
  largemouth: speciesModel(buildLargemouth, 30),
  pike: speciesModel(buildPike, 24),
  brooktrout: speciesModel(buildBrooktrout, 24),
  channel_cat: speciesModel(buildChannelCat, 30),
  puffer: speciesModel(buildPuffer, 32, 10),
  goosefish: speciesModel(buildGoosefish, 34, 28, 0.95),
  gar: speciesModel(buildGar, 20, 12, 1.05),
  bowfin: speciesModel(buildBowfin, 28),
  goldfish: speciesModel(buildGoldfish, 30),
  toadfish: speciesModel(buildToadfish, 40, 20, 1.05),
  drainking: speciesModel(buildDrainking, 30, 14),
  barnabas: speciesModel(buildBarnabas, 24, 14),
};
