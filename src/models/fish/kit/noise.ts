// The noises of mottling and spots. Every fish's markings hang on these exact constants.
import { latticeHash3 } from "../../../core/hash";
import { valueNoiseOctave } from "../../../core/noise";

/** The distances to the two nearest of the scattered points, and a number in [0, 1) that belongs to the nearest. */
export type CellSample = readonly [nearest: number, second: number, value: number];

/** Octaves of value noise, in [0, 1). */
export function fractalNoise(x: number, y: number, z: number, octaves = 3): number {
  let sum = 0;
  let weight = 0.5;
  let frequency = 1;
  for (let octave = 0; octave < octaves; octave++) {
    sum += weight * valueNoiseOctave(x * frequency, y * frequency, z * frequency);
    frequency *= 2.03;
    weight *= 0.5;
  }
  return sum / (1 - 0.5 ** octaves);
}

/** Space is cut into cubes of the size `cell`, with one point somewhere in each. */
export function cellNoise(x: number, y: number, z: number, cell: number, seed = 0): CellSample {
  const [u, v, w] = [x / cell, y / cell, z / cell];
  let nearest = 9;
  let second = 9;
  let value = 0;
  for (let i = Math.floor(u) - 1; i <= Math.floor(u) + 1; i++) {
    for (let j = Math.floor(v) - 1; j <= Math.floor(v) + 1; j++) {
      for (let k = Math.floor(w) - 1; k <= Math.floor(w) + 1; k++) {
        const seeded = k + 31 * seed;
        const du = i + latticeHash3(i, j, seeded) - u;
        const dv = j + latticeHash3(i + 17, j, seeded) - v;
        const dw = k + latticeHash3(i, j + 29, seeded) - w;
        const distance = Math.sqrt(du * du + dv * dv + dw * dw);
        if (distance < nearest) {
          second = nearest;
          nearest = distance;
          value = latticeHash3(i + 5, j + 7, k + seed);
        } else if (distance < second) second = distance;
      }
    }
  }
  return [nearest * cell, second * cell, value];
}

/** What is left of a number after the whole number below it. */
export function frac(value: number): number {
  return value - Math.floor(value);
}

/** In [0, 1). Only for looks: a sine is not the same to the last digit on every machine. */
export function sineHash(a: number, b = 0): number {
  return frac(Math.sin(12.9898 * a + 78.233 * b) * 43758.5453);
}
