// Recipes of the rooms that people live in.

import { blockIds } from "../../core/blocks/registry";
import { clamp } from "../../core/math";
import type { RoomFurnisher } from "./furnisher";
import {
  chair,
  counter,
  diningSet,
  lineAlong,
  nearWallSpots,
  placeBedPair,
  placeLounge,
  placeShelves,
  repeat,
  runNearEntry,
  seatTables,
  sofa,
  stackOf,
  stove,
  table,
  times,
} from "./pieces";

/** A large home is furnished as several zones, each with its share of the beds, a kitchen and seats. */
const cellsPerZone = 42;
const cellsPerBed = 13;
const mostBeds = 4;
/** A home needs more cells than this for a dining table. */
const diningArea = 20;

export function furnishHome(room: RoomFurnisher): void {
  const beds = furnishZones(room, (zone) => {
    placeKitchen(room);
    if (room.area() > diningArea && placeDiningSet(room, zone) && zone === 0) room.rugNext = true;
    if (zone === 0) placeLounge(room);
    else room.wallRun([sofa, sofa]);
    placeShelves(room, 1, blockIds.bookshelf);
  });
  seatTables(room, Math.max(2, beds));
  placeHousePlants(room);
}

/** A home without its kitchen. */
export function furnishBedroom(room: RoomFurnisher): void {
  furnishZones(room, (zone) => {
    room.wallRun([sofa], { corner: true });
    placeShelves(room, 1, blockIds.bookshelf);
    if (room.area() > diningArea) room.lattice(4, 4, diningSet, 2 + zone, 2, 1);
  });
  placeHousePlants(room);
}

/** The farmhouse comes with its bed and kitchen; it only lacks comforts. */
export function furnishFarmhouse(room: RoomFurnisher): void {
  placeLounge(room);
  placeShelves(room, 2, blockIds.bookshelf);
  room.plants(2);
  room.rugNext = true;
}

export function furnishLobby(room: RoomFurnisher): void {
  const area = room.area();
  room.tile(blockIds.white_concrete, blockIds.stone_brick);
  runNearEntry(room, times(3, counter));
  room.wallRun(times(3, stackOf(room, blockIds.shelf)), { spots: nearWallSpots(room).slice(3), noGlass: true });
  const entry = room.points(room.room.entries).at(0);
  if (entry) room.rug(entry[0], entry[1], blockIds.wool_red);
  repeat(2 + Math.floor(area / 60), () => room.wallRun([sofa, sofa]));
  placeShelves(room, Math.ceil(area / 60), blockIds.bookshelf);
  room.lattice(5, 4, lineAlong([sofa, table, sofa], -1), 2, 2);
  room.plants(3 + Math.floor(area / 50));
}

/** Gives each zone its beds and then calls `furnishZone`. Returns the number of beds that the room should have. */
function furnishZones(room: RoomFurnisher, furnishZone: (zone: number) => void): number {
  const zones = Math.max(1, Math.round(room.area() / cellsPerZone));
  const beds = clamp(Math.round(room.area() / cellsPerBed), 1, mostBeds);
  let placed = 0;
  for (let zone = 0; zone < zones; zone++) {
    const share = Math.ceil((beds - placed) / (zones - zone));
    for (let attempt = 0; attempt < share; attempt++) {
      if (placeBedPair(room, attempt === 0)) placed++;
    }
    furnishZone(zone);
  }
  return beds;
}

/** The longest kitchen that fits. */
function placeKitchen(room: RoomFurnisher): void {
  if (room.wallRun([stackOf(room, blockIds.fridge), counter, stove, counter], { noGlass: true })) return;
  if (!room.wallRun([counter, stove, counter])) room.wallRun([stove, counter]);
}

/** A dining set in the open, else against a wall. Returns whether it found a place. */
function placeDiningSet(room: RoomFurnisher, zone: number): boolean {
  return (
    room.lattice(4, 4, diningSet, 2 + zone, 2, 1) > 0 ||
    room.lattice(3, 3, diningSet, 1, 1, 1) > 0 ||
    room.wallRun([chair, table, chair]) !== undefined
  );
}

function placeHousePlants(room: RoomFurnisher): void {
  room.plants(room.area() > 40 ? 2 : 1);
}
