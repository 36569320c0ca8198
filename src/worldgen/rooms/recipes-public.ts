// Recipes of the town's public rooms: the council chamber, the meeting hall, library, school, clinic and chapel.

import { blockIds } from "../../core/blocks/registry";
import type { Point } from "../../core/geometry";
import { clamp, span } from "../../core/math";
import type { GroupMaker, Item, RoomFurnisher, Stack } from "./furnisher";
import {
  bed,
  chair,
  chairsAcross,
  counter,
  desk,
  diningSet,
  farWallSpots,
  lineAlong,
  lineWalls,
  onlyOnce,
  placeShelves,
  plant,
  repeat,
  runNearEntry,
  stackOf,
  table,
  times,
} from "./pieces";

/** A council chamber needs this many cells each way; a smaller room becomes a meeting hall. */
const smallestChamber = 14;

/** A room as someone sees it from the door. */
interface ChamberFrame {
  /** Rows from the door's side to the far side. */
  depth: number;
  /** Cells that fit on each side of the centre line. */
  halfWidth: number;
  /** The room cell `side` cells off the centre line in the row `row` from the door. */
  cell(side: number, row: number): Point;
}

/** The dais at the far end, a rail before it, rows of public seats, and a carpet up the middle. */
export function furnishCouncilChamber(room: RoomFurnisher): void {
  if (!room.door || room.crossSpan + 1 < smallestChamber) {
    furnishMeetingHall(room);
    return;
  }
  const { depth, halfWidth, cell } = chamberFrame(room, room.door[0] - room.room.x0, room.door[1] - room.room.z0);
  const put = (side: number, row: number, stack: Stack): boolean => room.place([[...cell(side, row), stack]]);

  for (const side of span(-4, 4)) {
    put(side, depth - 3, table);
    put(side, depth - 2, chair);
  }
  put(7, depth - 4, desk);
  put(7, depth - 3, chair);
  for (const side of span(1 - halfWidth, halfWidth - 1)) {
    if (Math.abs(side) > 1) put(side, depth - 6, [blockIds.fence]);
  }
  for (let row = depth - 8; row >= 3; row -= 2) {
    for (const side of span(2, halfWidth - 2)) {
      put(side, row, chair);
      put(-side, row, chair);
    }
  }
  for (const row of span(0, depth - 7)) room.coverFloor(...cell(0, row), blockIds.wool_red);
  put(-6, depth - 2, plant);
  put(6, depth - 2, plant);
  placeShelves(room, 8, blockIds.bookshelf);
  room.plants(4);
  // The ceiling's own lamps leave the floor in the dark. The first beam runs before the table, to light the faces.
  for (let row = depth - 4; row > 0; row -= 6) {
    const across = span(-halfWidth - 1, halfWidth + 1).map((side) => cell(side, row));
    const lamps = [-8, -4, 0, 4, 8].map((side) => cell(side, row));
    room.tieBeam(across, lamps);
  }
}

/** A long table with chairs down both sides. */
const meetingTable: GroupMaker = (x, z, ax, az) =>
  span(-2, 2).flatMap((step): Item[] => [
    [x + step * ax, z + step * az, table],
    [x + step * ax + az, z + step * az + ax, chair],
    [x + step * ax - az, z + step * az - ax, chair],
  ]);

export function furnishMeetingHall(room: RoomFurnisher): void {
  const middle = Math.floor(room.crossSpan / 2);
  room.lattice(onlyOnce, onlyOnce, meetingTable, Math.floor(room.longSpan / 2), middle);
  const seats = span(2, room.crossSpan - 2).filter((position) => Math.abs(position - middle) > 1);
  room.lattice(4, onlyOnce, chairsAcross(room, seats), 2, 0);
  repeat(3, () => room.wallRun([desk, desk]));
  placeShelves(room, 10, blockIds.bookshelf);
  room.plants(6);
}

export function furnishLibrary(room: RoomFurnisher): void {
  const bookcase = stackOf(room, blockIds.bookshelf);
  runNearEntry(room, [counter, counter, desk]);
  room.lattice(7, 3, lineAlong(times(5, bookcase)), 2, 2);
  lineWalls(room, (x, z) => ((x + z) % 3 === 0 ? undefined : bookcase));
  room.lattice(5, 4, diningSet, 3, 1);
  room.plants(3);
}

export function furnishSchool(room: RoomFurnisher): void {
  room.wallRun([desk, desk], { spots: farWallSpots(room) });
  room.lattice(3, 2, lineAlong([desk, chair]), 2, 1);
  placeShelves(room, 4, blockIds.bookshelf);
  room.plants(2);
}

export function furnishClinic(room: RoomFurnisher): void {
  runNearEntry(room, times(3, counter));
  for (const spot of room.wallSpots()) {
    if ((spot.x + spot.z) % 3 === 0) room.fromWall([bed, bed], { spots: [spot] });
  }
  repeat(4, () => room.wallRun(times(3, chair)));
  placeShelves(room, 2, blockIds.shelf);
  room.plants(2);
}

export function furnishChapel(room: RoomFurnisher): void {
  room.wallRun([table, table], { spots: farWallSpots(room) });
  const aisle = Math.floor(room.crossSpan / 2);
  const pew = span(1, room.crossSpan - 1).filter((position) => position !== aisle);
  room.lattice(2, onlyOnce, chairsAcross(room, pew), 3, 0);
  room.plants(4);
}

/** The frame whose first row is the side of the room nearest the door, centred on the door as far as it fits. */
function chamberFrame({ bx0, bx1, bz0, bz1 }: RoomFurnisher, doorX: number, doorZ: number): ChamberFrame {
  const sides = [
    { gap: doorZ - bz0, rowsAlongZ: true, firstRow: bz0, inward: 1 },
    { gap: bz1 - doorZ, rowsAlongZ: true, firstRow: bz1, inward: -1 },
    { gap: doorX - bx0, rowsAlongZ: false, firstRow: bx0, inward: 1 },
    { gap: bx1 - doorX, rowsAlongZ: false, firstRow: bx1, inward: -1 },
  ];
  const { rowsAlongZ, firstRow, inward } = sides.reduce((nearest, side) => (side.gap < nearest.gap ? side : nearest));
  const [low, high, door] = rowsAlongZ ? [bx0, bx1, doorX] : [bz0, bz1, doorZ];
  const halfWidth = Math.floor((high - low + 1) / 2) - 1;
  const centre = clamp(door, low + halfWidth, high - halfWidth);
  return {
    depth: (rowsAlongZ ? bz1 - bz0 : bx1 - bx0) + 1,
    halfWidth,
    cell: (side, row) =>
      rowsAlongZ ? [centre + side, firstRow + row * inward] : [firstRow + row * inward, centre + side],
  };
}
