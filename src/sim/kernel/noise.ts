// The noise that patterns the clouds: three octaves of smooth value noise, the same on every run.

import { cellHash } from "../../core/hash";
import { lerp } from "../../core/math";
import { easeFraction, smoothCellNoise } from "../../core/noise";
import { gridWidth } from "./grid";

const octaves = [
  { weight: 0.6, frequency: 1, salt: 0 },
  { weight: 0.3, frequency: 2.03, salt: 17 },
  { weight: 0.1, frequency: 4.1, salt: 31 },
];

/** In [0, 1), with features about one unit across. */
export function valueNoise(x: number, z: number, seed: number): number {
  let sum = 0;
  for (const { weight, frequency, salt } of octaves) {
    sum += weight * smoothCellNoise(x * frequency, z * frequency, 1, seed + salt);
  }
  return sum;
}

/** Enough for the finest octave at three cells a unit. */
const latticeWidth = 96;
const latticeRow = new Float64Array(latticeWidth);
/** Each row of the lattice, eased along x to the grid's columns. */
const easedRows = new Float64Array(latticeWidth * gridWidth);
/** For each column of the grid: the lattice column to its west, and how far past that it lies, eased. */
const latticeColumns = new Int32Array(gridWidth);
const columnBlends = new Float64Array(gridWidth);

/**
 * Fills a grid with `valueNoise`, starting at (x, z) in its first cell. It hashes each lattice point once and eases
 * along one axis at a time, which makes it many times faster. `cellsPerUnit` is at least 3.
 */
export function fillValueNoise(grid: Float32Array, x: number, z: number, cellsPerUnit: number, seed: number): void {
  grid.fill(0);
  for (const { weight, frequency, salt } of octaves) {
    addOctave(grid, x * frequency, z * frequency, frequency / cellsPerUnit, seed + salt, weight);
  }
}

function addOctave(grid: Float32Array, x: number, z: number, step: number, seed: number, weight: number): void {
  const west = Math.floor(x);
  const north = Math.floor(z);
  const span = Math.floor((gridWidth - 1) * step) + 3;
  for (let column = 0; column < gridWidth; column++) {
    const along = x - west + column * step;
    latticeColumns[column] = along;
    columnBlends[column] = easeFraction(along - latticeColumns[column]);
  }
  for (let row = 0; row < span; row++) {
    for (let column = 0; column < span; column++)
      latticeRow[column] = weight * cellHash(west + column, north + row, seed);
    easeAlongRow(row * gridWidth);
  }
  for (let row = 0; row < gridWidth; row++) addBetweenRows(grid, row * gridWidth, z - north + row * step);
}

function easeAlongRow(first: number): void {
  for (let column = 0; column < gridWidth; column++) {
    const corner = latticeColumns[column];
    easedRows[first + column] = lerp(latticeRow[corner], latticeRow[corner + 1], columnBlends[column]);
  }
}

function addBetweenRows(grid: Float32Array, first: number, down: number): void {
  const upper = (down | 0) * gridWidth;
  const lower = upper + gridWidth;
  const blend = easeFraction(down - (down | 0));
  for (let column = 0; column < gridWidth; column++) {
    grid[first + column] += lerp(easedRows[upper + column], easedRows[lower + column], blend);
  }
}
