// Drawing the kitchen's appliances as they stand when nobody uses them: shut and cold. The place is the block's cell.
import type { EntitiesApi } from "../../api/entities";
import type { Rgb } from "../../core/colour";
import type { Vec3 } from "../../core/vec";
import { fridgeDoorSpot, ovenNeedleAngles, stoveParts } from "./anchors";

type Instances = Pick<EntitiesApi, "add">;

const coldEmbers: Rgb = [0.05, 0.035, 0.03];
const unlitBulb: Rgb = [0.04, 0.04, 0.04];

export function drawColdStove(ents: Instances, x: number, y: number, z: number, yaw: number): void {
  ents.add("stove", x + 0.5, y, z + 0.5, yaw, 0, 0, 1, coldEmbers);
  addAtAnchor(ents, "oven_door", x, y, z, yaw, stoveParts.door);
  addAtAnchor(ents, "oven_needle", x, y, z, yaw, stoveParts.needle, ovenNeedleAngles.cold);
  addAtAnchor(ents, "skillet", x, y, z, yaw, stoveParts.pan);
  addAtAnchor(ents, "pot_lid", x, y, z, yaw, stoveParts.lid);
}

export function drawShutFridge(ents: Instances, x: number, y: number, z: number, yaw: number, tall: boolean): void {
  ents.add(tall ? "fridge" : "fridge_small", x + 0.5, y, z + 0.5, yaw, 0, 0, 1, unlitBulb);
  addAtAnchor(ents, tall ? "fridge_door" : "fridge_door_small", x, y, z, yaw, fridgeDoorSpot);
}

/** Adds a model at a point of the frame of the appliance in a cell. */
function addAtAnchor(
  ents: Instances,
  model: string,
  x: number,
  y: number,
  z: number,
  yaw: number,
  anchor: Vec3,
  phase = 0,
) {
  const cos = Math.cos(yaw);
  const sin = Math.sin(yaw);
  const worldX = x + 0.5 + anchor[0] * cos + anchor[2] * sin;
  const worldZ = z + 0.5 - anchor[0] * sin + anchor[2] * cos;
  ents.add(model, worldX, y + anchor[1], worldZ, yaw, phase, 0, 1);
}
