// Every table of models that the game registers at start-up. Each is built when it is first drawn, or ahead of that.

import type { ModelTable } from "../core/model-mesh";
import { bigGameModels } from "./animals/big-game";
import { birdModels } from "./animals/birds";
import { dogModels } from "./animals/dogs/dog";
import { smallAnimalModels } from "./animals/small-animals";
import { heldItemModels } from "./held/held-items";
import { kitchenModels } from "./kitchen/kitchen-models";
import { blockPropModels } from "./props/block-props";
import { fairPropModels } from "./props/fair-props";
import { fixtureModels } from "./props/fixtures";
import { furnitureModels } from "./props/furniture";
import { huntingPropModels } from "./props/hunting-props";
import { lampAndFurnitureModels } from "./props/lamps-and-furniture";
import { outdoorPropModels } from "./props/outdoor-props";
import { seasonalPropModels } from "./props/seasonal-props";
import { shopFittingModels } from "./props/shop-fittings";
import { shelfModels } from "./props/shop-shelves";
import { signalModels } from "./props/signals";
import { yardPropModels } from "./props/yard-props";
import { roadVehicleModels } from "./vehicles/road-vehicles";
import { villainCarModels } from "./vehicles/villain-cars";
import { workVehicleModels } from "./vehicles/work-vehicles";

/** Models are drawn in this order, and a later table's entry replaces an earlier one of the same name. */
export const modelRegistries: readonly ModelTable[] = [
  heldItemModels,
  bigGameModels,
  smallAnimalModels,
  blockPropModels,
  birdModels,
  kitchenModels,
  huntingPropModels,
  seasonalPropModels,
  fairPropModels,
  shopFittingModels,
  roadVehicleModels,
  villainCarModels,
  workVehicleModels,
  lampAndFurnitureModels,
  furnitureModels,
  fixtureModels,
  shelfModels,
  outdoorPropModels,
  signalModels,
  yardPropModels,
  dogModels,
];

/** Built first behind the title: the farmhouse's furniture for play's first frame, then what is met on the first steps. */
export const playModels: readonly ModelTable[] = [
  lampAndFurnitureModels,
  furnitureModels,
  fixtureModels,
  shopFittingModels,
  kitchenModels,
  signalModels,
  yardPropModels,
  blockPropModels,
  workVehicleModels,
  outdoorPropModels,
  bigGameModels,
  smallAnimalModels,
  shelfModels,
];
