// Recipes of the rooms where something is sold: shops, places to eat, the plant nursery.

import { blockIds } from "../../core/blocks/registry";
import { cardinalSteps, type Step } from "../../core/geometry";
import type { RoomFurnisher, Stack, WallSpot } from "./furnisher";
import {
  chair,
  counter,
  desk,
  diningSet,
  farWallSpots,
  lineAlong,
  placeLounge,
  placeShelves,
  plant,
  repeat,
  runNearEntry,
  stackOf,
  stove,
  times,
  wallSpotsByEntry,
} from "./pieces";

/** Lines of floor kept between the long walls and the first aisle, for the wall shelves and a way past them. */
const aisleInset = 3;
/** A grocery's aisles this close to the door's line are produce stands. */
const produceReach = 4;

export function furnishShop(room: RoomFurnisher, variant = "general"): void {
  placeShopCounter(room);
  if (variant === "grocery") repeat(2, () => room.wallRun(times(3, stackOf(room, blockIds.fridge)), { noGlass: true }));

  const wallGoods = variant === "feed" ? [blockIds.hay] : stackOf(room, blockIds.shelf);
  const aisleGoods = variant === "feed" ? [blockIds.hay] : [blockIds.shelf];
  if (variant === "electronics") {
    room.lattice(4, 4, (x, z) => (isAisleLine(room, x, z) ? [[x, z, desk]] : []), 2, 3);
  } else if (room.crossSpan + 1 >= 8) {
    placeAisles(room, aisleGoods, variant === "grocery");
  }

  repeat(Math.max(2, Math.round(room.area() / 12)), () => {
    if (room.wallRun(times(3, wallGoods), { noGlass: true })) return;
    if (!room.wallRun(times(2, wallGoods), { noGlass: true })) room.wallRun(times(3, aisleGoods));
  });
  room.plants(1);
}

export function furnishFood(room: RoomFurnisher, variant = "cafe"): void {
  const spots = farWallSpots(room);
  const fullKitchen = [counter, stove, stove, counter, stackOf(room, blockIds.fridge)];
  if (!room.wallRun(fullKitchen, { spots })) room.wallRun([counter, stove, counter], { spots });
  if (variant === "bar") {
    room.wallRun(times(3, stackOf(room, blockIds.shelf)), { spots, noGlass: true });
    repeat(4, () => room.fromWall([counter, chair]));
  } else {
    room.wallRun(times(3, counter), { spots: spots.slice(Math.floor(spots.length / 3)) });
  }
  room.lattice(4, 3, diningSet, 2, 1);
  if (variant === "lodge") {
    placeLounge(room);
    placeShelves(room, 1, blockIds.bookshelf);
  }
  room.plants(2);
}

export function furnishNursery(room: RoomFurnisher): void {
  runNearEntry(room, [counter, counter]);
  room.lattice(2, 2, lineAlong([plant]), 1, 1);
}

/** A counter one cell off a wall near the door, with the clerk's aisle kept clear behind it. */
export function placeShopCounter(room: RoomFurnisher): WallSpot | undefined {
  const [doorX, doorZ] = doorDirection(room) ?? [0, 0];
  const facesDoor = (spot: WallSpot): number => Math.abs(spot.dx * doorX + spot.dz * doorZ);
  const sideWallsFirst = wallSpotsByEntry(room)
    .filter((spot) => !spot.corner)
    .sort((a, b) => facesDoor(a) - facesDoor(b));

  for (const spot of sideWallsFirst) {
    const { dx, dz } = spot;
    const aisle = [0, 1, 2].map((step) => [spot.x + step * spot.tx, spot.z + step * spot.tz]);
    if (!aisle.every(([x, z]) => room.usable(x, z) && room.wallAt(x, z, dx, dz))) continue;
    if (!room.place(aisle.map(([x, z]) => [x - dx, z - dz, counter]))) continue;
    for (const [x, z] of aisle) room.reserve(x, z);
    return spot;
  }
  return runNearEntry(room, times(3, counter));
}

/** The step out of the room through its first opening. */
function doorDirection(room: RoomFurnisher): Step | undefined {
  for (const [x, z] of room.points(room.room.entries)) {
    const step = cardinalSteps.find(([dx, dz]) => !room.contains(x + dx, z + dz) && !room.wallAt(x, z, dx, dz));
    if (step) return step;
  }
  return undefined;
}

function isAisleLine(room: RoomFurnisher, x: number, z: number): boolean {
  const position = room.crossPosition(x, z);
  return position >= aisleInset && position <= room.crossSpan - aisleInset;
}

function placeAisles(room: RoomFurnisher, goods: Stack, withProduce: boolean): void {
  const entryLines = room.points(room.room.entries).map(([x, z]) => room.crossPosition(x, z));
  const doorLine = entryLines.reduce((sum, line) => sum + line, 0) / entryLines.length;
  const isProduce = (x: number, z: number): boolean =>
    withProduce && entryLines.length > 0 && Math.abs(room.crossPosition(x, z) - doorLine) <= produceReach;
  const shelves = lineAlong(times(4, goods));
  const stands = lineAlong(times(4, [blockIds.stand]));
  room.lattice(
    6,
    4,
    (x, z, ax, az) => (isAisleLine(room, x, z) ? (isProduce(x, z) ? stands : shelves)(x, z, ax, az) : []),
    3,
    3,
  );
}
