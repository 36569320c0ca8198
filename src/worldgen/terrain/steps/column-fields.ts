// The terrain's answers for every column of the grid, kept in flat arrays for all later steps of the generator.

import type { SimplexNoise, TerrainFunctions } from "../../../api/terrain";
import { clamp } from "../../../core/math";
import type { Rng } from "../../../core/rng";
import { worldDims } from "../../../core/valley/dimensions";
import type { World } from "../../../core/world/world";

const { W, D } = worldDims;

/** In `ColumnFields.water`. */
export const noWater = -1;

/** One entry a column, at `columnIndex`. */
export interface ColumnFields {
  height: Float32Array;
  /** The y of the ground's top block, as the terrain left it. */
  top: Uint8Array;
  /** The y of the water's top block, or `noWater`. A step that builds over water makes the column dry. */
  water: Int16Array;
  coast: Float32Array;
  zone: Uint8Array;
  roadDistance: Float32Array;
  /** The nearest road's exact level, and the y of its surface block. */
  roadGrade: Float32Array;
  roadBase: Uint8Array;
}

/** What the steps that draw the land work on. */
export interface Land {
  world: World;
  seed: number;
  terrain: TerrainFunctions;
  fields: ColumnFields;
  /** The `landUses` of each column. */
  uses: Uint8Array;
  /** The main generator, shared by the buildings and the trees: every draw moves all that come after it. */
  rng: Rng;
}

export function columnIndex(x: number, z: number): number {
  return x + W * z;
}

/** The index of the nearest column of the grid. */
export function clampedIndex(x: number, z: number): number {
  return clamp(x, 0, W - 1) + W * clamp(z, 0, D - 1);
}

/** Two octaves of noise at a column, about -1 to 1, in patches of `size` metres. */
export function patches(noise: SimplexNoise, x: number, z: number, size: number, shiftX = 0, shiftZ = 0): number {
  return noise.fbm(x / size + shiftX, z / size + shiftZ, 2);
}

export function emptyFields(rows: number = D): ColumnFields {
  return {
    height: new Float32Array(W * rows),
    top: new Uint8Array(W * rows),
    water: new Int16Array(W * rows),
    coast: new Float32Array(W * rows),
    zone: new Uint8Array(W * rows),
    roadDistance: new Float32Array(W * rows),
    roadGrade: new Float32Array(W * rows),
    roadBase: new Uint8Array(W * rows),
  };
}
