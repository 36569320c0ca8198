// A route's length and driving time, worked out once. The same few hundred ways are taken day after day, and the air
// asks in every tick where each car is.

import type { Path, Point } from "../../../core/geometry";
import { planeLength } from "../../../core/geometry";
import { clamp01, lerp } from "../../../core/math";
import { roadTravelTime } from "../../../core/valley/routing";

export interface RouteMeasure {
  metres: number;
  driveHours: number;
  /** The metres from the start to each of its points. */
  milestones: number[];
}

/** By a route's first point: every route has its own, which the travellers' copies of it share. */
const measures = new WeakMap<Path[number], RouteMeasure>();

export function measureRoute(route: Path): RouteMeasure {
  let measure = measures.get(route[0]);
  if (!measure) {
    let metres = 0;
    const milestones = route.map((point, index) => {
      if (index > 0) metres += planeLength(point[0] - route[index - 1][0], point[1] - route[index - 1][1]);
      return metres;
    });
    measure = { metres, driveHours: roadTravelTime(route), milestones };
    measures.set(route[0], measure);
  }
  return measure;
}

/** The point at a fraction of a route's length. */
export function pointOnRoute(route: Path, fraction: number): Point {
  const { metres, milestones } = measureRoute(route);
  const along = clamp01(fraction) * metres;
  let next = 1;
  while (next < route.length - 1 && milestones[next] < along) next++;
  const from = route[next - 1];
  const to = route[next];
  const share = (along - milestones[next - 1]) / (milestones[next] - milestones[next - 1]) || 0;
  return [lerp(from[0], to[0], share), lerp(from[1], to[1], share)];
}
