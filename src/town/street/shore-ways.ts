// A route joins its road to its end by a straight line. From the shores that line would lead through the restaurant, over
// the lot beside it or up the wall of the bridge, and from some houses by the sea through the neighbours'. So whoever is
// there has a way of their own, and cars stay on the road.

import type { Path, Point } from "../../core/geometry";
import { inRect, projectOnSegment } from "../../core/geometry";
import { backDoorWays, parksideWay, type ShoreWay, shoreWays } from "../../core/valley/shore-ways";
import { distance2, dropClosePoints } from "./lines";

const ways = [...shoreWays, ...backDoorWays];
/** Whoever stands so many metres from the way along the water is on it. */
const besideWay = 3;

/** The way on foot for a route. `alongRoad` makes that of a route with plain ends. */
export function byShoreWays(route: Path, alongRoad: (route: Path) => Point[]): Path {
  const [from, to] = waysAtEnds(route);
  if (!from && !to) return alongRoad(route);
  const [first, last] = [route[0], route[route.length - 1]];
  if (from === to) return [first, last];
  const start = from ? [from.turn, from.gate] : route.slice(0, 2);
  const end = to ? [to.gate, to.turn] : route.slice(Math.max(2, route.length - 2));
  const walked = alongRoad([...start, ...route.slice(2, -2), ...end]);
  return dropClosePoints([
    ...(from ? alongWater(from, first) : []),
    ...walked,
    ...(to ? alongWater(to, last).reverse() : []),
  ]);
}

/** A route without the stretches between the road and a shore. */
export function shortOfShore(route: Path): Path {
  const [from, to] = waysAtEnds(route);
  return route.slice(from ? 1 : 0, to ? -1 : route.length);
}

/** From where somebody stands to where they join the way. */
function alongWater({ start, turn }: ShoreWay, stand: Path[number]): Path[number][] {
  const { x, z } = projectOnSegment(stand[0], stand[1], ...start, ...turn);
  return distance2(stand, [x, z]) > besideWay ? [stand, [x, z]] : [[x, z]];
}

function waysAtEnds(route: Path): (ShoreWay | undefined)[] {
  if (route.length < 3) return [];
  const last = route.length - 1;
  return [wayToRoad(route[0], route[1]), wayToRoad(route[last], route[last - 1])];
}

/** From Parkside Commons a straight line leads to the road before it, but none to the one behind. */
function wayToRoad(stand: Path[number], [x, z]: Path[number]): ShoreWay | undefined {
  const [gateX, gateZ] = parksideWay.gate;
  return x === gateX && z === gateZ ? parksideWay : wayFrom(stand);
}

/** Of somebody for whom the straight line to the road is no way. */
export function wayFrom([x, z]: Path[number]): ShoreWay | undefined {
  return ways.find(({ shore }) => inRect(shore, x, z));
}
