// Samples a fish's field twice: coarsely over the whole box, to find the surface, and then finely around that alone.
import { lerp } from "../../../core/math";
import type { MutableVec3, Vec3 } from "../../../core/vec";
import type { FishField } from "../kit/field";
import type { WorkCounter } from "./work";

/** Samples with x running fastest, then y, then z. */
export interface SampleGrid {
  samples: Float32Array;
  /** The number of points along each axis. */
  size: Vec3;
  /** Where the first point lies, and how far it is to the next. */
  origin: Vec3;
  cell: number;
}

/** The coarse points from `low` to `high`, both included, lie around the surface. */
interface CoarseGrid extends SampleGrid {
  low: MutableVec3;
  high: MutableVec3;
}

interface FineGrid extends SampleGrid {
  /** 1 where a sample is the field's own, and not a guess from the coarse ones. */
  exact: Uint8Array;
}

/** Nothing of a field beyond this, either way from the origin, is meshed. */
export const fishBoxReach: Vec3 = [0.46, 0.46, 0.64];

/** In coarse cells: a cell with a corner this close to the surface is sampled exactly. */
const nearReach = 1.7320508 * 1.6;

/** Answers null when the field has no surface in the box. */
export function* sampleField(field: FishField, res: number, work: WorkCounter): Generator<void, SampleGrid | null> {
  const split = Math.max(2, Math.round(0.055 * res));
  const coarse = yield* sampleCoarsely(field, split / res, work);
  if (coarse.low[0] > coarse.high[0]) return null;

  const low = perAxis((axis) => Math.max(0, coarse.low[axis] - 1));
  const cells = perAxis((axis) => Math.min(coarse.size[axis] - 1, coarse.high[axis] + 1) - low[axis]);
  const size = perAxis((axis) => cells[axis] * split + 1);
  const points = size[0] * size[1] * size[2];
  const origin = perAxis((axis) => coarse.origin[axis] + low[axis] * coarse.cell);
  const fine = { samples: new Float32Array(points), exact: new Uint8Array(points), size, origin, cell: 1 / res };
  const corners = new Float32Array(8);
  for (let z = 0; z < cells[2]; z++) {
    for (let y = 0; y < cells[1]; y++) {
      for (let x = 0; x < cells[0]; x++) {
        readCorners(coarse, pointIndex(coarse, low[0] + x, low[1] + y, low[2] + z), corners);
        if (work.spend(refineCell(field, fine, [x * split, y * split, z * split], split, corners))) yield;
      }
    }
  }
  return fine;
}

export function pointIndex({ size }: SampleGrid, x: number, y: number, z: number): number {
  return x + size[0] * (y + size[1] * z);
}

/** The eight samples of the cell that begins at a point; bits 0, 1 and 2 of a corner's number are its x, y and z. */
export function readCorners(grid: SampleGrid, first: number, corners: Float32Array): void {
  for (let corner = 0; corner < 8; corner++) {
    corners[corner] = grid.samples[first + pointIndex(grid, corner & 1, (corner >> 1) & 1, corner >> 2)];
  }
}

function perAxis(value: (axis: number) => number): MutableVec3 {
  return [value(0), value(1), value(2)];
}

function* sampleCoarsely(field: FishField, cell: number, work: WorkCounter): Generator<void, CoarseGrid> {
  const size = perAxis((axis) => Math.ceil((2 * fishBoxReach[axis]) / cell) + 1);
  const origin = perAxis((axis) => -fishBoxReach[axis]);
  const samples = new Float32Array(size[0] * size[1] * size[2]);
  const grid: CoarseGrid = { samples, size, origin, cell, low: [...size], high: [-1, -1, -1] };
  for (let z = 0; z < size[2]; z++) {
    sampleSlice(field, grid, z);
    if (work.spend(size[0] * size[1])) yield;
  }
  return grid;
}

function sampleSlice(field: FishField, grid: CoarseGrid, z: number): void {
  const { samples, size, origin, cell, low, high } = grid;
  for (let y = 0; y < size[1]; y++) {
    for (let x = 0; x < size[0]; x++) {
      const distance = field.at(origin[0] + x * cell, origin[1] + y * cell, origin[2] + z * cell);
      samples[pointIndex(grid, x, y, z)] = distance;
      if (Math.abs(distance) >= 2 * cell) continue;
      [x, y, z].forEach((index, axis) => {
        low[axis] = Math.min(low[axis], index);
        high[axis] = Math.max(high[axis], index);
      });
    }
  }
}

/** Fills the fine points of one coarse cell and answers the work done. An exact sample is never written over. */
function refineCell(field: FishField, fine: FineGrid, first: Vec3, split: number, corners: Float32Array): number {
  const { samples, exact, origin, cell } = fine;
  const near = corners.some((distance) => Math.abs(distance) < nearReach * split * cell);
  let work = near ? 0 : split * split;
  for (let k = 0; k <= split; k++) {
    const z = first[2] + k;
    for (let j = 0; j <= split; j++) {
      const y = first[1] + j;
      for (let i = 0; i <= split; i++) {
        const x = first[0] + i;
        const at = pointIndex(fine, x, y, z);
        if (exact[at]) continue;
        if (near) exact[at] = 1;
        if (near && (i % split || j % split || k % split)) {
          samples[at] = field.at(origin[0] + x * cell, origin[1] + y * cell, origin[2] + z * cell);
          work++;
        } else samples[at] = betweenCorners(corners, i / split, j / split, k / split);
      }
    }
  }
  return work;
}

function betweenCorners(corners: Float32Array, x: number, y: number, z: number): number {
  const back = lerp(lerp(corners[0], corners[1], x), lerp(corners[2], corners[3], x), y);
  const front = lerp(lerp(corners[4], corners[5], x), lerp(corners[6], corners[7], x), y);
  return lerp(back, front, z);
}
