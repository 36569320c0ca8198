// The distance from any point to the roads that are always open. Every column asks, so the grid is cut into patches,
// and each patch remembers the few segments that can be the nearest to a point in it.

import { segmentFraction } from "../../core/geometry";
import { lerp } from "../../core/math";
import { worldDims } from "../../core/valley/dimensions";
import { roadEdges, roadNodeHeights, roadNodePoint } from "../../core/valley/roads";

/** An edge of the road graph, with the road's level at both ends. */
export interface RoadSegment {
  x0: number;
  z0: number;
  x1: number;
  z1: number;
  level0: number;
  level1: number;
}

export interface NearestRoad {
  roadDistance: number;
  /** The road's level at its nearest point. */
  roadLevel: number;
}

export const roadSegments: readonly RoadSegment[] = roadEdges.map(([a, b]) => {
  const [x0, z0] = roadNodePoint(a);
  const [x1, z1] = roadNodePoint(b);
  const level0 = roadNodeHeights.get(a) ?? worldDims.GROUND;
  const level1 = roadNodeHeights.get(b) ?? worldDims.GROUND;
  return { x0, z0, x1, z1, level0, level1 };
});

const patchSize = 16;
const patchesAcross = worldDims.W / patchSize;
/** Filled on first use, in the order of `roadSegments`. */
const patchSegments = new Array<readonly RoadSegment[] | undefined>(patchesAcross * (worldDims.D / patchSize));

/** Finds the nearest road, of two equally near the earlier, and writes it into `out`. */
export function roadDistance(x: number, z: number, out: NearestRoad = { roadDistance: 0, roadLevel: 0 }): NearestRoad {
  const segments = segmentsNear(x, z);
  let least = Infinity;
  let level = worldDims.GROUND;
  for (let i = 0; i < segments.length; i++) {
    const segment = segments[i];
    const t = segmentFraction(x, z, segment.x0, segment.z0, segment.x1, segment.z1);
    const squared = squaredDistanceAt(segment, t, x, z);
    if (squared >= least) continue;
    least = squared;
    level = lerp(segment.level0, segment.level1, t);
  }
  out.roadDistance = Math.sqrt(least);
  out.roadLevel = level;
  return out;
}

function segmentsNear(x: number, z: number): readonly RoadSegment[] {
  if (!(x >= 0 && x < worldDims.W && z >= 0 && z < worldDims.D)) return roadSegments;
  const patchX = Math.floor(x / patchSize);
  const patchZ = Math.floor(z / patchSize);
  const patch = patchX + patchZ * patchesAcross;
  patchSegments[patch] ??= contenders((patchX + 0.5) * patchSize, (patchZ + 0.5) * patchSize);
  return patchSegments[patch];
}

/** A segment more than a patch's diagonal farther from the centre than the nearest one is nowhere the nearest. */
function contenders(centreX: number, centreZ: number): RoadSegment[] {
  const distances = roadSegments.map((segment) => {
    const t = segmentFraction(centreX, centreZ, segment.x0, segment.z0, segment.x1, segment.z1);
    return Math.sqrt(squaredDistanceAt(segment, t, centreX, centreZ));
  });
  const limit = Math.min(...distances) + 1.5 * patchSize;
  return roadSegments.filter((_, i) => distances[i] <= limit);
}

function squaredDistanceAt(segment: RoadSegment, t: number, x: number, z: number): number {
  const dx = x - lerp(segment.x0, segment.x1, t);
  const dz = z - lerp(segment.z0, segment.z1, t);
  return dx * dx + dz * dz;
}
