// A ride to a place in the open ends at the roadside, and so begins one from there: nobody drives up to the altar at a
// wedding, or steps out of a car that is not shown in the middle of the guests.

import type { Path } from "../../core/geometry";
import { pathLength, planeLength } from "../../core/geometry";
import { roadHalfWidth } from "../street/junctions";
import { moved2, perp2, unitDir2 } from "../street/lines";

/** At least so many metres before the place they get out, or where the way to it leaves the road. */
const walkedMetres = 30;
/** No two of those who come at one time stand on one spot. */
const betweenCars = 1.6;
const carsInARow = 7;
const leastRoadWalked = 6;
/** What lies nearer to the road than this is a gate or a stop beside it. */
const besideRoad = 3;

export interface RideAndWalk {
  ride: Path;
  /** It begins at the kerb. */
  walk: Path;
}

/** Null for a way that ends beside the road, or is too short for a ride. `id` is the traveller's. */
export function endAtRoadside(roads: Path, id: number, side: 1 | -1 = 1): RideAndWalk | null {
  const last = roads.length - 1;
  const metresBefore = (i: number) => planeLength(roads[i][0] - roads[i - 1][0], roads[i][1] - roads[i - 1][1]);
  const offRoad = last < 2 ? 0 : metresBefore(last);
  let left = Math.max(walkedMetres, offRoad + leastRoadWalked) + betweenCars * (id % carsInARow);
  if (offRoad < besideRoad || pathLength(roads) < 2 * left) return null;
  let next = last;
  for (; left > metresBefore(next); next--) left -= metresBefore(next);
  const way = unitDir2(roads[next - 1], roads[next]);
  const stop = moved2(roads[next], way, -left);
  const kerb = moved2(stop, perp2(way), side * roadHalfWidth);
  return { ride: [...roads.slice(0, next), stop], walk: [kerb, stop, ...roads.slice(next)] };
}

/** Where somebody gets into the car that takes them along a way from a place in the open. */
export function boardingPoint(roads: Path, id: number): Path[number] {
  return endAtRoadside([...roads].reverse(), id, -1)?.walk[0] ?? roads[0];
}
