// Spreads one kind of light over the grid. Lit cells wait in 256 buckets, one a level, and the brightest go first:
// so a cell has its final value by the time it passes light on, and is seldom visited twice.
import { type LightBox, lightClasses, lightStepExtra, type Resumable } from "./light-grid";

const { opaque } = lightClasses;
const cellsPerSlice = 2048;

export class LightFlood {
  /** Steps through the grid to the six face neighbours: x+, x-, y+, y-, z+, z-. */
  readonly faces: Int32Array;
  /** The twelve edge diagonals, each as the two face steps that lead to it. */
  private readonly diagonals: Int32Array;
  private readonly buckets: number[][] = Array.from({ length: 256 }, () => []);
  /** No bucket above this level holds a cell. */
  private level = 255;

  constructor(
    { sx, sy }: LightBox,
    private readonly cls: Uint8Array,
  ) {
    const x = 1;
    const y = sx + 2;
    const z = y * (sy + 2);
    const turns = (a: number, b: number) => [a, b, a, -b, -a, b, -a, -b];
    this.faces = Int32Array.of(x, -x, y, -y, z, -z);
    this.diagonals = Int32Array.of(...turns(x, y), ...turns(x, z), ...turns(y, z));
  }

  /** Has the next flood spread the light that a cell holds. */
  start(layer: Uint8Array, cell: number): void {
    this.buckets[layer[cell]].push(cell);
  }

  /** Lights a cell, unless it is as bright already, and has the next flood spread that. */
  raise(layer: Uint8Array, cell: number, level: number): void {
    if (level <= layer[cell]) return;
    layer[cell] = level;
    this.start(layer, cell);
  }

  /** A `diagonalCost` of 0 allows no diagonal steps. */
  *spread(layer: Uint8Array, faceCost: number, diagonalCost: number): Resumable<void> {
    this.level = 255;
    while (this.spreadSlice(layer, faceCost, diagonalCost)) yield;
  }

  /** False once all buckets are empty. */
  private spreadSlice(layer: Uint8Array, faceCost: number, diagonalCost: number): boolean {
    let cellsLeft = cellsPerSlice;
    while (this.level > 0) {
      const cell = this.buckets[this.level].pop();
      if (cell === undefined) {
        this.level--;
      } else if (layer[cell] === this.level) {
        this.passThroughFaces(layer, cell, this.level - faceCost);
        if (diagonalCost > 0) this.passAlongDiagonals(layer, cell, this.level - diagonalCost);
        if (--cellsLeft === 0) return true;
      }
    }
    return false;
  }

  private passThroughFaces(layer: Uint8Array, cell: number, light: number): void {
    if (light <= 0) return;
    for (let face = 0; face < 6; face++) this.enter(layer, cell + this.faces[face], light);
  }

  /** Light does not squeeze past a corner. */
  private passAlongDiagonals(layer: Uint8Array, cell: number, light: number): void {
    if (light <= 0) return;
    const { cls, diagonals } = this;
    for (let pair = 0; pair < 24; pair += 2) {
      const first = cell + diagonals[pair];
      const second = diagonals[pair + 1];
      if (cls[first] !== opaque && cls[cell + second] !== opaque) this.enter(layer, first + second, light);
    }
  }

  /** An opaque cell costs more than any light has. */
  private enter(layer: Uint8Array, cell: number, light: number): void {
    this.raise(layer, cell, light - lightStepExtra[this.cls[cell]]);
  }
}
