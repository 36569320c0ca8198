// A route joins its road to its door by a straight line. For the places by the water that line would lead through the
// restaurant or along the river's bed, so they have ways of their own, and cars stay on the road.

import type { Path, Point } from "../../core/geometry";
import { valleyPoint } from "../../core/valley/dimensions";
import { placeDoor } from "../../sim/people/citizens/places";
import { distance2 } from "./lines";

interface ShoreWay {
  door: Readonly<Point>;
  /** Where it leaves the road's centre line. */
  gate: Point;
  /** From there on, in place of the door. */
  way: readonly Point[];
}

const besideRestaurant = valleyPoint(246, 258);
const belowTerrace = [valleyPoint(246, 281.8), valleyPoint(258, 281.6)];
const shoreWays: readonly ShoreWay[] = [
  { door: placeDoor("lakeshore"), gate: besideRestaurant, way: belowTerrace },
  { door: placeDoor("rink"), gate: besideRestaurant, way: [...belowTerrace, [...placeDoor("rink")]] },
  {
    door: placeDoor("riverside"),
    gate: valleyPoint(190.5, 205),
    way: [valleyPoint(190.5, 195.5), valleyPoint(183.5, 188)],
  },
];
/** A route's ends lie within so many metres of its doors. */
const doorReach = 2;

/** The way on foot for a route. `alongRoad` makes that of a route with plain ends. */
export function byShoreWays(route: Path, alongRoad: (route: Path) => Point[]): Path {
  const [from, to] = waysAtEnds(route);
  if (from && from.gate === to?.gate) return [from.door, to.door];
  const start = from ? [from.way[0], from.gate] : route.slice(0, 2);
  const end = to ? [to.gate, to.way[0]] : route.slice(Math.max(2, route.length - 2));
  const walked = alongRoad([...start, ...route.slice(2, -2), ...end]);
  return [...(from?.way.slice(1).reverse() ?? []), ...walked, ...(to?.way.slice(1) ?? [])];
}

/** A route without the stretches between the road and a place by the water. */
export function shortOfShore(route: Path): Path {
  const [from, to] = waysAtEnds(route);
  return route.slice(from ? 1 : 0, to ? -1 : route.length);
}

function waysAtEnds(route: Path): (ShoreWay | undefined)[] {
  if (route.length < 3) return [];
  return [route[0], route[route.length - 1]].map((end) =>
    shoreWays.find(({ door }) => distance2(door, end) <= doorReach),
  );
}
