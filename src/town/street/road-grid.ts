// Whether a point lies on a road. A foot path asks that three times a metre, so the edges are sorted into coarse
// cells, and a question looks at the one or two that pass through its cell.

import type { Point } from "../../core/geometry";
import { planeLength, segmentFraction } from "../../core/geometry";
import { clamp, lerp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import type { RoadEdge } from "../../core/valley/road-curves";
import { roadNodePoint } from "../../core/valley/roads";

/** The farthest from a centre line that may be asked about, in metres. */
const reach = 3;
const cellSize = 16;
const cellsAcross = Math.ceil(Math.max(worldDims.W, worldDims.D) / cellSize) + 2;

export class RoadGrid {
  /** For each cell, x and z of both ends of every edge near it. */
  private readonly cells = new Array<number[] | undefined>(cellsAcross * cellsAcross);

  constructor(edges: readonly RoadEdge[]) {
    for (const [a, b] of edges) this.enter(roadNodePoint(a), roadNodePoint(b));
  }

  /** Whether a road's centre line passes within `radius` of a point, which is at most three metres. */
  near(x: number, z: number, radius: number): boolean {
    const ends = this.cells[cellOf(x) + cellsAcross * cellOf(z)];
    if (!ends) return false;
    for (let i = 0; i < ends.length; i += 4) {
      const t = segmentFraction(x, z, ends[i], ends[i + 1], ends[i + 2], ends[i + 3]);
      if (planeLength(lerp(ends[i], ends[i + 2], t) - x, lerp(ends[i + 1], ends[i + 3], t) - z) < radius) return true;
    }
    return false;
  }

  private enter([ax, az]: Point, [bx, bz]: Point): void {
    for (let row = cellOf(Math.min(az, bz) - reach); row <= cellOf(Math.max(az, bz) + reach); row++) {
      for (let column = cellOf(Math.min(ax, bx) - reach); column <= cellOf(Math.max(ax, bx) + reach); column++) {
        const cell = column + cellsAcross * row;
        this.cells[cell] ??= [];
        this.cells[cell].push(ax, az, bx, bz);
      }
    }
  }
}

/** The outermost cells take in all that lies beyond the world. */
function cellOf(coordinate: number): number {
  return clamp(Math.floor(coordinate / cellSize) + 1, 0, cellsAcross - 1);
}
