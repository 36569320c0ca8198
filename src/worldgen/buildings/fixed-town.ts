// The generator's steps that raise and furnish the fixed town. All builders share the world's main generator,
// so their order, and the number of draws that each makes, is part of what a seed means.

import { blockIds } from "../../core/blocks/registry";
import type { Rng } from "../../core/rng";
import {
  type FixedBuilding,
  fixedBuilding,
  fixedBuildings,
  type SmokeEmitter,
  smokeEmitters,
} from "../../core/valley/buildings";
import { worldDims } from "../../core/valley/dimensions";
import type { World } from "../../core/world/world";
import { copyWriter, type WorldWriter } from "../../core/world/writer";
import { fillBox } from "../parts/kit";
import { townFloorY } from "../parts/outline";
import { groundBelowVegetation } from "../terrain/ground";
import { furnishWithPorch } from "../yards/porch";
import { buildSolarCampus } from "./campus";
import { buildCivicBlock, isCivicType } from "./civic";
import { buildDataCentre, buildFactory, buildPowerPlant } from "./halls";
import { buildApartmentTower, buildHouse } from "./homes";
import { buildLumberMill } from "./lumber-mill";
import { buildMiningYard } from "./mining-yard";
import { buildRestaurant } from "./restaurant";
import { chimneyStack, coalPile, coolingTower, smokeStack } from "./stacks";

/** The houses, the apartment towers and the blocks of the town centre. */
export function buildTownCentre(world: World, rng: Rng): void {
  for (const building of fixedBuildings) {
    if (building.type === "home") buildHouse(world, building, rng);
    else if (building.type === "apartment") buildApartmentTower(world, building, rng);
    else if (isCivicType(building.type)) buildCivicBlock(world, building, building.type);
  }
}

/** The industrial zone with its stacks and coal, and the employers outside the centre. */
export function buildIndustry(world: World, rng: Rng): void {
  buildFactory(world, fixedBuilding("factory"));
  buildDataCentre(world, fixedBuilding("datacenter"));
  buildPowerPlant(world, fixedBuilding("powerplant"));
  for (const emitter of smokeEmitters) {
    if (emitter.project === null) buildStack(world, emitter);
  }
  coalPile(world, 628, 587, 654, 602, 7, rng);

  buildRestaurant(world, fixedBuilding("restaurant"));
  buildLumberMill(world, fixedBuilding("lumbermill"));
  buildSolarCampus(world, fixedBuilding("lumen"));
  buildMiningYard(world, fixedBuilding("westridge"), rng);

  // The conveyor from the coal pile into the plant.
  fillBox(world, 640, 52, 584, 640, 52, 593, blockIds.metal_rust);
  layCoolingPipe(world);
}

/** Styles and furnishes every fixed building that does not come with its own interior. */
export function furnishFixedBuildings(world: World, seed: number): void {
  const rawWriter = copyWriter(world);
  rawWriter.set = rawWriter.gset;
  for (const building of fixedBuildings) {
    if (building.type === "barn") continue;
    if (building.type === "farmhouse" && world.farmhouseLayout !== "legacy") continue;
    const doorwaysHere = () => [...world.doorOpenings.values()].filter((door) => door.building === building.id);
    furnishWithPorch({ ...rawWriter, doorwaysHere }, building, building.type, fixedFloorY(world, building), seed);
  }
}

/** The ground floor of a fixed building. Only the lighthouse is not level with the town: it stands on its paving. */
function fixedFloorY(world: World, { type, x0, z0 }: FixedBuilding): number {
  return type === "lighthouse" ? groundBelowVegetation(world, x0, z0) + 1 : townFloorY;
}

/** What an emitter's smoke or steam comes out of. */
export function buildStack(writer: WorldWriter, emitter: SmokeEmitter): void {
  const { x, z } = emitter;
  if (emitter.owner === "factory") {
    chimneyStack(writer, emitter, townFloorY);
  } else if (emitter.owner === "powerplant") {
    (emitter.kind === "smoke" ? smokeStack : coolingTower)(writer, emitter, townFloorY);
  } else {
    // A cooler on the data centre's roof, with its vent.
    fillBox(writer, x - 2, 59, z - 2, x + 2, 61, z + 2, blockIds.metal_dark);
    writer.gset(x, 61, z, blockIds.air);
  }
}

/** The pipe from the power plant toward the lake. It dips under the road. */
function layCoolingPipe(world: World): void {
  const z = 576;
  for (let x = 600; x <= 627; x++) {
    const surface = world.surfaceY(x, z);
    const block = world.get(x, surface, z);
    if (block === blockIds.asphalt || block === blockIds.sidewalk) continue;
    world.gset(x, Math.max(surface, worldDims.SEA) + 1, z, blockIds.metal_dark);
  }
}
