// The models of blocks that are not drawn as cubes, with a few loose things of the valley: the ski lift's bar and cable,
// a dropped sack, a turbine's rotor, a bottle trap. A block's model stands on the middle of its cell's floor.
import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildBeehive, buildCrate, buildPlanter } from "./block/boxes";
import { buildBench, buildFencePole, buildFencePost, buildFenceRail, buildSprinkler } from "./block/garden";
import { buildHayStack } from "./block/hay";
import { buildLogDeck, buildLogPile } from "./block/logs";
import { buildCable, buildDropSack, buildRotor, buildTBar, buildTrapBottle, buildTrapFloat } from "./block/loose";
import { buildLilyPad, buildPottedPlant } from "./block/plants";
import { buildTrough, buildTroughDivider, buildTroughFeed, buildTroughWater } from "./block/troughs";

export const blockPropModels: ModelTable = {
  fence_post: buildFencePost,
  fence_pole: buildFencePole,
  fence_rail: buildFenceRail,
  bench: buildBench,
  lily_pad: () => buildLilyPad(false),
  lily_flower: () => buildLilyPad(true),
  sprinkler: buildSprinkler,
  potted_plant: buildPottedPlant,
  tbar: buildTBar,
  cable: buildCable,
  drop: buildDropSack,
  rotor: buildRotor,
  trap_bottle: buildTrapBottle,
  trap_float: buildTrapFloat,
  crate_box: () => buildCrate("none", 1),
  crate_soil: () => buildCrate("soil", 2),
  crate_apples: () => buildCrate("apples", 3),
  ...modelFamily("trough_", ["one", "end", "mid"], buildTrough),
  trough_water: () => buildTroughWater("mid"),
  trough_water_end: () => buildTroughWater("end"),
  trough_water_one: () => buildTroughWater("one"),
  trough_feed: () => buildTroughFeed("mid"),
  trough_feed_end: () => buildTroughFeed("end"),
  trough_divider: buildTroughDivider,
  planter: buildPlanter,
  ...modelFamily("hay_", [0, 1, 2, 3], buildHayStack),
  ...modelFamily("beehive_", [0, 1, 2, 3], buildBeehive),
  ...modelFamily("logpile_", [0, 1, 2], (variety) => buildLogPile(variety, false)),
  ...modelFamily("logpile_top_", [0, 1, 2], (variety) => buildLogPile(variety, true)),
  ...modelFamily("logdeck_0_", ["e", "b", "m", "x"], (ends) => buildLogDeck(0, ends)),
  ...modelFamily("logdeck_1_", ["e", "b", "m", "x"], (ends) => buildLogDeck(1, ends)),
};
