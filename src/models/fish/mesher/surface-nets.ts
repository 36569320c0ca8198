// Surface nets: every cell that the surface passes through gets one vertex, and every grid edge that it crosses gets a
// quad, between the vertices of the four cells around that edge. A sample of zero counts as outside.
import type { MutableVec3, Vec3 } from "../../../core/vec";
import type { FishVertex, TriMesh } from "../parts/tri-mesh";
import { pointIndex, readCorners, type SampleGrid } from "./sample-field";
import type { WorkCounter } from "./work";

export interface SurfaceNet {
  points: Vec3[];
  /** For each of the points, the index of its cell's first sample. */
  cells: number[];
  /** By that index, the number of the cell's point; -1 for none. */
  pointOfCell: Int32Array;
}

/** Looking at a cell costs about so much of a sample. */
const workPerCell = 0.15;

export function* findNetPoints(grid: SampleGrid, work: WorkCounter): Generator<void, SurfaceNet> {
  const { size, samples } = grid;
  const net: SurfaceNet = { points: [], cells: [], pointOfCell: new Int32Array(samples.length).fill(-1) };
  for (let z = 0; z < size[2] - 1; z++) {
    findInSlice(grid, z, net);
    if (work.spend(workPerCell * size[0] * size[1])) yield;
  }
  return net;
}

/** An edge that the surface crosses is the first edge of a cell with a point, so only those cells are looked at. */
export function* writeNetFaces(
  grid: SampleGrid,
  { cells, pointOfCell }: SurfaceNet,
  vertices: readonly FishVertex[],
  mesh: TriMesh,
  work: WorkCounter,
): Generator<void, void> {
  const { size, samples } = grid;
  const [x, y, z] = [1, size[0], size[0] * size[1]];
  // biome-ignore format: the step along the edge, and the two across it
  for (const [along, u, v] of [[x, y, z], [y, x, z], [z, x, y]]) {
    for (const cell of cells) {
      if (samples[cell] < 0 === samples[cell + along] < 0) continue;
      // A step back from the grid's outer layer lands before the first sample or on a last one, which begins no cell.
      const quad = [cell - u - v, cell - v, cell, cell - u].map((around) => pointOfCell[around] ?? -1);
      if (quad.includes(-1)) continue;
      mesh.triOut(vertices[quad[0]], vertices[quad[1]], vertices[quad[2]]);
      mesh.triOut(vertices[quad[0]], vertices[quad[2]], vertices[quad[3]]);
      if (work.spend(2)) yield;
    }
  }
}

function findInSlice(grid: SampleGrid, z: number, net: SurfaceNet): void {
  const { size, origin, cell } = grid;
  const corners = new Float32Array(8);
  for (let y = 0; y < size[1] - 1; y++) {
    for (let x = 0; x < size[0] - 1; x++) {
      const first = pointIndex(grid, x, y, z);
      readCorners(grid, first, corners);
      let inside = 0;
      for (let corner = 0; corner < 8; corner++) if (corners[corner] < 0) inside++;
      if (inside === 0 || inside === 8) continue;
      const [u, v, w] = meanCrossing(corners);
      net.pointOfCell[first] = net.points.length;
      net.cells.push(first);
      net.points.push([origin[0] + (x + u) * cell, origin[1] + (y + v) * cell, origin[2] + (z + w) * cell]);
    }
  }
}

/** The mean of the places where the surface crosses a cell's edges, from 0 to 1 along each axis. */
function meanCrossing(corners: Float32Array): Vec3 {
  const sum: MutableVec3 = [0, 0, 0];
  let crossings = 0;
  for (let axis = 0; axis < 3; axis++) {
    for (let corner = 0; corner < 8; corner++) {
      const start = corners[corner];
      const end = corners[corner | (1 << axis)];
      if (start < 0 === end < 0) continue;
      for (let other = 0; other < 3; other++) sum[other] += (corner >> other) & 1;
      sum[axis] += start / (start - end);
      crossings++;
    }
  }
  return [sum[0] / crossings, sum[1] / crossings, sum[2] / crossings];
}
