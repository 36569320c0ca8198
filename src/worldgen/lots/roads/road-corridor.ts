// The columns along a winding road, each with the heights that the road's cut and fill slopes allow there.
// Segments are sorted into square bins first, so that a column measures only the few that can reach it.

import { grownRect, pathBounds, planeLength, type Rect, segmentFraction } from "../../../core/geometry";
import { lerp } from "../../../core/math";
import { smoothCellNoise } from "../../../core/noise";
import type { World } from "../../../core/world/world";
import { forEachWorldColumn } from "../../parts/earthworks";
import type { RoadProfile } from "./road-profile";

export interface CorridorColumn {
  x: number;
  z: number;
  /** To the nearest point of the centre line, and the road's height there. */
  distance: number;
  roadY: number;
  /** The ground may lie between these two. */
  lower: number;
  upper: number;
}

interface Segment {
  ax: number;
  az: number;
  ay: number;
  bx: number;
  bz: number;
  by: number;
}

/** Metres from the centre line at which the slopes end. */
const reach = 24;
const binSize = 16;

/** `flat` is the half width of the road's level band. The columns come z outer, x inner. */
export function roadCorridor(world: World, profiles: readonly RoadProfile[], flat: number): CorridorColumn[] {
  const binOf = (x: number, z: number) => Math.floor(x / binSize) + world.W * Math.floor(z / binSize);
  const bins = new Map<number, Segment[]>();
  for (const segment of profiles.flatMap(segmentsOf)) {
    const { ax, az, bx, bz } = segment;
    const box = reachOf([
      [ax, az],
      [bx, bz],
    ]);
    for (let z = box.z0; z < box.z1 + binSize; z += binSize) {
      for (let x = box.x0; x < box.x1 + binSize; x += binSize) {
        const bin = bins.get(binOf(x, z));
        if (bin) bin.push(segment);
        else bins.set(binOf(x, z), [segment]);
      }
    }
  }

  const columns: CorridorColumn[] = [];
  const samples = profiles.flatMap(({ X, Z }) => X.map((x, index): [number, number] => [x, Z[index]]));
  forEachWorldColumn(world, reachOf(samples), 1, (x, z) => {
    const segments = bins.get(binOf(x, z));
    const column = segments && measureColumn(x, z, segments, flat);
    if (column && column.distance <= reach) columns.push(column);
  });
  return columns;
}

function segmentsOf({ X, Z, Y }: RoadProfile): Segment[] {
  return X.slice(1).map((bx, i) => ({ ax: X[i], az: Z[i], ay: Y[i], bx, bz: Z[i + 1], by: Y[i + 1] }));
}

/** The whole columns that the slopes around some points can reach. */
function reachOf(points: readonly [number, number][]): Rect {
  const { x0, z0, x1, z1 } = grownRect(pathBounds(points), reach);
  return { x0: Math.floor(x0), z0: Math.floor(z0), x1: Math.ceil(x1) + 1, z1: Math.ceil(z1) + 1 };
}

function measureColumn(x: number, z: number, segments: readonly Segment[], flat: number): CorridorColumn {
  const jitter = (smoothCellNoise(x, z, 3, 71) - 0.5) * 1.4;
  const slopeUp = 0.8 + 0.45 * smoothCellNoise(x, z, 6, 72);
  const slopeDown = 0.62 + 0.3 * smoothCellNoise(x, z, 7, 73);
  const column = { x, z, distance: Infinity, roadY: 0, lower: -Infinity, upper: Infinity };
  for (const { ax, az, ay, bx, bz, by } of segments) {
    const t = segmentFraction(x, z, ax, az, bx, bz);
    const distance = planeLength(x - lerp(ax, bx, t), z - lerp(az, bz, t));
    if (distance > reach) continue;
    const roadY = lerp(ay, by, t);
    if (distance < column.distance) {
      column.distance = distance;
      column.roadY = roadY;
    }
    const offBand = Math.max(0, distance - flat);
    const run = Math.max(0, offBand + jitter * Math.min(1, offBand / 2));
    column.lower = Math.max(column.lower, roadY - run * slopeDown);
    column.upper = Math.min(column.upper, roadY + run * slopeUp);
  }
  return column;
}
