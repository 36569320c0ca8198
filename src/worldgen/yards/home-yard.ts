// The yard of a house. The ground around it is surveyed, and then one feature after another takes the cells that it
// needs from those still free. All of them draw from one generator: their order is part of every yard.

import type { World } from "../../core/world/world";
import type { WorldWriter } from "../../core/world/writer";
import { placeBirdBath, placeClothesline, placeLeafPiles, placeSandbox, placeSwingSet } from "./back-yard";
import { buildChatFence, buildSideFence } from "./fences";
import { furnishBorders, plantVegetableGarden } from "./gardens";
import { HomeDraft } from "./home-draft";
import { furnishPorch, hangWallMailbox, hangWindowBoxes } from "./house-front";
import { layPaths, standRoadsideMailbox } from "./paths";
import type { HomeSite } from "./porch-frame";
import type { YardPlan } from "./yard-plan";
import { storeYard } from "./yard-records";

export interface HomeYardOptions {
  /** The house is built during play, where the ground may bear the player's work. */
  live?: boolean;
}

/** Lays out and stores the yard of a finished, furnished house whose ground floor is at `y`. */
export function buildHomeYard(
  world: World,
  writer: WorldWriter,
  lot: HomeSite,
  y: number,
  { live = false }: HomeYardOptions = {},
): YardPlan {
  const yard = new HomeDraft(world, writer, lot, y, live);
  const [left, right] = yard.sides;
  furnishPorch(yard);

  const pathSide = layPaths(yard);
  standRoadsideMailbox(yard);
  for (const side of yard.sides) buildSideFence(yard, side, side === pathSide);
  furnishBorders(yard, pathSide === left ? right : left);

  plantVegetableGarden(yard);
  placeClothesline(yard);
  placeSwingSet(yard);
  placeSandbox(yard);
  placeBirdBath(yard);
  placeLeafPiles(yard);

  hangWindowBoxes(yard);
  hangWallMailbox(yard);
  for (const side of yard.sides) buildChatFence(yard, side);
  return storeYard(world, yard.plan);
}
