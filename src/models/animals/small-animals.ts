// The models of the small animals, birds and insects, and of the prints that animals leave. A name that ends in "_down"
// is the carcass. Walkers stand on y = 0; whatever flies or leaps has its origin in its body.

import type { WildCreature } from "../../api/creatures";
import type { ModelTable } from "../../core/model-mesh";
import { withFacets } from "../kit/surfaces";
import { bellyUpTurn, lyingTurn } from "./lying";
import { buildBeaver } from "./small/beaver";
import { buildHoofTracks, buildPawPrints } from "./small/footprints";
import { buildGator } from "./small/gator";
import { buildFlyingGull, buildStandingGull } from "./small/gull";
import { buildBee, buildButterfly, buildDragonfly } from "./small/insects";
import { buildJumpingFish } from "./small/jumping-fish";
import { buildRabbit } from "./small/rabbit";
import { buildFlyingSongbird, buildPerchedSongbird } from "./small/songbird";
import { buildTurkey } from "./small/turkey";
import { buildHatchling, buildSeaTurtle } from "./small/turtles";

/** The others are in big-game.ts. */
type SmallAnimal = Exclude<WildCreature["type"], "deer" | "goat" | "bear" | "cougar">;

const builders: ModelTable & Record<SmallAnimal, ModelTable[string]> = {
  rabbit: buildRabbit,
  rabbit_down: () => lyingTurn(buildRabbit(), 0.15, 0.115),
  turkey: buildTurkey,
  turkey_down: () => lyingTurn(buildTurkey(), 0.36, 0.2),
  gator: buildGator,
  gator_down: () => bellyUpTurn(buildGator(), 0.31),
  beaver: buildBeaver,
  beaver_down: () => lyingTurn(buildBeaver(), 0.18, 0.17),
  turtle: buildSeaTurtle,
  hatchling: buildHatchling,
  bird: buildFlyingSongbird,
  bird_perch: buildPerchedSongbird,
  gull: buildFlyingGull,
  gull_stand: buildStandingGull,
  butterfly: buildButterfly,
  bee: buildBee,
  dragonfly: buildDragonfly,
  fish: buildJumpingFish,
  tracks: buildHoofTracks,
  pawprints: buildPawPrints,
};

export const smallAnimalModels: ModelTable = Object.fromEntries(
  Object.entries(builders).map(([name, build]) => [name, () => withFacets(build)]),
);
