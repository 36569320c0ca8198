// Seeded two-dimensional simplex noise. A valley takes some thirty million samples of it, so the gradients are looked
// up once into flat tables and nothing is allocated.

import type { SimplexNoise } from "../../api/terrain";
import { makeRng, shuffled } from "../../core/rng";

/** No sample and no `fbm` sum is larger than this: where even that would change nothing, the noise is left out. */
export const noiseBound = 1.01;

const skew = (Math.sqrt(3) - 1) / 2;
const unskew = (3 - Math.sqrt(3)) / 6;
const gradientsX = [1, -1, 1, -1, 1, -1, 0, 0];
const gradientsY = [1, 1, -1, -1, 0, 0, 1, -1];

export function makeSimplexNoise(seed: number): SimplexNoise {
  return new Simplex(seed);
}

class Simplex implements SimplexNoise {
  /** The shuffled numbers 0 to 255, twice over, so that a sum of two needs no wrapping. */
  private readonly permutation: Uint8Array;
  /** The gradient that each entry of the permutation stands for. */
  private readonly gradientX: Float64Array;
  private readonly gradientY: Float64Array;

  constructor(seed: number) {
    const order = shuffled([...Array(256).keys()], makeRng(seed));
    this.permutation = Uint8Array.from([...order, ...order]);
    this.gradientX = Float64Array.from(this.permutation, (entry) => gradientsX[entry & 7]);
    this.gradientY = Float64Array.from(this.permutation, (entry) => gradientsY[entry & 7]);
  }

  n2(x: number, y: number): number {
    const skewed = (x + y) * skew;
    const i = Math.floor(x + skewed);
    const j = Math.floor(y + skewed);
    const unskewed = (i + j) * unskew;
    const x0 = x - (i - unskewed);
    const y0 = y - (j - unskewed);
    // The middle corner of the triangle: one step along x in the lower one, along y in the upper.
    const stepX = Number(x0 > y0);
    const stepY = 1 - stepX;
    const column = i & 255;
    const row = j & 255;
    const { permutation } = this;
    const first = this.corner(column + permutation[row], x0, y0);
    const middle = this.corner(column + stepX + permutation[row + stepY], x0 - stepX + unskew, y0 - stepY + unskew);
    const last = this.corner(column + 1 + permutation[row + 1], x0 - 1 + 2 * unskew, y0 - 1 + 2 * unskew);
    return 70 * (first + middle + last);
  }

  fbm(x: number, y: number, octaves = 5, lacunarity = 2, gain = 0.5): number {
    let sum = 0;
    let norm = 0;
    let amplitude = 1;
    let frequency = 1;
    for (let octave = 0; octave < octaves; octave++) {
      sum += amplitude * this.n2(x * frequency, y * frequency);
      norm += amplitude;
      amplitude *= gain;
      frequency *= lacunarity;
    }
    return sum / norm;
  }

  ridged(x: number, y: number, octaves = 5): number {
    let sum = 0;
    let norm = 0;
    let amplitude = 1;
    let frequency = 1;
    // Each octave counts only as far as the last one was on a crest, which keeps the valleys smooth.
    let weight = 1;
    for (let octave = 0; octave < octaves; octave++) {
      const crest = 1 - Math.abs(this.n2(x * frequency, y * frequency));
      const value = crest * crest * weight;
      weight = Math.min(1, 1.6 * value);
      sum += amplitude * value;
      norm += amplitude;
      amplitude *= 0.5;
      frequency *= 2.03;
    }
    return sum / norm;
  }

  private corner(entry: number, dx: number, dy: number): number {
    const signed = 0.5 - dx * dx - dy * dy;
    // The larger of it and 0, without a branch: no processor could predict this one.
    const falloff = 0.5 * (signed + Math.abs(signed));
    const squared = falloff * falloff;
    return squared * squared * (this.gradientX[entry] * dx + this.gradientY[entry] * dy);
  }
}
