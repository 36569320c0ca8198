// The kitchen's models. Each stands on the middle of its cell's floor with its front toward +z; doors have their hinge
// at the origin, and `anchors.ts` says where that goes.
import type { ModelTable } from "../../core/model-mesh";
import { modelFamily } from "../kit/family";
import { buildPotLid, buildSkillet } from "./cookware";
import { buildFridge } from "./fridge";
import { buildFridgeDoor } from "./fridge-door";
import { buildFridgeItem } from "./fridge-items";
import { buildOvenDoor, buildOvenNeedle, buildOvenRack } from "./oven";
import { buildPantry, buildSack } from "./pantry";
import { buildStove } from "./stove";
import { buildKitchenTable } from "./table";

export const kitchenModels: ModelTable = {
  stove: buildStove,
  table: buildKitchenTable,
  oven_door: buildOvenDoor,
  oven_needle: buildOvenNeedle,
  skillet: buildSkillet,
  pot_lid: buildPotLid,
  oven_rack: buildOvenRack,
  fridge: () => buildFridge(true),
  fridge_small: () => buildFridge(false),
  fridge_door: () => buildFridgeDoor(true),
  fridge_door_small: () => buildFridgeDoor(false),
  ...modelFamily("frc_", ["milk", "cheese", "pot", "bowl", "meat"], buildFridgeItem),
  pantry: buildPantry,
  sack: () => buildSack(false),
  sack_lumpy: () => buildSack(true),
};
