// The vocabulary of the room recipes: single pieces, stacks, orders of wall spots, and the groups
// (beds, lounges, dining sets) that several kinds of room share.

import { blockIds } from "../../core/blocks/registry";
import { cardinalSteps } from "../../core/geometry";
import { rugWools } from "./block-sets";
import type { GroupMaker, Item, RoomFurnisher, Stack, WallSpot } from "./furnisher";
import { distanceToCells } from "./room";

export const bed: Stack = [blockIds.bed];
export const chair: Stack = [blockIds.chair];
export const counter: Stack = [blockIds.counter];
export const crate: Stack = [blockIds.crate];
export const desk: Stack = [blockIds.desk];
export const plant: Stack = [blockIds.potted_plant];
export const sofa: Stack = [blockIds.sofa];
export const stove: Stack = [blockIds.stove];
export const table: Stack = [blockIds.table];

/** A lattice step longer than any room: only one line of the grid falls inside. */
export const onlyOnce = 99;

/** How many of the spots nearest the entry count as near. */
const nearSpotCount = 24;

/** A stack of `height` blocks, or as many as the room's ceiling allows (two, else one). */
export function stackOf(room: RoomFurnisher, block: number, height = 2): Stack {
  const lowHeight = room.maxHead >= 3 ? 2 : 1;
  return new Array<number>(room.maxHead > height ? height : lowHeight).fill(block);
}

/** The same stack several times over, as the rows of a run. */
export function times(count: number, stack: Stack): Stack[] {
  return new Array<Stack>(count).fill(stack);
}

export function repeat(count: number, place: () => void): void {
  for (let done = 0; done < count; done++) place();
}

/** A lattice group of stacks in a line along the long axis, the first one `firstStep` cells from the grid point. */
export function lineAlong(stacks: readonly Stack[], firstStep = 0): GroupMaker {
  return (x, z, ax, az) =>
    stacks.map((stack, index) => [x + (firstStep + index) * ax, z + (firstStep + index) * az, stack]);
}

/** A table with a chair before and behind it. */
export const diningSet = lineAlong([chair, table, chair], -1);

/** A lattice group of chairs across the room at the given distances from the grid point, wherever one can stand. */
export function chairsAcross(room: RoomFurnisher, distances: readonly number[]): GroupMaker {
  return (x, z, ax, az) =>
    distances
      .map((distance): Item => [x + distance * az, z + distance * ax, chair])
      .filter(([chairX, chairZ]) => room.usable(chairX, chairZ));
}

/** Fresh wall spots, nearest to an entry first. */
export function wallSpotsByEntry(furnisher: RoomFurnisher): WallSpot[] {
  const { room } = furnisher;
  const spots = furnisher.wallSpots();
  if (room.entries.length === 0) return spots;
  return spots
    .map((spot) => ({ spot, distance: distanceToCells(room, room.entries, spot.x, spot.z) }))
    .sort((a, b) => a.distance - b.distance)
    .map(({ spot }) => spot);
}

export function nearWallSpots(room: RoomFurnisher): WallSpot[] {
  return wallSpotsByEntry(room).slice(0, nearSpotCount);
}

export function farWallSpots(room: RoomFurnisher): WallSpot[] {
  return wallSpotsByEntry(room).reverse();
}

/** A run along a wall close to the entry: a reception desk, a till. */
export function runNearEntry(room: RoomFurnisher, rows: readonly Stack[]): WallSpot | undefined {
  return room.wallRun(rows, { spots: nearWallSpots(room) });
}

/** Stands single stacks of a block against walls without windows. */
export function placeShelves(room: RoomFurnisher, count: number, block: number): void {
  repeat(count, () => room.wallRun([stackOf(room, block)], { noGlass: true }));
}

/** Offers every wall spot the stack that `stackAt` gives for its cell, if it gives one. */
export function lineWalls(room: RoomFurnisher, stackAt: (x: number, z: number) => Stack | undefined): void {
  for (const { x, z } of room.wallSpots()) {
    const stack = stackAt(x, z);
    if (stack) room.place([[x, z, stack]]);
  }
}

/** A bed of two cells with its head to a wall. Beds never touch, or their halves could not be told apart. */
export function placeBedPair(room: RoomFurnisher, cornersFirst: boolean): WallSpot | undefined {
  const touchesBed = ([x, z]: Item): boolean =>
    cardinalSteps.some(([dx, dz]) => room.blockAt(x + dx, z + dz) === blockIds.bed);
  return room.wallSpots(cornersFirst).find(({ x, z, dx, dz }) => {
    const halves: Item[] = [
      [x, z, bed],
      [x - dx, z - dz, bed],
    ];
    return !halves.some(touchesBed) && room.place(halves);
  });
}

/** A couch against the wall, a table before it, and a seat at each end of the table. */
// biome-ignore format: table
const loungePieces: readonly (readonly [alongWall: number, intoRoom: number, stack: Stack])[] = [
  [0, 0, sofa], [1, 0, sofa],
  [0, 1, table], [1, 1, table],
  [-1, 1, sofa], [2, 1, sofa],
];

/** Places as much of the lounge as fits anywhere, with a rug when it gets its table. */
export function placeLounge(room: RoomFurnisher): void {
  for (const size of [6, 4, 2]) {
    const pieces = loungePieces.slice(0, size);
    const spot = room.wallSpots().find(({ x, z, dx, dz, tx, tz }) => {
      if (!room.wallAt(x + tx, z + tz, dx, dz)) return false;
      return room.place(
        pieces.map(([along, into, stack]) => [x + along * tx - into * dx, z + along * tz - into * dz, stack]),
      );
    });
    if (!spot) continue;
    if (size > 2) room.rug(spot.x - spot.dx, spot.z - spot.dz, room.rng.pick(rugWools));
    return;
  }
}

/** Adds chairs beside the room's tables until `seats` stand there. */
export function seatTables(room: RoomFurnisher, seats: number): void {
  const sides = room
    .cellsHolding(blockIds.table)
    .flatMap(([x, z]) => cardinalSteps.map(([dx, dz]): Item => [x + dx, z + dz, chair]));
  let seated = sides.filter(([x, z]) => room.blockAt(x, z) === blockIds.chair).length;
  for (const side of sides) {
    if (seated >= seats) return;
    if (room.place([side])) seated++;
  }
}
