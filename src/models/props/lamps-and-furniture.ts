// Lamps, the farm's working furniture, seats, tables and produce stands. Each fills its cell and faces +z; a piece two
// cells long reaches on toward +x.
import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildChest, buildSlattedCrate } from "./home/chest";
import { buildDesk } from "./home/desks";
import { buildFarmStandRoof } from "./home/farm-stand";
import { buildFurnace } from "./home/furnace";
import { indoorLampModels } from "./home/lamps";
import { buildCoffeeTable, buildSeat } from "./home/lounge";
import { buildProduceStand } from "./home/produce";
import { streetLampModels } from "./home/street-lamp";
import { buildWorkbench } from "./home/workbench";

export const lampAndFurnitureModels: ModelTable = {
  ...indoorLampModels,
  chest: buildChest,
  workbench: buildWorkbench,
  furnace: () => buildFurnace(false),
  furnace_lit: () => buildFurnace(true),
  crate: buildSlattedCrate,
  ...streetLampModels,
  farm_stand_roof: buildFarmStandRoof,
  desk: () => buildDesk(1),
  desk2: () => buildDesk(2),
  armchair: () => buildSeat(1),
  sofa2: () => buildSeat(2),
  coffee_table: () => buildCoffeeTable(1),
  coffee_table2: () => buildCoffeeTable(2),
  ...modelFamily("stand_", [0, 1, 2, 3, 4, 5], buildProduceStand),
};
