// Winding roads are written as a few way-points. Here they become the nodes and straight edges of the road graph.

import { planeLength } from "../geometry";
import { lerp, roundTo } from "../math";

/** A point of a road, perhaps with the road's height there and the name of the node that it becomes. */
export type WayPoint = readonly [x: number, z: number, height?: number, name?: string];

/** The names of the two nodes that an edge joins, in no particular order. */
export type RoadEdge = readonly [string, string];

/** A smooth curve through the way-points, as points about `spacing` metres apart, rounded to a tenth. */
function catmullRomPath(wayPoints: readonly WayPoint[], spacing = 8): WayPoint[] {
  const last = wayPoints.length - 1;
  const points: WayPoint[] = [];
  for (let i = 0; i < last; i++) {
    const before = wayPoints[Math.max(0, i - 1)];
    const from = wayPoints[i];
    const to = wayPoints[i + 1];
    const after = wayPoints[Math.min(last, i + 2)];
    const count = Math.max(1, Math.round(planeLength(to[0] - from[0], to[1] - from[1]) / spacing));
    for (let step = 0; step < count; step++) {
      const u = step / count;
      const x = roundTo(catmullRom(before[0], from[0], to[0], after[0], u), 1);
      const z = roundTo(catmullRom(before[1], from[1], to[1], after[1], u), 1);
      points.push([x, z, heightBetween(from[2], to[2], u), step === 0 ? from[3] : undefined]);
    }
  }
  points.push(wayPoints[last]);
  return points;
}

/**
 * Lays a road along way-points and returns its edges. Points without a name are numbered "<prefix>_1" and so on;
 * `add` is called for each node that does not exist yet.
 */
export function resampleRoad(
  prefix: string,
  wayPoints: readonly WayPoint[],
  spacing: number,
  exists: (name: string) => boolean,
  add: (name: string, x: number, z: number, height: number | undefined) => void,
): RoadEdge[] {
  let counter = 0;
  const names: string[] = [];
  for (const [x, z, height, ownName] of catmullRomPath(wayPoints, spacing)) {
    const name = ownName ?? `${prefix}_${++counter}`;
    if (!exists(name)) add(name, x, z, height);
    names.push(name);
  }
  return names.slice(1).map((name, i) => [names[i], name]);
}

function catmullRom(p0: number, p1: number, p2: number, p3: number, u: number): number {
  const square = (2 * p0 - 5 * p1 + 4 * p2 - p3) * u * u;
  const cube = (3 * p1 - p0 - 3 * p2 + p3) * u * u * u;
  return 0.5 * (2 * p1 + (p2 - p0) * u + square + cube);
}

function heightBetween(from: number | undefined, to: number | undefined, u: number): number | undefined {
  if (from !== undefined && to !== undefined) return roundTo(lerp(from, to, u), 1);
  return u === 0 ? from : undefined;
}
