// A road route as it is driven: on the right-hand side, with round corners, a speed limit every three metres, the
// timetable that those limits make, and the signals on the way.

import type { MeasuredLine } from "../../api/street";
import type { Path, Point } from "../../core/geometry";
import { nearestOnPolyline } from "../../core/geometry";
import { clamp, clamp01, lerp, span } from "../../core/math";
import { inTownZone, openRoadSpeed, townRoadSpeed } from "../../core/valley/roads";
import { nearestRoadPoint } from "../../core/valley/routing";
import type { Intersection } from "./junctions";
import type { LinePoint } from "./lines";
import {
  atLeastASegment,
  bracketOf,
  cumulativeLengths,
  distance2,
  dot2,
  dropClosePoints,
  lanePointAt,
  measureLine,
  moved2,
  offsetPolyline,
  perp2,
  unitDir2,
} from "./lines";

/** Metres between two speed limits. */
export const limitSpacing = 3;
const cornerSteps = 5;

export interface LaneSignalStop {
  S: Intersection;
  /** The axis of the leg that the lane arrives by. */
  axis: number;
  /** Metres along the lane at which one stops, and at which the junction lies behind. */
  sStop: number;
  sOut: number;
}

export interface StreetLane extends MeasuredLine {
  /** Metres beside its route. */
  readonly off: number;
  /** The speed limits, and the street seconds that it takes to reach each at those speeds. */
  readonly vm: Float32Array;
  readonly F: Float32Array;
  /** The street seconds of the whole lane. */
  readonly seconds: number;
  readonly sigs: readonly LaneSignalStop[];
}

type SignalFinder = { signalAt(point: Point): Intersection | undefined };

export function buildLane(net: SignalFinder, route: Path, off: number): StreetLane {
  const points = atLeastASegment(dropClosePoints(route));
  const rounded = roundCorners(besideRoute(points, off));
  const thinned = dropClosePoints(rounded, 0.05);
  if (thinned.length === 1) thinned.push(rounded[rounded.length - 1]);
  const line = measureLine(thinned);

  const vm = speedLimits(line);
  slowForTurns(vm, line, points);
  const F = new Float32Array(vm.length);
  for (let i = 1; i < F.length; i++) F[i] = F[i - 1] + limitSpacing / Math.max(0.5, (vm[i] + vm[i - 1]) / 2);
  const { pts, cum, len } = line;
  return { pts, cum, len, off, vm, F, seconds: F[F.length - 1], sigs: signalStops(net, line, points, off) };
}

/** On its own side of the road to the last metre: only a drive is driven along its middle. */
function besideRoute(points: readonly Point[], off: number): Point[] {
  const beside = offsetPolyline(points, off);
  for (const end of [0, points.length - 1]) if (!isOnRoad(points[end])) beside[end] = points[end];
  return beside;
}

function isOnRoad([x, z]: Point): boolean {
  return nearestRoadPoint(x, z).d2 < 1;
}

export function vmAt({ vm }: StreetLane, s: number): number {
  return vm[clamp(Math.round(s / limitSpacing), 0, vm.length - 1)];
}

/** How far along its lane the timetable has come when a fraction of the trip's time has passed. */
export function sched({ F, seconds, len }: StreetLane, fraction: number): number {
  const time = clamp01(fraction) * seconds;
  const i = bracketOf(F, time);
  const between = F[i + 1] > F[i] ? (time - F[i]) / (F[i + 1] - F[i]) : 0;
  return Math.min(len, (i + between) * limitSpacing);
}

function turnAt(points: readonly Point[], i: number): number {
  return Math.acos(clamp(dot2(unitDir2(points[i - 1], points[i]), unitDir2(points[i], points[i + 1])), -1, 1));
}

function roundCorners(points: readonly Point[]): Point[] {
  return points.flatMap((point, i) => {
    if (i === 0 || i === points.length - 1 || turnAt(points, i) < 0.15) return [point];
    const cut = Math.min(3.6, 0.45 * distance2(points[i - 1], point), 0.45 * distance2(point, points[i + 1]));
    const back = unitDir2(point, points[i - 1]);
    const on = unitDir2(point, points[i + 1]);
    // A quadratic curve with the corner as its control point.
    return span(0, cornerSteps).map((step) => {
      const t = step / cornerSteps;
      return moved2(moved2(point, back, cut * (1 - t) ** 2), on, cut * t ** 2);
    });
  });
}

/** Every lane begins and ends at a walking pace. */
function speedLimits(line: MeasuredLine): Float32Array {
  const limits = new Float32Array(Math.max(2, Math.ceil(line.len / limitSpacing) + 1));
  const point: LinePoint = [0, 0, 0];
  for (let i = 0; i < limits.length; i++) {
    const s = Math.min(line.len, limitSpacing * i);
    lanePointAt(line, s, point);
    const limit = inTownZone(point[0], point[1]) ? townRoadSpeed : openRoadSpeed;
    limits[i] = Math.min(limit, 2.5 + 0.9 * Math.min(s, line.len - s));
  }
  return limits;
}

function slowForTurns(limits: Float32Array, line: MeasuredLine, route: readonly Point[]): void {
  const cum = cumulativeLengths(route);
  for (let corner = 1; corner < route.length - 1; corner++) {
    const turn = turnAt(route, corner);
    if (turn <= 0.45) continue;
    const s = (cum[corner] * line.len) / cum[cum.length - 1];
    const last = Math.min(limits.length - 1, Math.ceil((s + 4) / limitSpacing));
    for (let i = Math.max(0, Math.floor((s - 4) / limitSpacing)); i <= last; i++) {
      limits[i] = Math.min(limits[i], turn > 1.1 ? 4.2 : 6.5);
    }
  }
}

function signalStops(net: SignalFinder, line: MeasuredLine, route: readonly Point[], off: number): LaneSignalStop[] {
  const stops: LaneSignalStop[] = [];
  for (let i = 1; i < route.length - 1; i++) {
    const S = net.signalAt(route[i]);
    if (!S) continue;
    const arrival = unitDir2(route[i - 1], route[i]);
    const leg = S.legs.reduce((best, other) => (dot2(other.u, arrival) < dot2(best.u, arrival) ? other : best));
    const stop = moved2(moved2(S.p, leg.u, leg.stop), perp2(leg.u), -off);
    const { d, at } = nearestOnPolyline({ points: line.pts }, ...stop);
    if (d >= 3) continue;
    const segment = Math.min(Math.floor(at), line.pts.length - 2);
    const sStop = lerp(line.cum[segment], line.cum[segment + 1], at - segment);
    stops.push({ S, axis: leg.axis, sStop, sOut: leaving(line, sStop + 2, S.p, distance2(S.p, stop)) });
  }
  return stops;
}

/** Where a line, from `start` on, is first outside a circle. */
function leaving(line: MeasuredLine, start: number, centre: Point, radius: number): number {
  for (let s = start; s < line.len; s += 0.5) if (distance2(lanePointAt(line, s), centre) > radius) return s;
  return line.len;
}
