// Turns a finished shell into an interior: find its rooms, give each a role from the plan of the building's use,
// mark its style, and let the role's recipe furnish it. Furniture is ordinary blocks, which townsfolk read back
// as seats, beds and work stands.

import { blockIds } from "../../core/blocks/registry";
import { fnv1a } from "../../core/hash";
import { makeRng } from "../../core/rng";
import { rugWools } from "./block-sets";
import { detectBuildingRooms } from "./detect";
import { splitApartment } from "./flats";
import { hangingLampHead, RoomFurnisher } from "./furnisher";
import { indoorsOf } from "./indoors";
import { apartmentSplitUses, assignRoomKinds, type RoomRole, roomPlans } from "./plans";
import { roomRecipes } from "./recipes";
import type { DetectedRoom, FurnishTarget, RoomBuilding } from "./room";
import { buildingSeedText, chooseInteriorStyle, markCells, markRoomStyles, styleSeed } from "./styles";

/** A storey with fewer floor cells than this is one home. */
const smallestSplitArea = 64;
const lampSpacing = 5;
/** Hanging lamps throw their light farther. */
const hangingLampSpacing = 6;

/**
 * Styles and furnishes a building whose ground floor lies at `floorY`. The same building, use and salt always
 * furnish alike. Returns the number of floor cells that solid furniture took.
 */
export function furnishBuilding(
  target: FurnishTarget,
  building: RoomBuilding,
  use: string,
  floorY: number,
  salt = 1,
): number {
  const plan = roomPlans.get(use);
  if (!plan) return 0;
  markRoomStyles(target, building, use, floorY, plan);

  const rooms = detectBuildingRooms(target, building, floorY);
  const roles = assignRoomKinds(rooms, building, plan);
  const rng = makeRng(fnv1a(`${buildingSeedText(building)}:${use}`) ^ salt);
  let taken = 0;
  rooms.forEach((room, index) => {
    const role = roles[index];
    const flats = role.kind === "home" ? divideIntoFlats(target, building, use, room) : undefined;
    for (const part of flats ?? [room]) {
      const whole = new RoomFurnisher(target, part, rng);
      // Its portico is lit, but has no bookcases.
      const furnisher = role.kind === "library" ? new RoomFurnisher(target, indoorsOf(target, part), rng) : whole;
      furnisher.door = building.door;
      followRecipe(furnisher, role);
      whole.lamps(!flats && whole.maxHead >= hangingLampHead ? hangingLampSpacing : lampSpacing);
      taken += furnisher.area() - furnisher.nFree;
    }
  });
  return taken;
}

/** The flats of a large room in an apartment building, each marked with its own style; nothing if it stays whole. */
function divideIntoFlats(
  target: FurnishTarget,
  building: RoomBuilding,
  use: string,
  room: DetectedRoom,
): DetectedRoom[] | undefined {
  if (!apartmentSplitUses.has(use) || room.cells.length < smallestSplitArea) return undefined;
  const flats = splitApartment(target, room, building.id);
  if (!flats || flats.length < 2) return undefined;
  flats.forEach((flat, index) => {
    const style = chooseInteriorStyle(use, "home", undefined, styleSeed(building) + 3 * index + flat.y, building.id);
    markCells(target, flat, flat.cells, style, building.id);
  });
  return flats;
}

function followRecipe(room: RoomFurnisher, { kind, variant }: RoomRole): void {
  roomRecipes[kind](room, variant);
  const firstTable = room.rugNext ? room.cellsHolding(blockIds.table).at(0) : undefined;
  if (firstTable) room.rug(firstTable[0], firstTable[1], room.rng.pick(rugWools));
}
