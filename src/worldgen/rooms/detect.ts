// Finds the rooms of a finished shell. On each level, floor cells under a ceiling are gathered into regions,
// and a region is a room when most of its edge is wall: that tells a hall from a porch or a carport.

import { blockIds } from "../../core/blocks/registry";
import { treeBlocks } from "../../core/blocks/sets";
import { blockLiquid, blockSet, blockSolid } from "../../core/blocks/tables";
import { cardinalSteps, type Rect } from "../../core/geometry";
import {
  type BlockReader,
  cellAt,
  cellX,
  cellZ,
  type DetectedRoom,
  type RoomBuilding,
  smallestRoom,
  takeRegion,
} from "./room";

/** The highest ceiling that still makes a room, in cells above the floor. */
export const highestCeiling = 30;
/** The share of a region's edge that must be wall. */
const leastWallShare = 0.65;
const defaultBuildingHeight = 8;
const nothingPassable = blockSet();

/**
 * The rooms in a rectangle on the levels `fromLevel` to `toLevel`, lowest level first.
 * Blocks in `passable` count as open floor.
 */
function detectRooms(
  target: BlockReader,
  rect: Rect,
  fromLevel: number,
  toLevel: number,
  passable: Uint8Array = nothingPassable,
): DetectedRoom[] {
  const grid = { x0: rect.x0, z0: rect.z0, w: rect.x1 - rect.x0, d: rect.z1 - rect.z0 };
  const rooms: DetectedRoom[] = [];
  for (let y = fromLevel; y <= toLevel; y++) {
    const head = new Uint8Array(grid.w * grid.d);
    for (let z = rect.z0, cell = 0; z < rect.z1; z++) {
      for (let x = rect.x0; x < rect.x1; x++) head[cell++] = headRoom(target, x, y, z, passable);
    }
    const untaken = head.slice();
    for (let first = 0; first < untaken.length; first++) {
      if (!untaken[first]) continue;
      const cells = takeRegion(grid, untaken, first);
      if (cells.length < smallestRoom) continue;
      const region = { ...grid, y, cells, head };
      const { walls, openings, entries } = surveyEdge(target, region, passable);
      if (walls >= leastWallShare * (walls + openings)) rooms.push({ ...region, entries });
    }
  }
  return rooms;
}

/** The rooms of a building on all its levels, with a little slack below its floor and above its roof. */
export function detectBuildingRooms(
  target: BlockReader,
  building: RoomBuilding,
  floorY: number,
  passable?: Uint8Array,
): DetectedRoom[] {
  return detectRooms(target, building, floorY - 2, floorY + (building.height ?? defaultBuildingHeight) + 2, passable);
}

function isSolid(block: number, passable: Uint8Array): boolean {
  return blockSolid[block] === 1 && !passable[block];
}

/** The distance from a floor cell up to its ceiling; 0 when one cannot stand there or nothing built covers it. */
function headRoom(target: BlockReader, x: number, y: number, z: number, passable: Uint8Array): number {
  if (!isSolid(target.get(x, y - 1, z), passable)) return 0;
  const feet = target.get(x, y, z);
  if (feet !== blockIds.air && !passable[feet]) return 0;
  const chest = target.get(x, y + 1, z);
  if (isSolid(chest, passable) || blockLiquid[chest]) return 0;
  for (let height = 2; height <= highestCeiling; height++) {
    const above = target.get(x, y + height, z);
    if (isSolid(above, passable)) return treeBlocks[above] ? 0 : height;
  }
  return 0;
}

/** Counts the walled and the open sides along a region's edge, and lists the cells that have an open one. */
function surveyEdge(
  target: BlockReader,
  region: Omit<DetectedRoom, "entries">,
  passable: Uint8Array,
): { walls: number; openings: number; entries: number[] } {
  const entries: number[] = [];
  const edge = { walls: 0, openings: 0, entries };
  for (const cell of region.cells) {
    const openingsBefore = edge.openings;
    for (const [dx, dz] of cardinalSteps) {
      const x = cellX(region, cell) + dx;
      const z = cellZ(region, cell) + dz;
      const next = cellAt(region, x, z);
      if (next >= 0 && region.head[next]) continue;
      const block = target.get(region.x0 + x, region.y, region.z0 + z);
      if (blockSolid[block] || passable[block]) edge.walls++;
      else edge.openings++;
    }
    if (edge.openings > openingsBefore) edge.entries.push(cell);
  }
  return edge;
}
