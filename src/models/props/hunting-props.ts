// The props of the valley's stories: a legend's plaque, the strongbox from the lake, and the turtles' beach.

import type { ModelTable } from "../../core/model-mesh";
import { buildMountPlaque } from "./story/plaque";
import { buildEggBucket, buildPoachersLantern } from "./story/poachers-gear";
import { buildStrongbox } from "./story/strongbox";
import { buildNestStakes, buildTurtleNest } from "./story/turtle-nest";

export const huntingPropModels: ModelTable = {
  mount_plaque: buildMountPlaque,
  strongbox: () => buildStrongbox(false),
  strongbox_open: () => buildStrongbox(true),
  turtle_nest: buildTurtleNest,
  nest_stake: buildNestStakes,
  poach_lantern: buildPoachersLantern,
  egg_bucket: buildEggBucket,
};
