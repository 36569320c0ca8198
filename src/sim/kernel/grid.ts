// The town sees the world as 64 by 64 cells of 16 m. A grid holds one number a cell, row by row from the
// north-west corner; its values belong to the cells' centres and are blended between them.

import type { Point } from "../../core/geometry";
import { clamp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";

export const cellSize = 16;
export const gridWidth = 64;
export const cellCount = gridWidth * gridWidth;

/** Stands in for a coordinate that is not a number. */
export const valleyCentre = 496;

export function makeGrid(value = 0): Float32Array {
  return new Float32Array(cellCount).fill(value);
}

/** A grid with the value that a function gives for each cell. */
export function gridOf(valueOfCell: (cell: number) => number): Float32Array {
  const grid = makeGrid();
  for (let cell = 0; cell < cellCount; cell++) grid[cell] = valueOfCell(cell);
  return grid;
}

export function sumOf(grid: Float32Array): number {
  let sum = 0;
  for (let cell = 0; cell < grid.length; cell++) sum += grid[cell];
  return sum;
}

/** The cell that holds a point; the nearest one for a point outside the world. */
export function cellIndex(x: number, z: number): number {
  const last = gridWidth - 1;
  return clamp(Math.floor(z / cellSize), 0, last) * gridWidth + clamp(Math.floor(x / cellSize), 0, last);
}

export function cellCentre(cell: number): Point {
  return [((cell % gridWidth) + 0.5) * cellSize, (Math.floor(cell / gridWidth) + 0.5) * cellSize];
}

export function clampIntoWorld(x: number, z: number): Point {
  return [clamp(x, 0, worldDims.W - 1), clamp(z, 0, worldDims.D - 1)];
}

/** The value at a point, blended from the four cell centres around it. */
export function sampleGrid(grid: Float32Array, x: number, z: number): number {
  return sampleSpot(grid, gridSpot(x, z));
}

/** A point among the cell centres: the one to its north-west, and its shares of the way to the next ones. */
export interface GridSpot {
  cell: number;
  east: number;
  south: number;
}

const spot: GridSpot = { cell: 0, east: 0, south: 0 };

/** For sampling several grids at one point. The answer is reused by the next call, and by `sampleGrid`. */
export function gridSpot(x: number, z: number): Readonly<GridSpot> {
  const u = betweenCentres(x);
  const v = betweenCentres(z);
  spot.cell = (v | 0) * gridWidth + (u | 0);
  spot.east = u - (u | 0);
  spot.south = v - (v | 0);
  return spot;
}

export function sampleSpot(grid: Float32Array, { cell, east, south }: Readonly<GridSpot>): number {
  const upper = grid[cell] * (1 - east) + grid[cell + 1] * east;
  const lower = grid[cell + gridWidth] * (1 - east) + grid[cell + gridWidth + 1] * east;
  return upper * (1 - south) + lower * south;
}

/** Shares an amount among the four cell centres around a point. */
export function depositGrid(grid: Float32Array, x: number, z: number, amount: number): void {
  const u = betweenCentres(x);
  const v = betweenCentres(z);
  const cell = (v | 0) * gridWidth + (u | 0);
  const east = u - (u | 0);
  const south = v - (v | 0);
  grid[cell] += amount * (1 - east) * (1 - south);
  grid[cell + 1] += amount * east * (1 - south);
  grid[cell + gridWidth] += amount * (1 - east) * south;
  grid[cell + gridWidth + 1] += amount * east * south;
}

/** Metres as cells from the first centre, stopping short of the last so that a next cell always exists. */
function betweenCentres(metres: number): number {
  return clamp(metres / cellSize - 0.5, 0, 62.999);
}
