// Some house fronts, porch posts and lamps stand on the line of the sidewalk. A foot path passes them nearer the kerb.
// A bridge has no sidewalk at all, nor has a road on a dam or along a slope: there one walks along the road's edge.

import type { Path, Point } from "../../core/geometry";
import type { World } from "../../core/world/world";
import { isOpenWater, isSidewalkBlocked, laidLevel, streetHeight } from "./ground";
import { distance2, moved2, perp2, unitDir2 } from "./lines";
import type { RoadGrid } from "./road-grid";

/** Metres toward the road. */
const swerve = 0.7;
const ontoRoad = 1.7;
/** Where the ground beside a road lies more than this above or below it, in metres, it is no sidewalk. */
const highestKerb = 1.2;
/** A step has gone toward the road when it ends within so many metres of its centre line. */
const kerbReach = 3;
/** Metres of the way: the room left before and behind a thing, and the stretch over which one swerves. */
const berth = 1;
const swerveLength = 1.2;
/** Between things that stand closer together than this, nobody swerves back. */
const shortestReturn = 8;

export function roundObstacles(world: World, roads: RoadGrid, points: Path): Point[] {
  const walked = points.slice(0, 1).map(([x, z]): Point => [x, z]);
  for (let i = 1; i < points.length; i++) {
    const from = points[i - 1];
    const length = distance2(from, points[i]);
    const way = unitDir2(from, points[i]);
    const at = (metres: number, aside = 0) => moved2(moved2(from, way, metres), perp2(way), aside);
    let end: Point = [points[i][0], points[i][1]];
    for (const { first, last, aside } of obstaclesAlong(world, roads, from, way, length)) {
      // A corner that lies beside the thing moves too; the doors at both ends stay.
      if (first > berth + swerveLength) walked.push(at(first - berth - swerveLength), at(first - berth, aside));
      else if (i === 1) walked.push(at(0, aside));
      else walked[walked.length - 1] = at(0, aside);

      if (last < length - berth - swerveLength) walked.push(at(last + berth, aside), at(last + berth + swerveLength));
      else if (i === points.length - 1) walked.push(at(length, aside));
      else end = at(length, aside);
    }
    walked.push(end);
  }
  return walked;
}

/** The stretches of a straight way beside a road that cannot be walked, and the step that leads past each. */
function obstaclesAlong(world: World, roads: RoadGrid, from: Path[number], way: Point, length: number) {
  const stretches: { first: number; last: number; aside: number }[] = [];
  for (let metres = 0.25; metres < length; metres++) {
    const aside = stepAside(world, roads, moved2(from, way, metres), perp2(way));
    if (aside === 0) continue;
    const before = stretches.at(-1);
    if (before && metres - before.last < shortestReturn) {
      before.last = metres;
      if (Math.abs(aside) > Math.abs(before.aside)) before.aside = aside;
    } else {
      stretches.push({ first: metres, last: metres, aside });
    }
  }
  return stretches;
}

/** Where both were laid at one level, as along most roads, there is no need to look at the ground. */
function isSteep(world: World, x: number, z: number, kerbX: number, kerbZ: number): boolean {
  if (laidLevel(world, Math.floor(x), Math.floor(z)) === laidLevel(world, Math.floor(kerbX), Math.floor(kerbZ)))
    return false;
  return Math.abs(streetHeight(world, kerbX, kerbZ) - streetHeight(world, x, z)) > highestKerb;
}

/** Metres to the side of a point beside a road to where one can walk: 0 for the point itself, or where there is none. */
function stepAside(world: World, roads: RoadGrid, point: Point, side: Point): number {
  const [x, z] = point;
  const isWater = isOpenWater(world, x, z);
  const isBlocked = !isWater && isSidewalkBlocked(world, x, z);
  const isBarred = isWater || isBlocked;
  const toRoad = isBlocked ? swerve : ontoRoad;
  const aside = [toRoad, -toRoad].find((step) => {
    const [kerbX, kerbZ] = moved2(point, side, step);
    if (!roads.near(kerbX, kerbZ, kerbReach)) return false;
    if (!isBarred && !isSteep(world, x, z, kerbX, kerbZ)) return false;
    return !isSidewalkBlocked(world, kerbX, kerbZ);
  });
  return aside ?? 0;
}
