// The kitchen's models. Each stands on the middle of its cell's floor with its front toward +z; doors have their hinge
// at the origin, and `anchors.ts` says where that goes.

import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildOvenFood, buildPanFood, buildPotSoup } from "./cooking-food";
import { buildPotLid, buildSkillet } from "./cookware";
import { buildDish, buildSpoon, dishKinds } from "./dishes";
import { buildFridge } from "./fridge";
import { buildFridgeDoor } from "./fridge-door";
import { buildFridgeItem } from "./fridge-items";
import { buildOvenDoor, buildOvenNeedle, buildOvenRack } from "./oven";
import { buildPantry, buildSack } from "./pantry";
import {
  buildBowlMix,
  buildChopLump,
  buildChoppedBits,
  buildCuttingBoard,
  buildKnife,
  buildMixingBowl,
} from "./preparing";
import { buildStove } from "./stove";
import { buildKitchenTable } from "./table";

export const kitchenModels: ModelTable = {
  stove: buildStove,
  table: buildKitchenTable,
  ...modelFamily("dish_", dishKinds, buildDish),
  oven_door: buildOvenDoor,
  oven_needle: buildOvenNeedle,
  skillet: buildSkillet,
  pot_lid: buildPotLid,
  pot_soup: buildPotSoup,
  spoon: buildSpoon,
  mixing_bowl: buildMixingBowl,
  batter: () => buildBowlMix(false),
  dough: () => buildBowlMix(true),
  cutting_board: buildCuttingBoard,
  knife: buildKnife,
  chop_bits: buildChoppedBits,
  chop_lump: buildChopLump,
  ...modelFamily("pan_", ["fillet", "cake", "steak"], buildPanFood),
  oven_rack: buildOvenRack,
  ...modelFamily("oven_", ["loaf", "pie", "roast"], buildOvenFood),
  fridge: () => buildFridge(true),
  fridge_small: () => buildFridge(false),
  fridge_door: () => buildFridgeDoor(true),
  fridge_door_small: () => buildFridgeDoor(false),
  ...modelFamily("frc_", ["milk", "cheese", "pot", "bowl", "meat"], buildFridgeItem),
  pantry: buildPantry,
  sack: () => buildSack(false),
  sack_lumpy: () => buildSack(true),
};
