// Smooth noise over `cellHash`, the same on every run.

import { cellHash } from "./hash";

/** Value noise in [0, 1) with features `size` across: the hashes of a lattice, eased into one another. */
export function smoothCellNoise(x: number, z: number, size: number, salt = 0): number {
  const column = Math.floor(x / size);
  const row = Math.floor(z / size);
  const east = easeFraction(x / size - column);
  const south = easeFraction(z / size - row);
  const northWest = cellHash(column, row, salt);
  const northEast = cellHash(column + 1, row, salt);
  const southWest = cellHash(column, row + 1, salt);
  const southEast = cellHash(column + 1, row + 1, salt);
  const twist = northWest - northEast - southWest + southEast;
  return northWest + (northEast - northWest) * east + (southWest - northWest) * south + twist * east * south;
}

/** From 0 to 1 with a level start and end. */
export function easeFraction(fraction: number): number {
  return fraction * fraction * (3 - 2 * fraction);
}
