// Smooth noise over hashed lattices, the same on every run.

import { cellHash, latticeHash3 } from "./hash";
import { lerp } from "./math";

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

/** Value noise in space, in [0, 1), with features one unit across. */
export function valueNoiseOctave(x: number, y: number, z: number): number {
  const i = Math.floor(x);
  const j = Math.floor(y);
  const k = Math.floor(z);
  const alongX = easeFraction(x - i);
  const alongY = easeFraction(y - j);
  const lowNear = lerp(latticeHash3(i, j, k), latticeHash3(i + 1, j, k), alongX);
  const highNear = lerp(latticeHash3(i, j + 1, k), latticeHash3(i + 1, j + 1, k), alongX);
  const lowFar = lerp(latticeHash3(i, j, k + 1), latticeHash3(i + 1, j, k + 1), alongX);
  const highFar = lerp(latticeHash3(i, j + 1, k + 1), latticeHash3(i + 1, j + 1, k + 1), alongX);
  return lerp(lerp(lowNear, highNear, alongY), lerp(lowFar, highFar, alongY), easeFraction(z - k));
}

/** Three octaves of `valueNoiseOctave`, in [0, 1). */
export function valueNoise3(x: number, y: number, z: number): number {
  return (
    0.57 * valueNoiseOctave(x, y, z) +
    0.29 * valueNoiseOctave(2.03 * x + 5.1, 2.03 * y, 2.03 * z + 1.7) +
    0.14 * valueNoiseOctave(4.1 * x, 4.1 * y + 3.3, 4.1 * z)
  );
}
