// Smooth noise that repeats every 16 pixels, so that tiles meet without a seam.
import { cellHash } from "../hash";
import { lerp, smoothstep, wrapIndex } from "../math";
import type { Rng } from "../rng";
import { forTile, tileSize } from "./pixel-kit";

/** The seed of a painter that works with hashes instead of draws. */
export function drawSeed(rng: Rng): number {
  return rng.int(0, 2147483647);
}

/** Value noise in [0, 1) over a lattice of `cells` by `cells` values. */
export function tileNoise(x: number, y: number, salt: number, cells = 4): number {
  return blendLattice(x, y, cells, (i, j) => cellHash(i, j, salt));
}

/** `tileNoise` around 0: from -0.5 to 0.5. */
export function signedNoise(x: number, y: number, salt: number, cells = 4): number {
  return tileNoise(x, y, salt, cells) - 0.5;
}

/** One noise value a pixel, row by row, over a lattice that is drawn from the generator. */
export function noiseGrid(rng: Rng, cells: number): number[] {
  const lattice = Array.from({ length: cells * cells }, () => rng());
  const field: number[] = [];
  forTile((x, y) => field.push(blendLattice(x, y, cells, (i, j) => lattice[i + j * cells])));
  return field;
}

function blendLattice(x: number, y: number, cells: number, valueAt: (i: number, j: number) => number): number {
  const latticeX = (wrapIndex(x) * cells) / tileSize;
  const latticeY = (wrapIndex(y) * cells) / tileSize;
  const left = Math.floor(latticeX);
  const top = Math.floor(latticeY);
  const right = (left + 1) % cells;
  const bottom = (top + 1) % cells;
  const across = smoothstep(0, 1, latticeX - left);
  return lerp(
    lerp(valueAt(left, top), valueAt(right, top), across),
    lerp(valueAt(left, bottom), valueAt(right, bottom), across),
    smoothstep(0, 1, latticeY - top),
  );
}
