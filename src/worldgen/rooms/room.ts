// A room as the interior code sees it: the floor cells of one level, numbered within the building's rectangle.
// "Room coordinates" count from that rectangle's corner, so cell i lies at (i mod w, floor(i / w)).

import { cardinalSteps, type Point, type Rect } from "../../core/geometry";
import type { DoorOpening, ParkedVehicle } from "../../core/world/records";

export interface DetectedRoom {
  /** The layer of the room's open cells; the floor blocks lie one below. */
  y: number;
  /** Size of the scanned rectangle along x and z. */
  w: number;
  d: number;
  /** The rectangle's corner in world cells. */
  x0: number;
  z0: number;
  /** The room's cells in flood-fill order. */
  cells: number[];
  /** The cells with a side that is neither room nor wall: doorways and other openings. */
  entries: number[];
  /** Clear height above the floor for every cell of the rectangle, 0 outside rooms. Shared by a level's rooms. */
  head: Uint8Array;
}

/** What the interior code reads of a fixed building or a lot. */
export interface RoomBuilding extends Rect {
  id?: string;
  door?: Readonly<Point>;
  height?: number;
}

export interface BlockReader {
  get(x: number, y: number, z: number): number;
}

/** Where styles and furniture are written. */
export interface FurnishTarget extends BlockReader {
  set(x: number, y: number, z: number, block: number): void;
  /** Absent on targets that keep no interior styles. */
  markInside?(x: number, y0: number, y1: number, z: number, style: number, owner?: string): void;
  /** The vehicles standing on the lot; the floor under them stays clear. */
  parkedHere?: readonly ParkedVehicle[];
  /** The doorways cut on the lot. One that opens under a gallery or a canopy lies within its room, not on its edge. */
  doorwaysHere?(): readonly DoorOpening[];
}

/** Fewer floor cells than this make a nook, not a room. */
export const smallestRoom = 8;

type Grid = Pick<DetectedRoom, "w" | "d">;

export function cellX(grid: Grid, cell: number): number {
  return cell % grid.w;
}

export function cellZ(grid: Grid, cell: number): number {
  return Math.floor(cell / grid.w);
}

/** The cell at room coordinates, or -1 outside the rectangle. */
export function cellAt(grid: Grid, x: number, z: number): number {
  return x >= 0 && z >= 0 && x < grid.w && z < grid.d ? x + z * grid.w : -1;
}

/** The cell's neighbours inside the rectangle. */
export function neighbours(grid: Grid, cell: number): number[] {
  const x = cellX(grid, cell);
  const z = cellZ(grid, cell);
  return cardinalSteps.map(([dx, dz]) => cellAt(grid, x + dx, z + dz)).filter((next) => next >= 0);
}

/** One byte for each cell of the rectangle: 1 for the given cells. */
export function maskOf(grid: Grid, cells: readonly number[]): Uint8Array {
  const mask = new Uint8Array(grid.w * grid.d);
  for (const cell of cells) mask[cell] = 1;
  return mask;
}

/** Fills breadth first from `start` over the non-zero cells of `open`, zeroing them. Returns the cells reached. */
export function takeRegion(grid: Grid, open: Uint8Array, start: number): number[] {
  const region: number[] = [];
  const take = (cell: number): void => {
    if (!open[cell]) return;
    open[cell] = 0;
    region.push(cell);
  };
  take(start);
  for (let next = 0; next < region.length; next++) {
    const cell = region[next];
    const x = cell % grid.w;
    if (x + 1 < grid.w) take(cell + 1);
    if (x > 0) take(cell - 1);
    if (cell + grid.w < open.length) take(cell + grid.w);
    if (cell >= grid.w) take(cell - grid.w);
  }
  return region;
}

/** Manhattan distance from a point in room coordinates to the nearest of the cells; infinite when there are none. */
export function distanceToCells(grid: Grid, cells: readonly number[], x: number, z: number): number {
  let least = Infinity;
  for (const cell of cells) least = Math.min(least, Math.abs(cellX(grid, cell) - x) + Math.abs(cellZ(grid, cell) - z));
  return least;
}

/** The inclusive bounding box of a room's cells, in room coordinates, and whether it is longest along x. */
export function roomBox(room: DetectedRoom): { x0: number; z0: number; x1: number; z1: number; alongX: boolean } {
  let [x0, z0, x1, z1] = [room.w, room.d, 0, 0];
  for (const cell of room.cells) {
    x0 = Math.min(x0, cellX(room, cell));
    x1 = Math.max(x1, cellX(room, cell));
    z0 = Math.min(z0, cellZ(room, cell));
    z1 = Math.max(z1, cellZ(room, cell));
  }
  return { x0, z0, x1, z1, alongX: x1 - x0 >= z1 - z0 };
}
