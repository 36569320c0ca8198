// The terrain's answers for every column of the grid, kept in flat arrays for all later steps of the generator.

import type { SimplexNoise, TerrainFunctions } from "../../../api/terrain";
import { clamp } from "../../../core/math";
import type { Rng } from "../../../core/rng";
import { worldDims } from "../../../core/valley/dimensions";
import type { World } from "../../../core/world/world";
import { Column } from "../relief/column";
import { shapeColumn } from "../terrain";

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

export function emptyFields(): ColumnFields {
  return {
    height: new Float32Array(W * D),
    top: new Uint8Array(W * D),
    water: new Int16Array(W * D),
    coast: new Float32Array(W * D),
    zone: new Uint8Array(W * D),
    roadDistance: new Float32Array(W * D),
    roadGrade: new Float32Array(W * D),
    roadBase: new Uint8Array(W * D),
  };
}

/**
 * Shapes every column. The rows are taken in sweeps across the whole valley: the engine then meets every kind of ground
 * at the start, instead of recompiling the relief at each new lake and hill.
 */
export function surveyColumns({ seed, fields }: Land): void {
  const column = new Column(seed);
  const sweeps = 32;
  for (let sweep = 0; sweep < sweeps; sweep++) {
    for (let z = sweep; z < D; z += sweeps) surveyRow(column, fields, z);
  }
}

function surveyRow(column: Column, fields: ColumnFields, z: number): void {
  for (let x = 0; x < W; x++) {
    shapeColumn(column.moveTo(x, z));
    const index = columnIndex(x, z);
    fields.height[index] = column.height;
    // Floored after the rounding to 32 bits, so that the blocks and the smooth ground agree.
    fields.top[index] = Math.floor(fields.height[index]);
    fields.water[index] = column.water ? column.waterLevel : noWater;
    fields.coast[index] = column.coast;
    fields.zone[index] = column.zone;
    fields.roadDistance[index] = column.roadDistance;
    fields.roadGrade[index] = column.roadLevel;
    fields.roadBase[index] = Math.round(column.roadLevel);
  }
}
