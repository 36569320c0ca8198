// Freezing and thawing the town lake on the generated valley, meshing apart.

import { span } from "../../src/core/math";
import { rebuildNaturalSurface } from "../../src/core/world/surface-build";
import { World } from "../../src/core/world/world";
import { PlayerBody } from "../../src/game/player/body";
import { LakeIce } from "../../src/play/winter/lake-ice";
import { generationSteps } from "../../src/worldgen/generate";
import { type Figure, median, timed } from "./figures";

export function measure(): Figure[] {
  const world = new World();
  for (const _step of generationSteps(world, 1));
  world.recomputeHeights();
  rebuildNaturalSurface(world);
  const fishery = { ice: false, iceTamarack: false, env: { outfallWarm: 0 } };
  const ashore = { driving: false, anchored: false, player: new PlayerBody(world), truck: { x: 0, y: 0, z: 0 } };
  const lakeIce = new LakeIce({ world, sim: { fishery }, ...ashore });
  const [first, ...later] = span(0, 10).map(() => {
    fishery.ice = !fishery.ice;
    return timed(() => lakeIce.sync());
  });
  return [
    { name: "the town lake's first freeze", value: first, unit: "ms", budget: 30 },
    { name: "a later freeze or thaw", value: median(later), unit: "ms", budget: 30 },
  ];
}
