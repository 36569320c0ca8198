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

/** Wide enough for the finest octave at three cells a unit. */
const latticeWidth = 96;
const lattice = new Float64Array(latticeWidth * latticeWidth);
/** For each column of the grid: the lattice column to its west, and how far past that it lies, eased. */
const latticeColumns = new Int32Array(gridWidth);
const columnBlends = new Float64Array(gridWidth);

/**
 * Fills a grid with `valueNoise`, starting at (x, z) in its first cell. It hashes each lattice point once instead of
 * four points for every cell, which makes it several times faster. `cellsPerUnit` is at least 3.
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
  for (let row = 0; row < span; row++) {
    for (let column = 0; column < span; column++) {
      lattice[row * latticeWidth + column] = weight * cellHash(west + column, north + row, seed);
    }
  }
  for (let column = 0; column < gridWidth; column++) {
    const along = x - west + column * step;
    latticeColumns[column] = along;
    columnBlends[column] = easeFraction(along - latticeColumns[column]);
  }
  for (let row = 0; row < gridWidth; row++) addLatticeRow(grid, row * gridWidth, z - north + row * step);
}

function addLatticeRow(grid: Float32Array, first: number, down: number): void {
  const upperRow = (down | 0) * latticeWidth;
  const rowBlend = easeFraction(down - (down | 0));
  for (let column = 0; column < gridWidth; column++) {
    const corner = upperRow + latticeColumns[column];
    const upper = lerp(lattice[corner], lattice[corner + 1], columnBlends[column]);
    const lower = lerp(lattice[corner + latticeWidth], lattice[corner + latticeWidth + 1], columnBlends[column]);
    grid[first + column] += lerp(upper, lower, rowBlend);
  }
}
