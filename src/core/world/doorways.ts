// Finding doorways. Buildings have no door blocks: a doorway is an opening between two jambs and under a lintel,
// with a room on at least one side. Builders record those that they cut; a scan finds the rest, the player's too.

import { blockIds } from "../blocks/registry";
import { blockSet, blockSolid, blockTable } from "../blocks/tables";
import type { Rect } from "../geometry";
import { lotById } from "../valley/lots";
import { type DoorOpening, doorwayKey } from "./records";
import type { World } from "./world";

/** A building whose rectangle is scanned. */
export interface DoorPlace extends Rect {
  id: string;
}

// biome-ignore format: table
const wallMaterials = blockSet(
  "brick", "dark_brick", "planks", "dark_planks", "red_planks", "white_planks", "blue_planks", "yellow_planks",
  "green_planks", "teal_planks", "pink_planks", "drift_planks", "log", "pine_log", "birch_log", "concrete",
  "white_concrete", "red_concrete", "concrete_dark", "stone_brick", "cobble", "stone", "mossy_stone", "basalt",
  "metal", "metal_dark", "metal_rust", "terra_red", "terra_orange", "terra_tan", "terra_white", "terra_brown",
  "glass", "office_glass", "window",
);
const wallBlocks = blockTable((def) => wallMaterials[def.id] === 1 || def.name.startsWith("roof_"));
const ceilingBlocks = blockTable((def) => wallBlocks[def.id] === 1 || /roof/i.test(def.name));
const openBlocks = blockTable((def) => !def.solid && def.id !== blockIds.water);

const widestDoorway = 15;
const highestDoorway = 6;
const highestCeiling = 24;

/** A possible doorway's first cell and the direction of its wall. */
type Threshold = Pick<DoorOpening, "x" | "y" | "z" | "alongX">;

/** The doorways of some places, widest first. One that lies within a wider one is left out. */
export function findDoorways(world: World, places: readonly DoorPlace[]): DoorOpening[] {
  const ids = new Set<string | undefined>(places.map((place) => place.id));
  const found = new Map<string, DoorOpening>();
  for (const opening of world.doorOpenings.values()) {
    if (ids.has(opening.building) && doorwayValid(world, opening)) found.set(opening.key, opening);
  }
  for (const place of places) {
    for (const opening of scanPlace(world, place)) {
      if (!found.has(opening.key) && (!lotById.has(place.id) || joinsRooms(world, opening)))
        found.set(opening.key, opening);
    }
  }
  const widestFirst = [...found.values()].sort((a, b) => b.width - a.width);
  return widestFirst.filter((opening, i) => !widestFirst.some((other, j) => j < i && liesWithin(opening, other)));
}

/** Whether a doorway is still open and framed. A recorded one needs only one jamb, but its sill and its lintel. */
export function doorwayValid(world: World, opening: DoorOpening): boolean {
  const { width, height } = opening;
  if (!isClear(world, opening, width, height)) return false;
  const jambs = wallBlocks[blockAt(world, opening, -1, 1)] + wallBlocks[blockAt(world, opening, width, 1)];
  if (!opening.generated) return jambs === 2;
  return jambs > 0 && rowIs(blockSolid, world, opening, width, -1) && rowIs(blockSolid, world, opening, width, height);
}

/**
 * The builders of lots record their entrances, and the player does not build there. So what a scan finds besides is a
 * door only between two rooms with floors: else it is a gap in a portico, an attic or a hatch.
 */
function joinsRooms(world: World, { x, y, z, ox, oz }: DoorOpening): boolean {
  return [-1, 1].every(
    (side) =>
      world.insideAt(x + side * ox, y, z + side * oz) !== 0 && world.solidAt(x + side * ox, y - 1, z + side * oz),
  );
}

function scanPlace(world: World, place: DoorPlace): DoorOpening[] {
  const hollow = world.naturalSurface?.hollow;
  const openings: DoorOpening[] = [];
  for (let x = Math.max(0, place.x0); x < Math.min(world.W, place.x1); x++) {
    for (let z = Math.max(0, place.z0); z < Math.min(world.D, place.z1); z++) {
      const column = x + world.W * z;
      for (let y = hollow?.[column] ?? 1; y <= Math.min(world.H - 3, world.height[column]); y++) {
        if (!openBlocks[world.get(x, y, z)] || !blockSolid[world.get(x, y - 1, z)]) continue;
        for (const alongX of [true, false]) {
          const opening = doorwayFrom(world, place, { x, y, z, alongX });
          if (opening) openings.push(opening);
        }
      }
    }
  }
  return openings;
}

function doorwayFrom(world: World, place: DoorPlace, start: Threshold): DoorOpening | null {
  const width = framedWidth(world, start);
  const height = width > 0 ? framedHeight(world, start, width) : 0;
  if (height === 0 || isLane(world, start, width)) return null;
  const middle = (width - 1) >> 1;
  // With a ceiling at the lintel's height on both sides, this is a corridor.
  if (blockSolid[blockAt(world, start, middle, height, 1)] && blockSolid[blockAt(world, start, middle, height, -1)]) {
    return null;
  }
  const { x, y, z, alongX } = start;
  const scoreAt = (across: number) =>
    roomScore(world, place, x + (alongX ? middle : across), y, z + (alongX ? across : middle));
  const ahead = scoreAt(1);
  const behind = scoreAt(-1);
  if (ahead === 0 && behind === 0) return null;
  const outward = ahead < behind ? 1 : -1;
  const frame = { x, y, z, alongX, width, height };
  return { ...frame, key: doorwayKey(frame), building: place.id, ox: alongX ? 0 : outward, oz: alongX ? outward : 0 };
}

/** The cells that one can walk through between two jambs of a wall; 0 when there is no such gap. */
function framedWidth(world: World, start: Threshold): number {
  const isWall = (along: number) => wallBlocks[blockAt(world, start, along, 1)] === 1;
  if (!isWall(-1)) return 0;
  const isPassable = (along: number) =>
    blockSolid[blockAt(world, start, along, -1)] &&
    openBlocks[blockAt(world, start, along, 0)] &&
    openBlocks[blockAt(world, start, along, 1)];
  let width = 0;
  while (width < widestDoorway && isPassable(width)) width++;
  // Two bare posts make no doorway: the wall must go on past one of them.
  return isWall(width) && (isWall(-2) || isWall(width + 1)) ? width : 0;
}

/** The clear height under the first whole lintel; 0 without one, or when the frame has gaps. */
function framedHeight(world: World, start: Threshold, width: number): number {
  let height = 2;
  while (height <= highestDoorway && !rowIs(wallBlocks, world, start, width, height)) height++;
  if (height > highestDoorway || !isClear(world, start, width, height)) return 0;
  for (let up = 0; up < height; up++) {
    if (!wallBlocks[blockAt(world, start, -1, up)] || !wallBlocks[blockAt(world, start, width, up)]) return 0;
  }
  return height;
}

/**
 * Walls run on ahead of and behind the jambs: an aisle, or an alley that a balcony happens to span. At its mouth one
 * of the four is missing; the doorway of a thick wall lacks two.
 */
function isLane(world: World, start: Threshold, width: number): boolean {
  const wallsBy = (jamb: number) =>
    wallBlocks[blockAt(world, start, jamb, 1, 1)] + wallBlocks[blockAt(world, start, jamb, 1, -1)];
  return wallsBy(-1) + wallsBy(width) >= 3;
}

/** How much a spot is a room: under a ceiling, the number of walls around it when there are two or more; else 0. */
function roomScore(world: World, place: DoorPlace, x: number, y: number, z: number): number {
  if (!openBlocks[world.get(x, y, z)] || !openBlocks[world.get(x, y + 1, z)]) return 0;
  let up = 2;
  while (up <= highestCeiling && !ceilingBlocks[world.get(x, y + up, z)]) up++;
  if (up > highestCeiling) return 0;
  const wallToward = (dx: number, dz: number): number => {
    for (let atX = x + dx, atZ = z + dz; ; atX += dx, atZ += dz) {
      if (atX < place.x0 - 1 || atX > place.x1 || atZ < place.z0 - 1 || atZ > place.z1) return 0;
      if (wallBlocks[world.get(atX, y + 1, atZ)]) return 1;
    }
  };
  const walls = wallToward(1, 0) + wallToward(-1, 0) + wallToward(0, 1) + wallToward(0, -1);
  return walls >= 2 ? walls : 0;
}

function liesWithin(inner: DoorOpening, outer: DoorOpening): boolean {
  if (inner.alongX !== outer.alongX || inner.y !== outer.y || inner.height > outer.height) return false;
  const along = inner.alongX ? inner.x - outer.x : inner.z - outer.z;
  const across = inner.alongX ? inner.z - outer.z : inner.x - outer.x;
  return across === 0 && along >= 0 && along + inner.width <= outer.width;
}

function isClear(world: World, start: Threshold, width: number, height: number): boolean {
  for (let up = 0; up < height; up++) if (!rowIs(openBlocks, world, start, width, up)) return false;
  return true;
}

/** Whether every block of one row of an opening is in a set. */
function rowIs(set: Uint8Array, world: World, start: Threshold, width: number, up: number): boolean {
  for (let along = 0; along < width; along++) if (!set[blockAt(world, start, along, up)]) return false;
  return true;
}

/** The block so many cells along the wall, up, and across the wall from a threshold. */
function blockAt(world: World, { x, y, z, alongX }: Threshold, along: number, up: number, across = 0): number {
  return alongX ? world.get(x + along, y + up, z + across) : world.get(x + across, y + up, z + along);
}
