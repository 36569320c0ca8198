// The way on foot: a road route moved onto the sidewalk, and the stretches of any path that cross a road.

import type { FootCrossing, FootPath, MeasuredLine } from "../../api/street";
import type { Path, Point } from "../../core/geometry";
import type { Intersection } from "./junctions";
import { roadHalfWidth } from "./junctions";
import type { LinePoint } from "./lines";
import {
  atLeastASegment,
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
import type { StreetNet } from "./net";

/** From a road's centre line to the edge of its asphalt, in metres. */
export const carriagewayHalfWidth = 2.6;
/** A crosswalk lies this far from its junction's centre. */
const crosswalkDistance = 3.6;
const sampleStep = 0.35;
/** A crossing is guarded by a signal within this many metres. */
const signalReach = 9;

/** The doors at both ends stay; the road between them is left for the sidewalk on the side of the nearer door. */
export function sidewalkPoints(net: StreetNet, route: Path): Point[] {
  const points = dropClosePoints(route);
  if (points.length < 4) return points;
  const start = points[0];
  const end = points[points.length - 1];
  const road = points.slice(1, -1);
  const last = road.length - 1;
  const startSide = sideOf(start, road[0], unitDir2(road[0], road[1]));
  const endSide = sideOf(end, road[last], unitDir2(road[last - 1], road[last]));
  const walked = startSide === endSide ? offsetPolyline(road, startSide) : changeSides(net, road, startSide);
  return dropClosePoints([start, ...walked, end], 0.25);
}

/** The offset of the sidewalk on a door's side of the road. */
function sideOf(door: Point, onRoad: Point, way: Point): number {
  return dot2(moved2(door, onRoad, -1), perp2(way)) >= 0 ? roadHalfWidth : -roadHalfWidth;
}

/**
 * Over the last crosswalk on the way, or else just before the door. Where the road turns toward the side on which they
 * walk, they turn the corner first: before it, they would have to go round the whole junction.
 */
function changeSides(net: StreetNet, road: readonly Point[], side: number): Point[] {
  for (let node = road.length - 2; node >= 1; node--) {
    if (!net.signalAt(road[node])) continue;
    const arriving = unitDir2(road[node - 1], road[node]);
    const leaving = unitDir2(road[node], road[node + 1]);
    const turnsCorner = dot2(perp2(arriving), leaving) * side > 1;
    const [from, to] = turnsCorner ? [node, node + 1] : [node - 1, node];
    if (distance2(road[from], road[to]) <= crosswalkDistance + 0.6) continue;
    const way = turnsCorner ? leaving : arriving;
    const crosswalk = moved2(road[node], way, turnsCorner ? crosswalkDistance : -crosswalkDistance);
    return [
      ...offsetPolyline(road.slice(0, to + 1), side).slice(0, -1),
      moved2(crosswalk, perp2(way), side),
      moved2(crosswalk, perp2(way), -side),
      ...offsetPolyline(road.slice(from), -side).slice(1),
    ];
  }
  return [...offsetPolyline(road, side), ...offsetPolyline(road.slice(-2), -side).slice(1)];
}

export function withCrossings(net: StreetNet, points: Path): FootPath {
  const line = measureLine(atLeastASegment(points));
  const { pts, cum, len } = line;
  const xs: FootCrossing[] = [];
  const point: LinePoint = [0, 0, 0];
  let entered: number | null = null;
  // The step past the end closes a stretch on which the path ends. Whoever begins on the road has no kerb to wait at: that
  // crossing reaches beyond the path.
  for (let s = 0; s <= len + 0.2 + sampleStep; s += sampleStep) {
    lanePointAt(line, s, point);
    if (s <= len + 0.2 && net.roads.near(point[0], point[1], carriagewayHalfWidth - 0.05)) {
      entered ??= s - sampleStep;
    } else if (entered !== null) {
      const left = s > len + 0.2 ? s : Math.min(len, s + 0.1);
      if (left - entered > 0.3) xs.push(crossing(net, line, entered, left));
      entered = null;
    }
  }
  return { pts, cum, len, xs };
}

function crossing({ sigs }: StreetNet, line: MeasuredLine, s0: number, s1: number): FootCrossing {
  const [x, z] = lanePointAt(line, (s0 + s1) / 2);
  const mid: Point = [x, z];
  let S: Intersection | null = null;
  for (const junction of sigs) {
    if (distance2(junction.p, mid) < (S ? distance2(S.p, mid) : signalReach)) S = junction;
  }
  return { s0, s1, S, axis: S ? axisUnder(S, mid) : 0, mid };
}

/** The axis of the leg on which a point lies. */
function axisUnder({ p, legs }: Intersection, point: Point): number {
  const outward = moved2(point, p, -1);
  let axis = 0;
  let least = Infinity;
  for (const leg of legs) {
    const aside = Math.abs(dot2(outward, perp2(leg.u)));
    if (dot2(outward, leg.u) <= 0 || aside >= least) continue;
    least = aside;
    axis = leg.axis;
  }
  return axis;
}
