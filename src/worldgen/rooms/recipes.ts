// The recipe of each kind of room. A recipe is a list of wishes that the furnisher grants where they fit,
// so it never fails: a small room simply gets less. Every list of wall spots is a shuffle from the building's
// generator, so the order of the wishes decides the layout.

import type { RoomFurnisher } from "./furnisher";
import type { RoomKind } from "./plans";
import { furnishBedroom, furnishFarmhouse, furnishHome, furnishLobby } from "./recipes-homes";
import {
  furnishChapel,
  furnishClinic,
  furnishCouncilChamber,
  furnishLibrary,
  furnishMeetingHall,
  furnishSchool,
} from "./recipes-public";
import { furnishFood, furnishNursery, furnishShop } from "./recipes-trade";
import {
  furnishBossOffice,
  furnishDataHall,
  furnishGarage,
  furnishIndustrial,
  furnishLab,
  furnishOffice,
  furnishStorage,
  furnishWarehouse,
} from "./recipes-work";

export type RoomRecipe = (room: RoomFurnisher, variant?: string) => void;

export const roomRecipes: Record<RoomKind, RoomRecipe> = {
  home: furnishHome,
  bedroom: furnishBedroom,
  farmhouse: furnishFarmhouse,
  lobby: furnishLobby,
  office: furnishOffice,
  civic: furnishCouncilChamber,
  civicHall: furnishMeetingHall,
  shop: furnishShop,
  food: furnishFood,
  boss: furnishBossOffice,
  datacenter: furnishDataHall,
  industrial: furnishIndustrial,
  warehouse: furnishWarehouse,
  clinic: furnishClinic,
  school: furnishSchool,
  library: furnishLibrary,
  chapel: furnishChapel,
  garage: furnishGarage,
  lab: furnishLab,
  nursery: furnishNursery,
  storage: furnishStorage,
};
