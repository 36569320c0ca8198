// The birds of the lake, and the bat. Every pose is a model of its own; within a pose, the shader moves the parts.
// Swimmers have their origin on the water, walkers at their feet, fliers in their body.
import type { ModelTable } from "../../core/model-mesh";
import { buildBat } from "./bat";
import { buildDuckling, buildMallard, buildMallardFlying, buildMallardWalking } from "./ducks";
import { buildHeron, buildHeronFlying } from "./heron";
import { buildLoon } from "./loon";

export const birdModels: ModelTable = {
  mallard_drake: () => buildMallard("drake"),
  mallard_hen: () => buildMallard("hen"),
  mallard_drake_walk: () => buildMallardWalking("drake"),
  mallard_hen_walk: () => buildMallardWalking("hen"),
  mallard_drake_fly: () => buildMallardFlying("drake"),
  mallard_hen_fly: () => buildMallardFlying("hen"),
  duckling: () => buildDuckling("standing"),
  duckling_walk: () => buildDuckling("walking"),
  loon: buildLoon,
  heron: buildHeron,
  heron_fly: buildHeronFlying,
  bat: buildBat,
};
